#pragma once
#include <cstdint>
#include <mutex>

#include "core/Singleton.h"
#include "core/time/DateTime.h"

namespace PvMobile {

/// The platform's clock, which shows Taiwan's time wherever the phone is. Of all answers since the sign-in the one counts that was least
/// late, and the clock runs on by the tick clock. Any thread may ask.
class ServerTime {
public:
    static constexpr float kLookInterval = 0.5f;  // seconds, for a page on which something is to begin

    static ServerTime* Instance() { return Velkor::Singleton<ServerTime>::Instance(); }

    void Renew();                                // for a sign-in, which may be at another platform
    void SetTime(const Velkor::DateTime& time);  // as an answer tells it
    /// The platform's clock showed `server` when this device's showed `reference`.
    void SetTime(const Velkor::DateTime& server, const Velkor::DateTime& reference);
    Velkor::DateTime GetTime() const;  // whole seconds on from the answer; the device's own before the very first

    static Velkor::DateTime FromTimeT(std::time_t seconds);  // what it shows at that moment

private:
    Velkor::TimeSpan Passed() const;

    mutable std::mutex m_mutex;
    bool m_isNew = true;  // the next answer counts, whatever it says
    Velkor::DateTime m_time;
    std::uint64_t m_tick = 0;  // at which it was that time
};

}
