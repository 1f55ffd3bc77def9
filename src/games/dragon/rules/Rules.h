#pragma once
#include <optional>

#include "games/dragon/wire/Records.h"

// The server judges every round. These only choose what is shown, and what auto play does.
namespace DragonShoot {

/// The cells of the rate chart, from the left.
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

RateCell CountRegion(const ArcadeDealResult& deal);  // with the higher card first: the first cell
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

inline constexpr int kAutoPlayMax = 9999;  // rounds: without end

// The arrows of auto play; both go round.
int NextAutoCount(int count);
int PreviousAutoCount(int count);
Choice AutoGuess(CardRank pair);

std::string MultipleText(std::uint32_t hundredths);  // " X 1.25 倍"

}
