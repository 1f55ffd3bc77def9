/*
 * Counts rounds by the sign of their money and derives experience and level from these counts on
 * request.
 */
#pragma once
#include <algorithm>
#include <cstdint>

namespace practice {

/// A player's results in one game. Some games answer career requests with them.
struct Career {
    void Add(std::int64_t money) {
        ++(money > 0 ? wins : money < 0 ? losses : draws);
        balance += money;
        bestWin = std::max(bestWin, money);
    }
    std::uint32_t Rounds() const { return wins + losses + draws; }
    std::uint32_t Experience() const { return 10 * Rounds() + 20 * wins; }
    // Ten rounds with five wins give 100 + 100 = 200 experience, hence level 2. The cap applies
    // before the value is narrowed to 8 bits.
    std::uint8_t Level() const { return static_cast<std::uint8_t>(std::min<std::uint32_t>(1 + Experience() / kExperienceOfLevel, 99)); }

    static constexpr std::uint32_t kExperienceOfLevel = 200;

    std::uint32_t wins = 0, losses = 0, draws = 0;
    std::int64_t balance = 0;
    std::int64_t bestWin = 0;
};

}
