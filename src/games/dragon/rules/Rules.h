#pragma once
#include <optional>

#include "games/dragon/wire/Records.h"

// The server judges every round. These functions only choose what the table shows, and what automatic play does.
namespace DragonShoot {

/// The cells of the pay table, from the left.
enum RateCell : int {
    CELL_STRAIGHT_FLUSH,
    CELL_GAP_ONE,
    CELL_GAP_TWO,
    CELL_GAP_THREE,
    CELL_WIDE_GAP,
    CELL_PAIR,
    CELL_ADJACENT,
    CELL_COUNT
};

/// Returns the cell for the two dealt cards. The lower card must come first, and an ace is the lowest. For cards in the wrong order,
/// returns `CELL_STRAIGHT_FLUSH`, which is never right for two cards.
RateCell CountRegion(const ArcadeDealResult& deal);
std::optional<RateCell> CellOfRegion(std::uint8_t region);

enum RESULT_EFFECT_TYPE {
    RESULT_EFFECT_SHOOT,
    RESULT_EFFECT_SKIP,
    RESULT_EFFECT_CRASH,
    RESULT_EFFECT_COMPARE_BIG,
    RESULT_EFFECT_COMPARE_SMALL,
    RESULT_EFFECT_FLUSH_SHOOT,
    RESULT_EFFECT_INTERVAL_ONE,
    RESULT_EFFECT_INTERVAL_TWO,
    RESULT_EFFECT_FLUSH_INTERVAL_ONE,
};

std::optional<RESULT_EFFECT_TYPE> BannerOf(const ArcadeDealResult& deal, const ArcadeGameResult& game, bool countsForFever);

inline constexpr int kAutoPlayMax = 9999;  // as a number of rounds, it means "without end"

// The numbers of rounds that the two arrows of `AutoPlayMenu` lead to. After the last one comes the first again.
int NextAutoCount(int count);
int PreviousAutoCount(int count);
Choice AutoGuess(CardRank pair);  // after a pair, what automatic play guesses about the third card

std::string MultipleText(std::uint32_t hundredths);  // returns " X 1.25 倍" for 125

}
