#pragma once
#include <optional>

#include "games/mahjong/rules/Counts.h"

// Winning hands of the thirteen-tile game that aren't simply sets and a pair.
namespace LumoMJ {

bool IsSevenPairs(const Counts& counts, bool fourAreTwoPairs);
bool IsThirteenOrphans(const Counts& counts);
/// Returns true for fourteen different tiles of which at least five are honours. The others must be from 1-4-7 of one suit, 2-5-8 of
/// another and 3-6-9 of the third.
bool IsKnitted(const Counts& counts);
/// Removes 1-4-7 of one suit, 2-5-8 of another and 3-6-9 of the third, and returns the remaining tiles. Returns nullopt if the hand doesn't
/// have all nine.
std::optional<Counts> WithoutKnittedStraight(const Counts& counts);

// These functions are for hands without honours. They return true for a win in which the pair and every set contain a 1 or a 9. They also
// accept some triplets of 2, 3, 7 or 8, because these could be parts of three equal runs.
bool BloodYaoJiu(const Hand& hand, Tile tile);
bool BloodYaoJiuDChoiceEyeCard(const Counts& counts);
bool CheckBloodYaoJiu(const Counts& withoutPair, int pair);

}
