#pragma once
#include <string>

#include "core/time/TimedBool.h"

namespace PvMobile {

/// The time limit for a wait behind the loading view, which blocks all touches. The object that waits has it as a member. Joining and
/// leaving a room don't need one: they have limits of their own.
class Patience {
public:
    Patience() { Renew(); }
    /// Starts the time again. Call it when an answer has arrived, or when a new wait begins.
    void Renew(std::uint32_t milliseconds = kLongestWait) { m_limit.Start(milliseconds); }

    /// Call it every frame. Returns true when the time is over, and starts it again. The time doesn't run while the loading view is
    /// hidden, because the player may then be waiting for opponents, which can take minutes. It also starts again after the app was in the
    /// background for a while, where answers aren't read.
    bool IsOver();
    static std::string Reason();  // the message for the player when the time is over

private:
    static constexpr std::uint32_t kLongestWait = 15000;

    Velkor::TimedBool m_limit;
    std::uint64_t m_askedAt = 0;
};

}
