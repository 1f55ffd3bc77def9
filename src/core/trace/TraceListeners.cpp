/*
 * Sends trace messages to standard output, to a list in memory or to a file. Each listener locks
 * its own mutex for every message, so lines from several threads don't mix within one listener.
 */
#include "core/trace/TraceListeners.h"

#include <iostream>
#include <utility>

namespace Velkor::Trace {

void StdoutListener::Write(Level, const std::string& text) {
    Mutex::UniqueLock lock(m_mutex);
    std::cout << text << std::endl;
}

void DebuggerListener::Write(Level, const std::string& text) {
    Mutex::UniqueLock lock(m_mutex);
    std::cout << text << "\n";
}

void BufferQueueListener::Write(Level, const std::string& text) {
    Mutex::UniqueLock lock(m_mutex);
    m_messages.push_back(text);
}

ConstEnumerator<std::string> BufferQueueListener::ReadMessages() {
    Mutex::UniqueLock lock(m_mutex);
    // The exchange leaves the list empty under the same lock, so no message is returned twice or
    // lost between two reads.
    return ConstEnumerator<std::string>(std::exchange(m_messages, {}));
}

TextFileListener::TextFileListener(const std::string& fileName, std::uint32_t flags, Level openLevel) : m_file(fileName, flags, openLevel) {
    if (flags & TextFile::kOpenAtOnce) m_file.Open();
}

void TextFileListener::Write(Level level, const std::string& text) {
    Mutex::UniqueLock lock(m_mutex);
    if (!m_file.IsOpen()) {
        // With an open level of Warning (3), Info (2) is queued, while Error (4) opens the file
        // and is then written below.
        if (level < m_file.GetOpenLevel()) return m_file.AddToQueue(text);
        m_file.Open();
    }
    m_file.Write(text);
}

void TextFileListener::ChangeFileName(const std::string& fileName) {
    Mutex::UniqueLock lock(m_mutex);
    if (!m_file.IsOpen()) return m_file.SetFileName(fileName);
    // A copy made under the lock, since the warning needs the name after unlocking.
    const std::string current = m_file.GetFileName();
    lock.unlock();  // before tracing: other threads lock the trace first, and then this mutex
    WriteWarning("Cannot change trace file name, current: %s, to-change: %s", current, fileName);
}

}
