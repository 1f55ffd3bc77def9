#include "practice/games/zavir13/rules/Score.h"

#include <algorithm>
#include <numeric>

namespace practice::thirteen {
namespace {

using namespace Zavir13;
using Table::kSeats;

constexpr int kFront = 0, kMiddle = 1, kBack = 2;
constexpr int kElse = kPiles;  // index of the score for everything but the one point for each pile
constexpr int kGun = 3, kHomeRun = 6, kMonster = 6;

/// Returns the points that a pile wins from each pile that it beats, in addition to the usual one.
int Bonus(Type type, int pile, bool doublesMidFullHouse) {
    if (pile == kFront) return type == PACK_TRIPLES ? 3 : 0;
    if (type == PACK_FULL_HOUSE && pile == kMiddle) return doublesMidFullHouse ? 2 : 1;
    return type == PACK_GRAND_STRAIGHT ? 5 : type == PACK_FOUR_OF_A_KIND ? 4 : 0;
}

bool IsDoubleMonster(const Piles& hand) {
    return !IsDeclared(hand) && hand.piles[kFront].type == PACK_TRIPLES && hand.piles[kMiddle].type >= PACK_FOUR_OF_A_KIND &&
           hand.piles[kBack].type >= PACK_FOUR_OF_A_KIND;
}

int SpecialRank(const Piles& hand) { return IsDeclared(hand) ? static_cast<int>(hand.piles[kFront].type) : 0; }

/// Sorts the seats from the weakest to the strongest. Equal ones keep their order.
template <class Key>
std::array<int, kSeats> Order(Key key) {
    std::array<int, kSeats> seats{0, 1, 2, 3};
    std::ranges::stable_sort(seats, {}, key);
    return seats;
}

void Transfer(Result& result, int winner, int loser, int score, int points) {
    result.players[winner].scores[score] += static_cast<std::int16_t>(points);
    result.players[loser].scores[score] -= static_cast<std::int16_t>(points);
}

/// Adds what the player `one` wins from `other` to the result. Returns true if `one` has beaten all three piles, which is a gun.
bool Meet(Result& result, int one, int other, bool doublesMidFullHouse) {
    const Piles &mine = result.hands[one], &his = result.hands[other];
    if (IsDeclared(mine) || IsDeclared(his)) {
        if (SpecialRank(mine) > SpecialRank(his)) Transfer(result, one, other, kElse, PointsOf(mine.piles[kFront].type));
        return false;
    }
    int won = 0;
    for (int pile = 0; pile < kPiles; ++pile) {
        if (Rate(mine, pile) <= Rate(his, pile)) continue;
        ++won;
        Transfer(result, one, other, pile, 1);
        Transfer(result, one, other, kElse, Bonus(mine.piles[pile].type, pile, doublesMidFullHouse));
    }
    if (IsDoubleMonster(mine)) Transfer(result, one, other, kElse, kMonster);
    if (won == kPiles) Transfer(result, one, other, kElse, kGun);
    return won == kPiles;
}

}

int Total(const tagPK13_PLAYER_RESULT& player) { return std::accumulate(player.scores.begin(), player.scores.end(), 0); }

Result Score(const Table::SeatIds& ids, const std::array<Piles, kSeats>& hands, bool doublesMidFullHouse) {
    Result result{.ids = ids, .hands = hands};
    for (int one = 0; one < kSeats; ++one) {
        tagPK13_PLAYER_RESULT& player = result.players[one];
        player.id = ids[one];
        player.isDoubleMonster = IsDoubleMonster(hands[one]);
        std::size_t guns = 0;
        for (int other = 0; other < kSeats; ++other) {
            if (other != one && Meet(result, one, other, doublesMidFullHouse)) player.targets[guns++] = ids[other];
        }
        if (guns < player.targets.size()) continue;
        player.isHomeRun = true;
        player.targets = {};  // a home run hits everybody, so the client doesn't need them
        for (int other = 0; other < kSeats; ++other) {
            if (other != one) Transfer(result, one, other, kElse, kHomeRun);
        }
    }

    for (int pile = 0; pile < kPiles; ++pile) {
        std::uint8_t rank = 0;
        for (const int seat : Order([&](int s) { return std::pair(SpecialRank(hands[s]), Rate(hands[s], pile)); }))
            result.ranks[seat][pile] = rank++;
    }
    std::uint8_t specials = 0;
    for (const int seat : Order([&](int s) { return SpecialRank(hands[s]); })) {
        if (IsDeclared(hands[seat])) result.players[seat].specialOrder = ++specials;
    }
    result.bestId = std::ranges::max_element(result.players, {}, Total)->id;
    return result;
}

}
