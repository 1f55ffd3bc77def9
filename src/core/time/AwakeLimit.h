#pragma once
#include <utility>

#include "core/time/TimedBool.h"

namespace Velkor {

/// For whoever asks in every frame, or more often, and keeps the time of the last question: has the phone had the app asleep since?
/// Answers that came meanwhile lie unread, so no wait may end for that.
inline bool HasSlept(std::uint64_t& askedAt) {
    constexpr std::uint64_t kLongestFrame = 3000;
    const std::uint64_t now = TickClock::Now();
    return now - std::exchange(askedAt, now) > kLongestFrame;
}

/// A limit to a wait, to be looked at in every frame. After such a sleep the wait begins anew.
class AwakeLimit {
public:
    void Start(std::uint32_t milliseconds) {
        m_limit.Start(milliseconds);
        m_askedAt = TickClock::Now();
    }
    void Look() {  // in a frame where its end changes nothing yet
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
