#pragma once
#include <cstdint>
#include <mutex>

#include "core/Singleton.h"
#include "core/time/DateTime.h"

namespace PvMobile {

/// The platform's clock. Answers of the platform set it, and it runs on by the tick clock. Any thread may ask.
class ServerTime {
public:
    static constexpr float kLookInterval = 0.5f;  // seconds, for a page on which something is to begin

    static ServerTime* Instance() { return Velkor::Singleton<ServerTime>::Instance(); }

    /// As an answer tells it that has just come. One that was long on its way changes nothing, and one that is far off is believed when
    /// the next one says the same.
    void SetTime(const Velkor::DateTime& time);
    Velkor::DateTime GetTime() const;  // whole seconds; the device's own while it was never set

private:
    struct Clock {
        Velkor::DateTime Now() const;

        Velkor::DateTime time;
        std::uint64_t tick = 0;  // at which it was that time
    };

    mutable std::mutex m_mutex;
    Clock m_clock;
    Clock m_doubtful;  // by the last answer, if that was far off
};

}
