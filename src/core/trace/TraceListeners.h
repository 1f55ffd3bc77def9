#pragma once
#include <string>
#include <vector>

#include "core/files/TextFile.h"
#include "core/records/ConstSharedArray.h"
#include "core/threads/Mutex.h"
#include "core/trace/Trace.h"

namespace Velkor::Trace {

class StdoutListener : public Listener {
public:
    void Write(Level level, const std::string& text) override;

private:
    Mutex m_mutex;
};

/// Writes to standard output without flushing it, for debuggers.
class DebuggerListener : public Listener {
public:
    static Level GetDefaultMinLevel() { return Disabled; }
    void Write(Level level, const std::string& text) override;

private:
    Mutex m_mutex;
};

/// Keeps the messages until `ReadMessages` fetches them.
class BufferQueueListener : public Listener {
public:
    void Write(Level level, const std::string& text) override;
    ConstEnumerator<std::string> ReadMessages();

private:
    Mutex m_mutex;
    std::vector<std::string> m_messages;
};

/// Writes to a file, which it opens at the first message of `openLevel` or above, or at once with `kOpenAtOnce`. The last messages before
/// that are written first.
class TextFileListener : public Listener {
public:
    /// `flags` are those of `TextFile`.
    TextFileListener(const std::string& fileName, std::uint32_t flags, Level openLevel);
    void Write(Level level, const std::string& text) override;
    /// Possible only before the file is open.
    void ChangeFileName(const std::string& fileName);

private:
    Mutex m_mutex;
    TextFile m_file;
};

}
