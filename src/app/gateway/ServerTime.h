#pragma once
#include <cstdint>
#include <mutex>

#include "core/Singleton.h"
#include "core/time/DateTime.h"

namespace PvMobile {

/// The platform's clock. Set from its records, it runs on by itself while frames run. Any thread may ask.
class ServerTime {
public:
    static ServerTime* Instance() { return Velkor::Singleton<ServerTime>::Instance(); }

    void SetTime(const Velkor::DateTime& time);
    /// The platform's clock showed `server` when this device's showed `reference`.
    void SetTime(const Velkor::DateTime& server, const Velkor::DateTime& reference);
    void Process();  // every frame

    Velkor::DateTime GetTime() const;  // the device's own while it was never set

private:
    mutable std::mutex m_mutex;
    Velkor::DateTime m_time = Velkor::DateTime::MinValue();
    std::uint64_t m_nextStep = 0;  // of the tick clock
};

}
