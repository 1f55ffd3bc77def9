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

/// The debugger's channel: standard output without a flush.
class DebuggerListener : public Listener {
public:
    static Level GetDefaultMinLevel() { return Disabled; }
    void Write(Level level, const std::string& text) override;

private:
    Mutex m_mutex;
};

/// Keeps the messages until someone reads them.
class BufferQueueListener : public Listener {
public:
    void Write(Level level, const std::string& text) override;
    ConstEnumerator<std::string> ReadMessages();

private:
    Mutex m_mutex;
    std::vector<std::string> m_messages;
};

/// Writes to a file once a message of its open level comes, with the last few messages from before.
class TextFileListener : public Listener {
public:
    /// `flags` are those of `TextFile`.
    TextFileListener(const std::string& fileName, std::uint32_t flags, Level openLevel);
    void Write(Level level, const std::string& text) override;
    /// Only before the file is open.
    void ChangeFileName(const std::string& fileName);

private:
    Mutex m_mutex;
    TextFile m_file;
};

}
