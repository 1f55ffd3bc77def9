#pragma once
#include "core/trace/Trace.h"

namespace PvMobile {

/// A listener of the trace that discards every line. The app uses neither this class nor ClientLog.
class MobileClientListener : public Velkor::Trace::Listener {
public:
    void Write(Velkor::Trace::Level level, const std::string& text) override;

private:
    Velkor::Mutex m_mutex;
};

/// Adds a `MobileClientListener` to the trace, and removes it.
class ClientLog {
public:
    static void Start();
    static void Stop();

private:
    static MobileClientListener* s_listener;
};

}
