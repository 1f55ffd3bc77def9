#pragma once
#include <utility>

#include "core/time/TimedBool.h"

namespace Velkor {

/// Returns true if the last call was more than three seconds ago: then the phone has probably suspended the app. Call this again and again;
/// `askedAt` keeps the time of the last call. A wait mustn't time out because of such a pause: what the app waits for may have arrived in
/// the meantime, and hasn't been read yet.
inline bool HasSlept(std::uint64_t& askedAt) {
    constexpr std::uint64_t kLongestFrame = 3000;
    const std::uint64_t now = TickClock::Now();
    return now - std::exchange(askedAt, now) > kLongestFrame;
}

/// A timeout for code that polls. It starts again if the app was suspended.
class AwakeLimit {
public:
    void Start(std::uint32_t milliseconds) {
        m_limit.Start(milliseconds);
        m_askedAt = TickClock::Now();
    }
    /// Call this regularly while you don't call `IsOver`.
    void Look() {
        if (HasSlept(m_askedAt)) m_limit.Restart();
    }
    bool IsOver() {
        Look();
        return m_limit.IsDue();
    }

private:
    TimedBool m_limit;
    std::uint64_t m_askedAt = 0;
};

}
