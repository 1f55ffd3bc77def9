#pragma once
#include "core/time/AwakeLimit.h"
#include "engine/Callback.h"

namespace PvMobile {

/// For a player whose link broke, and whom the platform refuses, since it hasn't noticed and still takes him for present. He reads that
/// the link was lost, and the lobby asks again until he is let in or gives it up.
class Reentry {
public:
    /// False: the refusal has another reason, or this has gone on for too long.
    bool TakeRefusal(engine::Slot onGivenUp);
    bool TakeTurn();  // to ask again: true once for each refusal
    bool IsUnderWay() const { return m_isUnderWay; }
    void End();

private:
    bool m_isUnderWay = false;
    Velkor::TimedBool m_pause;
    std::uint32_t m_longestPause = 0;  // that the next one may be
    Velkor::AwakeLimit m_limit;
};

}
