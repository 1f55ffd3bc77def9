#pragma once
#include "core/trace/Trace.h"

namespace PvMobile {

/// A listener of the trace that neither keeps nor shows what it hears.
class MobileClientListener : public Velkor::Trace::Listener {
public:
    void Write(Velkor::Trace::Level level, const std::string& text) override;

private:
    Velkor::Mutex m_mutex;
};

/// Attaches that listener to the trace, and takes it off again.
class ClientLog {
public:
    static void Start();
    static void Stop();

private:
    static MobileClientListener* s_listener;
};

}
