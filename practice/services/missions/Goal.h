#pragma once
#include "practice/Module.h"
#include "practice/Prize.h"

namespace practice {

/// What a mission or a task asks of a player.
struct Goal {
    std::string counts = "rounds";  // "rounds", "wins", "winnings" or "stakes"
    std::string hand;               // only rounds with this kind of hand; empty: any
    std::uint32_t target = 1;

    /// Where `progress` stands after the round; the target at most.
    std::uint32_t Advance(std::uint32_t progress, const Round& round) const;

    /// Among the fields of what it belongs to. Throws where it counts something unknown.
    void Fields(Velkor::FieldVisitor& v);
};

/// The kind of reward as the mission screens know it: they count items in pieces.
inline std::uint32_t RewardKindOf(const Prize& prize) { return prize.Code().IsVitem() ? 2 : 1; }

}
