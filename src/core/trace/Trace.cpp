/*
 * Passes each message to a list of listeners, in the order in which they were added. Plain, wide
 * and formatted messages and the lines of a `Report` all go through `Write` to
 * `TraceManager::Dispatch`. One mutex guards the list and stays locked while the listeners write;
 * a caller can hold it through `GetMutex` to keep several lines together. This relies on `Mutex`
 * letting its owner lock it again. Once the manager is destroyed, messages are dropped.
 */
#include "core/trace/Trace.h"

#include <iostream>
#include <set>
#include <utility>
#include <vector>

#include "core/Singleton.h"
#include "core/guarded/ConcurrentSet.h"
#include "core/text/Unicode.h"
#include "core/trace/TraceListeners.h"

namespace Velkor::Trace {
namespace {

constexpr std::uint32_t kLockLimit = 10'000;  // milliseconds

struct ListenerEntry {
    Listener* listener;
    Level minimumLevel;
};

struct OnceTag {
    std::uint32_t line;
    std::string file;
    auto operator<=>(const OnceTag&) const = default;
};

/// Passes messages to the listeners, one at a time. It is also the debugger's listener.
class TraceManager : public DebuggerListener {
public:
    // The manager's own entry comes first, so the debugger gets a message before the other
    // listeners.
    TraceManager() { m_entries.push_back({this, GetDefaultMinLevel()}); }
    ~TraceManager() override {
        // Remove each entry before its listener is deleted: the destructor may trace, or remove other listeners.
        while (!m_entries.empty()) {
            Listener* listener = m_entries.back().listener;
            m_entries.pop_back();
            // Listeners that are still registered now belong to the manager, so one that wasn't
            // allocated with `new` must be removed earlier.
            if (listener != this) delete listener;
        }
    }

    void Dispatch(Level level, const std::string& text) {
        // A thread that holds the mutex for more than ten seconds costs the others their messages,
        // which then appear only on standard output.
        if (!m_mutex.TryLockFor(kLockLimit)) {
            std::cout << "[FATAL ERROR] The tracer is locked for too long. Deadlock suspected. Discard message: " << text << std::endl;
            return;
        }
        std::lock_guard lock(m_mutex, std::adopt_lock);
        // By index, since a listener may trace, add and remove listeners itself.
        for (std::size_t i = 0; i < m_entries.size(); ++i) {
            // A copy, because a listener that adds another one may move the vector's storage.
            const ListenerEntry entry = m_entries[i];
            if (entry.minimumLevel > level) continue;
            try {
                entry.listener->Write(level, text);
            } catch (...) {
                // Locks the mutex once more on this thread. The entry stays in the list, so
                // `ChangeListenerMinLevel` can enable the listener again.
                ChangeMinLevel(entry.listener, Disabled);
                std::cout << "[FATAL ERROR] A trace listener failed when writing and disabled" << std::endl;
            }
        }
    }

    void Add(Listener* listener, Level minimumLevel) {
        Mutex::UniqueLock lock(m_mutex);
        m_entries.push_back({listener, minimumLevel});
    }
    bool Remove(Listener* listener) {
        Mutex::UniqueLock lock(m_mutex);
        const auto entry = Find(listener);
        if (entry == m_entries.end()) return false;
        m_entries.erase(entry);
        return true;
    }
    void ChangeMinLevel(Listener* listener, Level minimumLevel) {
        Mutex::UniqueLock lock(m_mutex);
        const auto entry = Find(listener);
        if (entry != m_entries.end()) entry->minimumLevel = minimumLevel;
    }

    Mutex& GetMutex() { return m_mutex; }
    bool TestOnce(const std::string& file, std::uint32_t line) { return m_onceTags.Insert({line, file}); }

private:
    std::vector<ListenerEntry>::iterator Find(Listener* listener) {
        return std::find_if(m_entries.begin(), m_entries.end(), [&](const ListenerEntry& entry) { return entry.listener == listener; });
    }

