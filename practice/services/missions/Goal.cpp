/*
 * Measures a round by the word in `counts` and adds the result to a player's progress.
 */
#include "practice/services/missions/Goal.h"

namespace practice {
namespace {

// clang-format off
const std::map<std::string, std::int64_t (*)(const Round&)> kMeasures = {
    {"rounds",   [](const Round&)       -> std::int64_t { return 1; }},
    {"wins",     [](const Round& round) -> std::int64_t { return round.money > 0; }},
    {"winnings", [](const Round& round) -> std::int64_t { return std::max<std::int64_t>(round.money, 0); }},
    {"stakes",   [](const Round& round) -> std::int64_t { return round.stake; }},
};
// clang-format on

}

std::uint32_t Goal::Advance(std::uint32_t progress, const Round& round) const {
    if (!hand.empty() && hand != round.hand) return progress;
    const std::int64_t gain = kMeasures.at(counts)(round);
    // Comparing with the remainder avoids an overflow of the sum, but needs progress <= target.
    // With target 100 and progress 95, a gain of 10 gives 100 and a gain of 3 gives 98.
    return gain >= target - progress ? target : progress + static_cast<std::uint32_t>(gain);
}

void Goal::Fields(Velkor::FieldVisitor& v) {
    v.Text("counts", counts);
    v.Text("hand", hand);
    v.U32("target", target);
    // Checked while reading, so that the lookup with `at` in Advance finds its entry.
    if (!kMeasures.contains(counts)) throw std::runtime_error("no mission can count \"" + counts + "\"");
}

}
