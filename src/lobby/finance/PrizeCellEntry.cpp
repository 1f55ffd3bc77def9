#include "lobby/finance/PrizeCellEntry.h"

#include "core/text/Unicode.h"
#include "engine/Loop.h"

namespace PvMobile {

PrizeCellEntry::PrizeCellEntry(const Pv2::PrizeItemContent& prize, const Velkor::DateTime& secondTime,
                               std::shared_ptr<IFinanceClient> financeClient)
    : prizeId(prize.id),
      timeGot(prize.awardTime),
      secondTime(secondTime),
      count(prize.amount),
      itemCode(prize.code),
      source(Velkor::NarrowString(prize.name)),
      financeClient(std::move(financeClient)) {}

engine::Size PrizeCellEntry::RowSize() { return {engine::Screen::VisibleSize().width, engine::Screen::Points(130)}; }

}
