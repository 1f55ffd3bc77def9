#pragma once
#include <optional>

#include "games/mahjong/rules/Counts.h"

// Wins of the thirteen-tile game that are no pair with sets.
namespace LumoMJ {

bool IsSevenPairs(const Counts& counts, bool fourAreTwoPairs);
bool IsThirteenOrphans(const Counts& counts);
/// Fourteen single tiles: five or more honours, and the rest out of 1-4-7, 2-5-8 and 3-6-9 in a suit each.
bool IsKnitted(const Counts& counts);
/// What remains without all nine tiles of such a pattern; nothing when they aren't there.
std::optional<Counts> WithoutKnittedStraight(const Counts& counts);

// A win in which the pair and every set hold a 1 or a 9.
bool BloodYaoJiu(const Hand& hand, Tile tile);
bool BloodYaoJiuDChoiceEyeCard(const Counts& counts);
bool CheckBloodYaoJiu(const Counts& withoutPair, int pair);

}
