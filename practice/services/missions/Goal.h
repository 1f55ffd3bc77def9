#pragma once
#include "practice/Module.h"
#include "practice/Prize.h"

namespace practice {

/// What a mission or a task asks of a player.
struct Goal {
    std::string counts = "rounds";  // "rounds", "wins", "winnings" or "stakes"
    std::string hand;               // only rounds with this kind of hand; empty: any
    std::uint32_t target = 1;

    /// Returns the progress after a round, up to `target`.
    std::uint32_t Advance(std::uint32_t progress, const Round& round) const;

    /// A record that has a goal calls this from its own `Fields`. Throws if `counts` has an unknown value.
    void Fields(Velkor::FieldVisitor& v);
};

/// The kind of reward in the commands of missions: 2 for items, which the client counts in pieces, 1 for all others.
inline std::uint32_t RewardKindOf(const Prize& prize) { return prize.Code().IsVitem() ? 2 : 1; }

}
