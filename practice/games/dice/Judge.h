#pragma once
#include <array>
#include <cstdint>

namespace practice::dice {

using Dice = std::array<std::uint8_t, 3>;

enum Field : std::uint8_t { kSmall, kBig, kTriple, kFields };

/// The one field that wins.
constexpr Field FieldOf(const Dice& dice) {
    if (dice[0] == dice[1] && dice[1] == dice[2]) return kTriple;
    return dice[0] + dice[1] + dice[2] <= 10 ? kSmall : kBig;
}

/// Returns what a bet pays, including the bet itself; 0 if it has lost.
constexpr std::int64_t ReturnOf(Field field, std::uint32_t amount, const Dice& dice) {
    constexpr std::int64_t kTripleOdds = 30;
    return field != FieldOf(dice) ? 0 : amount + amount * (field == kTriple ? kTripleOdds : 1);
}

}
