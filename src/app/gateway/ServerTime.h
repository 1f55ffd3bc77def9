#pragma once
#include <cstdint>
#include <mutex>

#include "core/Singleton.h"
#include "core/time/DateTime.h"

namespace PvMobile {

/// The platform's clock. It shows Taiwan time wherever the phone is. Some answers of the platform carry its time, but
/// arrive late: of the answers since the sign-in, the clock uses the one with the smallest delay, and runs on from there
/// by the tick clock. Thread-safe.
class ServerTime {
public:
    static constexpr float kLookInterval = 0.5f;  // in seconds; how often a page that waits for a certain time checks this clock

    static ServerTime* Instance() { return Velkor::Singleton<ServerTime>::Instance(); }

    /// Call this before each sign-in, which may be at another platform: the next `SetTime` counts even if it sets the clock back.
    void Renew();
    void SetTime(const Velkor::DateTime& time);  // the time that an answer of the platform carries
    /// The platform's clock showed `server` when this device's showed `reference`.
    void SetTime(const Velkor::DateTime& server, const Velkor::DateTime& reference);
    Velkor::DateTime GetTime() const;  // advances in whole seconds; the device's own time before the very first answer

    static Velkor::DateTime FromTimeT(std::time_t seconds);  // what this clock shows at a Unix time

private:
    Velkor::TimeSpan Passed() const;

    mutable std::mutex m_mutex;
    bool m_isNew = true;  // the next answer counts, even if it sets the clock back
    Velkor::DateTime m_time;
    std::uint64_t m_tick = 0;  // the tick clock when the platform's clock showed `m_time`
};

}
