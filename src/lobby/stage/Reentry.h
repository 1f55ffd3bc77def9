#pragma once
#include "core/time/AwakeLimit.h"
#include "engine/Callback.h"

namespace PvMobile {

/// Repeats the login of a player whose connection broke. Until the platform notices the break, it refuses their new login as a second one.
/// Meanwhile a message box says that the connection was lost, and lets the player cancel.
class Reentry {
public:
    /// Call this when the platform refuses the login. Returns false if the refusal has another reason than a broken connection, or if the
    /// attempts have taken too long. `onGivenUp` is called when the player cancels.
    bool TakeRefusal(engine::Slot onGivenUp);
    bool TakeTurn();  // returns true once after each refusal, when it is time to try again
    bool IsUnderWay() const { return m_isUnderWay; }
    void End();

private:
    bool m_isUnderWay = false;
    Velkor::TimedBool m_pause;
    std::uint32_t m_longestPause = 0;  // upper limit of the next pause, in milliseconds
    Velkor::AwakeLimit m_limit;
};

}
