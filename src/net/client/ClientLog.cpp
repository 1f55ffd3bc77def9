/*
 * Registers a single trace listener, which takes its lock and discards the text, and removes it
 * again.
 */
#include "net/client/ClientLog.h"

namespace PvMobile {

MobileClientListener* ClientLog::s_listener = nullptr;  // deleted by the trace if the process ends before Stop

void MobileClientListener::Write(Velkor::Trace::Level, const std::string&) { std::lock_guard lock(m_mutex); }

void ClientLog::Start() {
    // A second Start replaces the listener instead of adding another.
    Stop();
    s_listener = new MobileClientListener;
    Velkor::Trace::AddListener(s_listener, Velkor::Trace::Verbose);
}

void ClientLog::Stop() {
    if (!s_listener) return;
    // Must precede the delete, or the trace would keep a dangling pointer.
    Velkor::Trace::RemoveListener(s_listener);
    delete s_listener;
    s_listener = nullptr;
}

}
