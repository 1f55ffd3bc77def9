/*
 * Builds a board of prizes for the slot machine and shows it above a dark shade. `Init` creates
 * the labels for the amounts and, in the same order, calculates the amounts for both bets with
 * `CalculateAward`. `RunShow` then writes the amounts of the model's current mode into these
 * labels, so one board serves both bets. The shade's visibility also records whether the board is
 * open, and `RunShow` and `RunHide` rely on it.
 */
#include "lobby/slot/RewardLayer.h"

#include <algorithm>

#include "app/names/LobbyLayerType.h"
#include "core/text/Format.h"
#include "models/chance/PokerSlotModel.h"
#include "ui/layers/MaskLayer.h"
#include "ui/motion/SheetLoan.h"

namespace PvMobile {
namespace {

using Pv2::PokerSlotMode;

/// The place of a symbol in the pay table, counted from the lower left.
struct Field {
    Pv2::SlotSymbol symbol;
    float column, row;
};
constexpr Field kFields[] = {{6, 0, 0}, {3, 0, 1}, {7, 1, 0}, {4, 1, 1}, {8, 2, 0}, {5, 2, 1}, {2, 2, 2}};
// Fractions of the board's size. For the field in column 2 and row 2, x is 0.25 + 0.307 × 2 =
// 0.864, the pair line is at 0.126 + 0.267 × 2 = 0.66, and the triple line at 0.081 + 0.534 =
// 0.615, level with `kBoxPlace`.
constexpr float kFirstColumn = 0.25f, kColumn = 0.307f, kPairLine = 0.126f, kTripleLine = 0.081f, kRow = 0.267f;
constexpr engine::Vec2 kBoxPlace{0.507f, 0.615f};
constexpr engine::Rgb kGold{255, 217, 102};

// clang-format off
const ui::Rows kBoard{"CommonResource/Slot/", {
    {"rewardBoard", ui::Picture,  "RewardBG.png",   "",            ui::kCentre},
    {"",            ui::Picture,  "/Rod_Item00.png", "rewardBoard", {0.17f, 0.79f},  {.scale = 0.52f}},
    {"",            ui::Text,     "×3",             "rewardBoard", {0.090f, 0.615f}, {.anchor = ui::kLeftBottom, .size = 26}},
    {"",            ui::Text,     "彩金",           "rewardBoard", {0.250f, 0.615f}, {.anchor = ui::kRightBottom, .size = 26, .colour = kGold}},
    {"",            ui::Picture,  "/Rod_Item01.png", "rewardBoard", {0.477f, 0.79f}, {.scale = 0.52f}},
    {"",            ui::Text,     "×3 得一顆，三顆得", "rewardBoard", {0.477f, 0.69f}, {.size = 20}},
    {"",            ui::Picture,  "RewardTitle.png", "rewardBoard", {0.5f, 0.925f}},
    {"rewardClose", ui::MenuItem, "/CommonResource/Activity/ActivityPanel_CloseBtn_{Normal,Push}.png", "rewardBoard", {0.975f, 0.915f}},
}};
// clang-format on

}

RewardLayer::RewardLayer() : SwitchLayer("RewardLayer", LOBBY_LAYER_SLOT) {}
RewardLayer::~RewardLayer() = default;

bool RewardLayer::Init(std::shared_ptr<Pv2::PokerSlotModel> model) {
    if (!model || !SwitchLayer::Init()) return false;
    m_model = std::move(model);
    SetVisible(false);
    m_shade = MaskLayer::CreateMaskLayer({0, 0, 0, 130});
    m_shade->ShowMaskLayer(false);
    AddChild(m_shade, -1);
    SheetLoan sheet;
    sheet.Add("CommonResource/Slot/RodItem/Rod_Item.plist");
    m_view.Build(*this, kBoard);
    m_view.OnClick("rewardClose", {this, &RewardLayer::RunHide});

    const auto addValue = [this](engine::Vec2 place, Pv2::SlotSymbol symbol, std::uint32_t count) {
        // The label is fetched from the view by this name, so the name must be unique: symbol 6
        // with count 2 gives `award6x2`.
        const std::string name = Velkor::Sprintf("award%dx%d", symbol, count);
        m_view.Build(*this, {"", {{name, ui::Text, "", "rewardBoard", place, {.anchor = ui::kRightBottom, .size = 26, .colour = kGold}}}});
        m_labels.emplace_back(&m_view.Text(name));
        // Both lists must grow together with `m_labels`, because `UpdatePage` matches them by
        // index. The seven fields take the indices 0 to 13, and the box takes 14.
        for (const auto mode : {PokerSlotMode::Big, PokerSlotMode::Small}) m_values[mode].push_back(CalculateAward(mode, symbol, count));
    };
    for (const auto& [symbol, column, row] : kFields) {
        const float x = kFirstColumn + kColumn * column;
        const float pair = kPairLine + kRow * row, triple = kTripleLine + kRow * row;
        const std::string picture = Velkor::Sprintf("/Rod_Item%02d.png", symbol);
        // clang-format off
        m_view.Build(*this, {"", {
            {"", ui::Picture, picture, "rewardBoard", {x - 0.08f, triple + 0.175f}, {.scale = 0.52f}},
            {"", ui::Text,    "×2",    "rewardBoard", {x - 0.16f, pair},           {.anchor = ui::kLeftBottom, .size = 26}},
            {"", ui::Text,    "×3",    "rewardBoard", {x - 0.16f, triple},         {.anchor = ui::kLeftBottom, .size = 26}},
        }});
        // clang-format on
        addValue({x, pair}, symbol, 2);
        addValue({x, triple}, symbol, 3);
    }
    addValue(kBoxPlace, Pv2::kSlotBoxSymbol, 0);
    return true;
}

std::uint32_t RewardLayer::CalculateAward(PokerSlotMode mode, Pv2::SlotSymbol symbol, std::uint32_t count) const {
    const auto& settings = m_model->GetPokerSlotSettingSet();
    const auto setting = std::ranges::find(settings, mode, &Pv2::PokerSlotNewSetting::mode);
    // Without settings for this mode, the board shows 0 instead of failing.
    if (setting == settings.end()) return 0;
    // The jackpot and the box take their prizes from the settings and ignore `count`, so `Init`
    // can pass 0 for the box.
    if (symbol == Pv2::kSlotJackPotSymbol) return setting->jpAmount;
    if (symbol == Pv2::kSlotBoxSymbol) return Pv2::kSlotDiamonds * setting->boxPrize;
    for (const Pv2::PokerSlotSymbolData& row : m_model->GetPokerSlotPrizeSetting(mode).symbols) {
        // The prize is a percentage of the bet: 250 with a bet of 1000 gives 2500. The product
        // needs 64 bits, since 500000 × 10000 is already too large for 32. The division drops a
        // fraction.
        if (row.symbol == symbol && row.count == count) return static_cast<std::uint32_t>(std::uint64_t{row.prize} * setting->bet / 100);
    }
    return 0;
}

void RewardLayer::UpdatePage() {
    const std::vector<std::uint32_t>& values = m_values[m_model->m_currentMode];
    for (std::size_t i = 0; i < values.size(); ++i) m_labels[i]->SetText(std::to_string(values[i]));
}

void RewardLayer::RunShow() {
    // A call does nothing while the board is open or still moving, so the shade and the board
    // can't get out of step.
    if (m_shade->IsVisible() || !IsAtRest()) return;
    m_shade->ShowMaskLayer(true);
    SwitchLayer::RunShow();
    UpdatePage();
}

void RewardLayer::RunHide() {
    if (!m_shade->IsVisible() || !IsAtRest()) return;
    m_shade->ShowMaskLayer(false);
    SwitchLayer::RunHide();
}

}
