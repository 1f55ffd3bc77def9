/*
 * Turns a prize record into the data of a list row, and draws the columns that are the same for
 * claimable and claimed prizes. The row that owns the entry calls `AddColumns` and adds its own
 * widgets to the result.
 */
#include "lobby/finance/PrizeCellEntry.h"

#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "ui/View.h"

namespace PvMobile {

// `secondTime` is passed separately from the record, because its meaning depends on the list that
// the row is for.
PrizeCellEntry::PrizeCellEntry(const Pv2::PrizeItemContent& prize, const Velkor::DateTime& secondTime,
                               std::shared_ptr<IFinanceClient> financeClient)
    : prizeId(prize.id),
      timeGot(prize.awardTime),
      secondTime(secondTime),
      count(prize.amount),
      itemCode(prize.code),
      source(Velkor::NarrowString(prize.name)),
      financeClient(std::move(financeClient)) {}

void PrizeCellEntry::AddColumns(engine::Node& row, const Columns& columns) const {
    constexpr ui::Look kTime{.size = 24, .colour = ui::kYellow, .align = engine::AlignX::Centre};
    // The size 26 has to match that of the source text below. Otherwise the box would no longer be
    // as wide as the sample text.
    const engine::Size sourceBox{engine::Label::Measure(columns.widestSource, kTime.font, 26).width, 120};
    ui::View view;
    // clang-format off
    view.Build(row, {"CommonResource/CommonUI/LobbyGame/", {
        {"line",       ui::Picture, "CommonUI_LobbyGame_Simple_Line.png", "", {},                          {.anchor = ui::kLeft, .box = {m_cellSize.width, 0}}},
        {"got",        ui::Text,    TimeText(timeGot),                    "", {0.10f, 0.5f},               kTime},
        {"source",     ui::Text,    "",                                   "", {0.54f, 0.5f},               {.size = 26, .box = sourceBox, .align = engine::AlignX::Centre, .alignY = engine::AlignY::Centre}},
        {"secondTime", ui::Text,    TimeText(secondTime),                 "", {columns.secondTimeX, 0.5f}, kTime},
    }});
    // clang-format on
    view.Write("source", source);
}

// Gives `m_cellSize` its default, so it runs whenever an entry is constructed, and the screen must
// be set up by then.
engine::Size PrizeCellEntry::RowSize() { return {engine::Screen::VisibleSize().width, engine::Screen::Points(130)}; }

}
