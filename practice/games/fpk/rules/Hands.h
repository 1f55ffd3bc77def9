#pragma once
#include "games/fpk/wire/Records.h"

// Video poker's hands as the machine reads them. Jokers are wild.
namespace practice::fpk {

using namespace FPK;

inline constexpr int kJokers = 5;

FPK_CARD_DATA CardOf(int card);  // `card` is 0 to 51 as in `Machine::PlainCard`, or a joker from 52 on
FPK_WIN_INFO Judge(const Hand& hand);
void MarkWorthKeeping(Hand& hand);

constexpr bool IsFlush(FPK_KIND_OF_ODDS kind) {
    return kind == FPK_ODDS_FLUSH || kind == FPK_ODDS_STRAIGHT_FLUSH || kind == FPK_ODDS_ROYAL_FLUSH;
}

}
