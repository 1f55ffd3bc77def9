#pragma once
#include <string>

#include "games/ruv2/wire/Cards.h"

namespace Ruv2 {

namespace CommonFunc {
std::string GetRuv2CardInfo(Ruv2Card card);    // "黑桃A"
std::string GetSpeech(const PokerHand& hand);  // the file that calls out these ascending cards; empty: none does
}

/// Levels go up through ten grades, and then through the cards of each suit.
constexpr int kLastGrade = 10, kLastLevel = 62;
std::string GetLevelName(int level);  // empty beyond the last
std::string GetMarkName(int level);   // its picture

}
