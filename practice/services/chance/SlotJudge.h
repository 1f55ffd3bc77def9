#pragma once
#include "models/wire/chance/SlotRecords.h"

namespace practice {

using SlotStop = std::array<Pv2::SlotSymbol, Pv2::kSlotReels>;

struct SlotVerdict {
    enum Kind { Nothing, Win, Diamond, JackPot };

    Kind kind = Nothing;
    std::uint32_t percent = 0;  // the win in percent of the bet, if `kind` is Win
};

const std::vector<Pv2::PokerSlotSymbolData>& SlotPayTable();
SlotVerdict JudgeSlot(const SlotStop& stop);

}
