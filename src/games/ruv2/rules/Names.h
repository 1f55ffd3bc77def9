#pragma once
#include <string>

#include "games/ruv2/wire/Cards.h"

namespace Ruv2 {

namespace CommonFunc {
std::string GetRuv2CardInfo(Ruv2Card card);    // such as "黑桃A"
std::string GetSpeech(const PokerHand& hand);  // sound that announces the combination (its cards must be ascending); may be empty
}

/// Players have a level. The first ten levels are called grades, and the levels above are named after cards: first all clubs, beginning
/// with the 3, then diamonds, hearts and spades.
constexpr int kLastGrade = 10, kLastLevel = 62;
std::string GetLevelName(int level);  // empty above `kLastLevel`
std::string GetMarkName(int level);   // path of the level's picture; empty above `kLastLevel`

}
