#include "practice/services/chance/SlotJudge.h"

#include <algorithm>

namespace practice {

const std::vector<Pv2::PokerSlotSymbolData>& SlotPayTable() {
    // Each row has a symbol, the number of reels that show it, the win in percent of the bet, and a flag that the client ignores.
    // clang-format off
    static const std::vector<Pv2::PokerSlotSymbolData> table = {
        {2, 2, 500, 1}, {2, 3, 2500, 1},
        {3, 2, 300, 1}, {3, 3, 1500, 1},
        {4, 2, 150, 1}, {4, 3,  750, 1},
        {5, 2,  90, 1}, {5, 3,  450, 1},
        {6, 2,  60, 1}, {6, 3,  300, 1},
        {7, 2,  40, 1}, {7, 3,  200, 1},
        {8, 2,  20, 1}, {8, 3,  100, 1},
    };
    // clang-format on
    return table;
}

SlotVerdict JudgeSlot(const SlotStop& stop) {
    const auto reelsWith = [&](Pv2::SlotSymbol symbol) { return static_cast<std::uint32_t>(std::ranges::count(stop, symbol)); };
    if (reelsWith(Pv2::kSlotJackPotSymbol) == Pv2::kSlotReels) return {SlotVerdict::JackPot};
    if (reelsWith(Pv2::kSlotBoxSymbol) == Pv2::kSlotReels) return {SlotVerdict::Diamond};
    for (const Pv2::PokerSlotSymbolData& row : SlotPayTable()) {
        if (reelsWith(row.symbol) == row.count) return {SlotVerdict::Win, row.prize};
    }
    return {};
}

}
