/*
 * Shows cells with a title and an amount, and lights those that fit the dealt cards. `Init`
 * without arguments builds the cells with amounts of 0; the other `Init` brings the rates and the
 * default bet, and until then `SetBet` has no rates to go through. The light and the mode are kept
 * as state, and each change to them repaints the cells through `ShowLights`.
 */
#include "games/dragon/views/RateChart.h"

#include "games/dragon/views/Assets.h"
#include "ui/layout/DisplayFix.h"

namespace DragonShoot {

namespace ui = PvMobile::ui;

namespace {

struct CellLook {
    float x;
    const char* title;
    float size;
};
constexpr CellLook kCells[CELL_COUNT] = {{0.093f, "同花順", 28}, {0.229f, "1", 30},    {0.365f, "2", 30},   {0.5f, "3", 30},
                                         {0.635f, "4-11", 30},   {0.771f, "對子", 28}, {0.907f, "相鄰", 28}};

constexpr engine::Rgb kBaseColour{219, 219, 219}, kLitOutline{0, 126, 243};
constexpr engine::Rgb kModeOutlines[] = {{30, 90, 38}, {95, 81, 132}};

}

bool RateChart::Init() {
    SetName("rateChart");
    SetContentSize(PvMobile::DisplayFix::Points(engine::Size{840, 124}));
    SetAnchor(ui::kCentre);
    ui::View().Build(*this, {GameFile("Table/"), {{"chart", ui::Mirrored, "RateChart.png", "", ui::kCentre}}});
    // clang-format off
    for (int i = 0; i < CELL_COUNT; ++i) {
        m_cells[i].Build(*this, {"", {
            {"cell",  ui::Node, "",              "",     {kCells[i].x, 0.5f},                       {.box = {112, 80}}},
            {"title", ui::Text, kCells[i].title, "cell", {i == CELL_PAIR ? 0.45f : 0.535f, 0.75f}, {.size = kCells[i].size}},
            {"rate",  ui::Text, "0",             "cell", {0.535f, 0.25f},                           {.size = 29}},
        }});
    }
    // These labels hang under the pair cell too, so `ShowLights` colours them with it. The title
    // of that cell is placed further left to make room for them.
    m_cells[CELL_PAIR].Build(*this, {"", {
        {"pairBig",   ui::Text, "大", "cell", {0.97f, 0.875f}, {.anchor = ui::kRight, .size = 20}},
        {"pairSmall", ui::Text, "小", "cell", {0.97f, 0.625f}, {.anchor = ui::kRight, .size = 20}},
    }});
    // clang-format on
    ShowLights();
    return true;
}

void RateChart::Init(const std::vector<RegionRate>& regionRates, std::int64_t bet) {
    m_regionRates = regionRates;
    m_defaultBet = bet;
    SetBet(bet);
}

void RateChart::SetBet(std::int64_t bet) {
    const auto stake = static_cast<std::uint64_t>(bet == 0 ? m_defaultBet : bet);
    for (const auto& [region, rate] : m_regionRates) {
        // Rates are percentages: a rate of 250 and a stake of 1000 give 2500. The division comes
        // last and drops fractions, so a rate of 150 and a stake of 5 give 7. A region without a
        // cell is skipped.
        if (const auto cell = CellOfRegion(region)) m_cells[*cell].Write("rate", std::to_string(rate * stake / 100));
    }
}

void RateChart::SetLightRegion(const ArcadeDealResult& deal) {
    m_litCell = CountRegion(deal);
    // Two cards of one suit with a gap of one, such as the 5 and 7 of hearts, light two cells.
    m_straightFlushLit = m_litCell == CELL_GAP_ONE && deal.cards[0].suit == deal.cards[1].suit;
    ShowLights();
}

void RateChart::SetRateChartMode(RATE_CHART_MODE mode) {
    m_mode = mode;
    ShowLights();
}

void RateChart::Reset() {
    m_litCell.reset();
    m_straightFlushLit = false;
    ShowLights();
}

void RateChart::ShowLights() {
    for (int i = 0; i < CELL_COUNT; ++i) {
        const bool isLit = m_litCell == i || (i == CELL_STRAIGHT_FLUSH && m_straightFlushLit);
        for (const auto& child : m_cells[i].Node("cell").Children()) {
            // The cast holds only while the children of `cell` are texts; a picture added there
            // would break it.
            auto& label = static_cast<engine::Label&>(*child);
            label.SetTextColour(isLit ? engine::kWhite : kBaseColour);
            label.SetOutline(isLit ? kLitOutline : kModeOutlines[m_mode], 3);
        }
    }
}

}