    std::vector<ListenerEntry> m_entries;  // in the order in which they get messages
    Mutex m_mutex;
    ConcurrentSet<OnceTag> m_onceTags;
};

// Null at the very end of the process, when all listeners are gone.
TraceManager* Manager() { return Singleton<TraceManager, 2147483651>::Instance(); }

const char* NameOf(Level level) {
    switch (level) {
        case Verbose:
            return "Verbose";
        case Info:
            return "Info";
        case Warning:
            return "Warning";
        default:
            return "Error";
    }
}

/// Returns false if the pattern doesn't fit its arguments. This is reported only on standard output.
bool MakeLine(std::string& line, Level level, std::string_view format, FormatArguments arguments) {
    if (TryFormat(line, format, arguments)) return true;
    std::cout << "Trace::Write" << NameOf(level) << "( ... ) throws" << std::endl;
    return false;
}

}

void Write(Level level, const std::string& text) {
    if (level == None) return;
    if (TraceManager* manager = Manager()) manager->Dispatch(level, text);
}

void WriteW(Level level, const std::wstring& text) { Write(level, NarrowString(text)); }

void WriteFormatted(Level level, std::string_view format, FormatArguments arguments) {
    std::string line;
    if (MakeLine(line, level, format, arguments)) Write(level, line);
}

Mutex& GetMutex() {
    if (TraceManager* manager = Manager()) return manager->GetMutex();
    // Never deleted, so that it outlasts static objects whose destructors still trace.
    static Mutex* last = new Mutex;  // for reports after the manager is destroyed
    return *last;
}

Report::Report(std::string_view kind, std::string_view operation, std::string_view reason) {
    // Every kind except "INFO" becomes a warning: "FAIL", "Startup" and "Can't startup twice" give
    // "FAIL: Startup - Can't startup twice" at that level.
    Add(kind == "INFO" ? Level::Info : Level::Warning, "%s: %s - %s",
        Detail::List({FormatArgument(kind), FormatArgument(operation), FormatArgument(reason)}));
}

Report& Report::Add(Level level, std::string_view format, FormatArguments arguments) {
    std::string line;
    if (MakeLine(line, level, format, arguments)) m_lines.emplace_back(level, std::move(line));
    return *this;
}

Report::~Report() {
    // One lock over all lines keeps the report in one piece, although `Write` locks again for each
    // line. A temporary `Report` gets here at the end of its statement.
    Mutex::UniqueLock lock(GetMutex());
    for (const auto& [level, line] : m_lines) Write(level, line);
}

bool TestOnce(const std::string& file, std::uint32_t line) {
    TraceManager* manager = Manager();
    return manager && manager->TestOnce(file, line);
}

void AddListener(Listener* listener, Level minimumLevel) {
    if (TraceManager* manager = Manager()) manager->Add(listener, minimumLevel);
}

void RemoveListener(Listener* listener) {
    TraceManager* manager = Manager();
    // Without a manager there is nothing to complain about, since its destructor has already
    // emptied the list.
    if (manager && !manager->Remove(listener)) {
        std::cout << "[FATAL ERROR] Want to remove a trace listener but not found" << std::endl;
    }
}

void ChangeListenerMinLevel(Listener* listener, Level minimumLevel) {
    if (TraceManager* manager = Manager()) manager->ChangeMinLevel(listener, minimumLevel);
}

// The manager is itself this listener, so the debugger's level can be changed with
// `ChangeListenerMinLevel`.
Listener* GetDebuggerListener() { return Manager(); }

void ListenerHolder::Reset(Listener* listener, Level minimumLevel) {
    // The old listener must leave the list before `reset` gives it up, or `Dispatch` could still
    // call it.
    Fin();
    m_listener.reset(listener);
    m_isListening = listener != nullptr;
    if (m_isListening) AddListener(listener, minimumLevel);
}

void ListenerHolder::Fin() {
    // The exchange makes a second call do nothing. `RemoveListener` waits for a `Dispatch` on
    // another thread, so afterwards no other thread is inside the listener.
    if (std::exchange(m_isListening, false)) RemoveListener(m_listener.get());
}

}
