#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/text/Format.h"
#include "core/threads/Mutex.h"

/// The log of the whole process. Any thread may write to it. Each listener gets the messages of its minimum level and above.
namespace Velkor::Trace {

enum Level : std::uint32_t { None, Verbose, Info, Warning, Error, Disabled };

/// Messages of level `None` are dropped.
void Write(Level level, const std::string& text);
void WriteW(Level level, const std::wstring& text);

// If a pattern doesn't fit its arguments, the functions below don't throw. They drop the message, with a note on standard output.
void WriteFormatted(Level level, std::string_view format, FormatArguments arguments);

inline void WriteVerbose(const std::string& text) { Write(Verbose, text); }
inline void WriteInfo(const std::string& text) { Write(Info, text); }
inline void WriteWarning(const std::string& text) { Write(Warning, text); }
inline void WriteError(const std::string& text) { Write(Error, text); }

template <class... Args>
    requires(sizeof...(Args) > 0)
void WriteVerbose(std::string_view format, const Args&... args) {
    WriteFormatted(Verbose, format, Detail::List({FormatArgument(args)...}));
}
template <class... Args>
    requires(sizeof...(Args) > 0)
void WriteInfo(std::string_view format, const Args&... args) {
    WriteFormatted(Info, format, Detail::List({FormatArgument(args)...}));
}
template <class... Args>
    requires(sizeof...(Args) > 0)
void WriteWarning(std::string_view format, const Args&... args) {
    WriteFormatted(Warning, format, Detail::List({FormatArgument(args)...}));
}
template <class... Args>
    requires(sizeof...(Args) > 0)
void WriteError(std::string_view format, const Args&... args) {
    WriteFormatted(Error, format, Detail::List({FormatArgument(args)...}));
}

/// Lock this mutex while you write several lines that must stay together.
Mutex& GetMutex();

/// Writes "WARNING: operation - reason" (or FAIL, or INFO) and then lines with details. The destructor writes all of them together, usually
/// at the end of the expression. So the trace isn't locked while the arguments are computed, which may lock mutexes that other threads hold
/// while they trace.
///     Trace::Report("WARNING", "Run", "Thread exits").Info("  thread name: %s", name);
class Report {
public:
    Report(std::string_view kind, std::string_view operation, std::string_view reason);
    Report(const Report&) = delete;
    Report& operator=(const Report&) = delete;
    ~Report();

    template <class... Args>
    Report& Verbose(std::string_view format, const Args&... args) {
        return Add(Level::Verbose, format, Detail::List({FormatArgument(args)...}));
    }
    template <class... Args>
    Report& Info(std::string_view format, const Args&... args) {
        return Add(Level::Info, format, Detail::List({FormatArgument(args)...}));
    }
    template <class... Args>
    Report& Warning(std::string_view format, const Args&... args) {
        return Add(Level::Warning, format, Detail::List({FormatArgument(args)...}));
    }

private:
    Report& Add(Level level, std::string_view format, FormatArguments arguments);

    std::vector<std::pair<Level, std::string>> m_lines;
};

/// True only the first time in the process for this place in the source.
bool TestOnce(const std::string& file, std::uint32_t line);

class Listener {
public:
    virtual ~Listener() = default;
    virtual void Write(Level level, const std::string& text) = 0;
};

/// The caller must not delete the listener before removing it. Listeners that are still there at exit are deleted.
void AddListener(Listener* listener, Level minimumLevel);
void RemoveListener(Listener* listener);
void ChangeListenerMinLevel(Listener* listener, Level minimumLevel);
/// Returns the listener for debuggers. It gets no messages until its minimum level is lowered.
Listener* GetDebuggerListener();

/// Owns a listener and keeps it registered.
class ListenerHolder {
public:
    explicit ListenerHolder(Listener* listener = nullptr, Level minimumLevel = Verbose) { Reset(listener, minimumLevel); }
    ListenerHolder(const ListenerHolder&) = delete;
    ListenerHolder& operator=(const ListenerHolder&) = delete;
    ~ListenerHolder() { Fin(); }

    void Reset(Listener* listener, Level minimumLevel);
    void Fin();  // unregisters the listener, but doesn't delete it

private:
    std::unique_ptr<Listener> m_listener;
    bool m_isListening = false;
};

}
