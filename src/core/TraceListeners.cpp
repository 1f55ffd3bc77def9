/*
 * Prints trace lines or queues them for a reader, ignoring the level and locking the listener's
 * mutex for each call.
 */
#include "core/TraceListeners.h"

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
    // Takes the queue and leaves it empty under one lock, so each message is handed out once.
    return ConstEnumerator<std::string>(std::exchange(m_messages, {}));
}

}
