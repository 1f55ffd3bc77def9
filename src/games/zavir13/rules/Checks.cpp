/*
 * Turns the thirteen cards that a player has placed into three sorted piles with types, and tests
 * such an arrangement for two kinds of errors. One test compares neighboring piles by their power.
 * The other reads the types of the last two piles, so they must be set before it runs, as
 * `ReadArrangement` does. The tests change nothing and report their findings to the trace.
 */
#include "games/zavir13/rules/Checks.h"

#include <algorithm>

#include "core/trace/Trace.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

// Tries the types from the highest value down, and the first match wins, so a straight flush isn't
// reported as a plain flush. Works on a sorted copy: the caller's cards keep their order. A size
// other than three or five gives `PACK_NONE`.
eCARD_PACK TypeOfPile(Cards cards) {
    const int index = std::ssize(cards) == PK13_PILE_SIZE[THROW_FIRST] ? THROW_FIRST : THROW_SECOND;
    if (std::ssize(cards) != PK13_PILE_SIZE[index]) return PACK_NONE;
    Pile pile;
    std::sort(pile.cards.begin(), std::ranges::copy(cards, pile.cards.begin()).out);
    const CardGen held(cards);
    for (int type = PACK_GRAND_STRAIGHT; type >= 0; --type) {
        if (held.IsKindof(pile, index, static_cast<eCARD_PACK>(type)) != PACK_NONE) return static_cast<eCARD_PACK>(type);
    }
    return PACK_NONE;
}

void SetCardType(Pile& pile, int count) {
    constexpr const char* kLines[kPileTypes] = {"牌型是煉丹", "牌型是胚",   "牌型是雙胚", "牌型是三條",  "牌型是順",
                                                "牌型是同花", "牌型是葫蘆", "牌型是鐵支", "牌型是同花順"};
    pile.type = TypeOfPile(Cards(pile.cards).first(count));
    // A straight flush writes two lines: that of a straight, and then its own.
    if (pile.type == PACK_GRAND_STRAIGHT) Trace::WriteInfo(kLines[PACK_STRAIGHT]);
    if (pile.type != PACK_NONE) Trace::WriteInfo(kLines[pile.type]);
}

void SortingCardBuffer(DEALLPUTCARD& arrangement) {
    for (int index = 0; index < kPiles; ++index)
        CardGen::SortSingleBuffer(std::span(arrangement.piles[index].cards).first(PK13_PILE_SIZE[index]));
}

DEALLPUTCARD ReadArrangement(const Hand& places) {
    DEALLPUTCARD arrangement = PilesOf(places);
    SortingCardBuffer(arrangement);
    for (int index = 0; index < kPiles; ++index) SetCardType(arrangement.piles[index], PK13_PILE_SIZE[index]);
    return arrangement;
}

int CheckThreePilePower(const Pile& a, int indexA, const Pile& b, int indexB) {
    const int result = CardGen::ContrastPowerValue(CardGen::GetPowerValue(a, indexA), CardGen::GetPowerValue(b, indexB));
    Trace::WriteInfo("Check three pile power : %d", result);
    return result;
}

bool CheckCardError(const DEALLPUTCARD& arrangement) {
    for (const auto& [index, line] :
         {std::pair(THROW_THIRD, "相公牌型, 第三墩跟第二墩比錯誤"), {THROW_SECOND, "相公牌型, 第二墩跟第一墩比錯誤"}}) {
        // Equal piles are allowed; only a negative result is an error.
        if (CheckThreePilePower(arrangement.piles[index], index, arrangement.piles[index - 1], index - 1) >= 0) continue;
        Trace::WriteInfo(line);
        return true;
    }
    return false;
}

bool CheckUnlaunderError(const DEALLPUTCARD& arrangement, const Suggestions& suggestions) {
    const eCARD_PACK second = arrangement.piles[THROW_SECOND].type, third = arrangement.piles[THROW_THIRD].type;
    // This rates one of the suggestions. Of the player's own arrangement, only the types of the last two piles matter.
    const DEALLPUTCARD& weighed = suggestions.FirstCandidate();
    const int power = 3 * CardGen::GetUnLaunderPower(weighed), threshold = suggestions.UnlaunderMax();
    // A last pile of type `PACK_SINGLE` fails at once, and so does a pair behind a second pile of
    // that type. A pair behind a pair goes on to the rating.
    if (third != PACK_SINGLE && (third != PACK_PAIRS || second != PACK_SINGLE)) {
        if (threshold != 0) Trace::WriteInfo("現在權值 : %d, 防洗權值 : %d", power, threshold);
        if (suggestions.CheckUnlaunderPower(weighed)) return false;
    }
    Trace::WriteInfo("不可烏龍");
    Trace::WriteInfo("CheckUnlaunderError: 現在權值 : %d, 防洗權值 : %d", power, threshold);
    return true;
}

}
