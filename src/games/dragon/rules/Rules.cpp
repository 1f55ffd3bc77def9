/*
 * Turns a round's cards and result into what the table displays: a pay-table cell, a result banner
 * and a multiplier text. It also steps and plays the automatic rounds. Everything rests on Height,
 * which orders the cards, and on the gap between the two dealt cards. The functions keep no state.
 */
#include "games/dragon/rules/Rules.h"

#include <algorithm>

#include "core/text/Format.h"
#include "core/trace/Trace.h"

namespace DragonShoot {
namespace {

// Must stay in ascending order, because both arrow functions search it by bisection.
constexpr int kAutoCounts[] = {0, 10, 30, 50, 100, 200, 500, 999, kAutoPlayMax};

int Height(CardRank rank) { return rank == CardRank::Ace ? 1 : static_cast<int>(rank); }

// Expects a won shot. Three cards of one suit take precedence, so a flush over a gap of two never
// gets the gap-two banner.
RESULT_EFFECT_TYPE BannerOfShot(const ArcadeDealResult& deal, CardData last, bool countsForFever) {
    const RateCell cell = CountRegion(deal);
    if (deal.cards[0].suit == last.suit && deal.cards[1].suit == last.suit) {
        if (cell == CELL_GAP_ONE) return RESULT_EFFECT_FLUSH_INTERVAL_ONE;
        return countsForFever ? RESULT_EFFECT_FLUSH_SHOOT : RESULT_EFFECT_SHOOT;
    }
    return cell == CELL_GAP_ONE ? RESULT_EFFECT_INTERVAL_ONE : cell == CELL_GAP_TWO ? RESULT_EFFECT_INTERVAL_TWO : RESULT_EFFECT_SHOOT;
}

}

RateCell CountRegion(const ArcadeDealResult& deal) {
    const int first = Height(deal.cards.at(0).rank), second = Height(deal.cards.at(1).rank), gap = second - first - 1;
    Velkor::Trace::WriteInfo("CountRegion： %d - %d = %d ", second, first, gap);
    if (gap == -1) return CELL_PAIR;
    if (gap == 0) return CELL_ADJACENT;
    // The range check comes first because CellOfRegion returns nothing for 0 or for gaps above
    // WidestGap. Heights 5 and 9 give 9 - 5 - 1 = 3, so CELL_GAP_THREE.
    return gap > 0 && gap <= Region::WidestGap ? *CellOfRegion(static_cast<std::uint8_t>(gap)) : CELL_STRAIGHT_FLUSH;
}

std::optional<RateCell> CellOfRegion(std::uint8_t region) {
    if (region == Region::Adjacent) return CELL_ADJACENT;
    if (region == Region::Pair) return CELL_PAIR;
    if (region == Region::StraightFlush) return CELL_STRAIGHT_FLUSH;
    if (region == 0 || region > Region::WidestGap) return std::nullopt;
    // Cells 1 to 4 are numbered like their gaps, and wider gaps share cell 4: a gap of 5 gives
    // min(5, 4).
    return std::min(static_cast<RateCell>(region), CELL_WIDE_GAP);
}

std::optional<RESULT_EFFECT_TYPE> BannerOf(const ArcadeDealResult& deal, const ArcadeGameResult& game, bool countsForFever) {
    if (game.IsCrash()) return RESULT_EFFECT_CRASH;
    if (game.result == GameResult::Skipped) return RESULT_EFFECT_SKIP;
    if (game.result == GameResult::Won) return BannerOfShot(deal, game.lastCard, countsForFever);
    if (game.result != GameResult::GuessWon) return std::nullopt;
    return Height(game.lastCard.rank) > Height(deal.cards.at(0).rank) ? RESULT_EFFECT_COMPARE_BIG : RESULT_EFFECT_COMPARE_SMALL;
}

// Without the guard, the search would run off the end at the maximum. Both 30 and 40 lead to 50.
int NextAutoCount(int count) { return count >= kAutoPlayMax ? 0 : *std::ranges::upper_bound(kAutoCounts, count); }
int PreviousAutoCount(int count) { return count <= 0 ? kAutoPlayMax : *(std::ranges::lower_bound(kAutoCounts, count) - 1); }

Choice AutoGuess(CardRank pair) { return Height(pair) < 7 ? Choice::Big : Choice::Small; }

// 200 gives "2", 150 gives "1.5", and 105 gives "1.05", where %02d keeps the zero.
std::string MultipleText(std::uint32_t hundredths) {
    const std::uint32_t whole = hundredths / 100, rest = hundredths % 100;
    if (rest == 0) return Velkor::Sprintf(" X %d 倍", whole);
    return rest % 10 == 0 ? Velkor::Sprintf(" X %d.%d 倍", whole, rest / 10) : Velkor::Sprintf(" X %d.%02d 倍", whole, rest);
}

}
