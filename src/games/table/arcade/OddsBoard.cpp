/*
 * Creates the bars of a pay table column by column and keeps their labels, so that callers can
 * write names and figures by bar number.
 */
#include "games/table/arcade/OddsBoard.h"

namespace Table {

namespace ui = PvMobile::ui;

void OddsBoard::Build(engine::Node& board, const OddsLayout& layout) {
    constexpr engine::Rgb kOutline{34, 14, 137};
    const ui::Look name{.anchor = ui::kLeft, .size = layout.nameSize, .colour = layout.nameColour, .outline = kOutline};
    const ui::Look figure{.anchor = ui::kRight, .size = layout.figureSize, .colour = layout.figureColour, .outline = kOutline};
    for (int i = 0; i < 2 * layout.rows; ++i) {
        // Integer division gives the column, the remainder the row. With 5 rows, bar 7 is in
        // column 1, row 2.
        const auto column = static_cast<float>(i / layout.rows), row = static_cast<float>(i % layout.rows);
        const engine::Vec2 place = layout.first + engine::Vec2{layout.step.x * column, layout.step.y * row};
        // A new view for each bar, because all bars use the same node names.
        ui::View view;
        // clang-format off
        view.Build(board, {"Lua/CrossCommonResource/OddsTable/", {
            {"oddsBar", ui::Picture, "Odds_bar.png", "",        place,                  {.anchor = layout.anchor}},
            {"name",    ui::Text,    "",             "oddsBar", {layout.nameX, 0.5f},   name},
            {"figure",  ui::Text,    "",             "oddsBar", {layout.figureX, 0.5f}, figure},
        }});
        // clang-format on
        m_bars.push_back({&view.Text("name"), &view.Text("figure")});
    }
}

}
