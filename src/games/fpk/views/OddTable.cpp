/*
 * Shows the hands that pay with their wins for the current bet, and slides this panel in and out.
 * The odds are stored first; `SetOddsTable` then multiplies them by a bet, so new odds appear only
 * when it is called again. Kinds of hands count upwards from the lowest, while the lines begin
 * with the highest, and `kBest - kind` turns one into the other. `m_isShown` and the panel's
 * visibility together keep taps from acting while the panel moves.
 */
#include "games/fpk/views/OddTable.h"

#include "engine/motion/Action.h"
#include "games/fpk/views/Assets.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace FPK {

using namespace engine;
using PvMobile::DisplayFix;
namespace ui = PvMobile::ui;

namespace {

constexpr Rgb kPlain{241, 241, 241}, kDealt{220, 125, 209}, kSecond{120, 225, 209}, kGold{255, 220, 24};
constexpr Vec2 kAway{-0.5f, 0.5f};
constexpr int kBest = FPK_ODDS_ROYAL_FLUSH;  // the highest hand in the table, on its first line

constexpr Table::OddsLayout kLayout{.rows = 5,
                                    .first = {0.47f, 0.83f},
                                    .step = {0.45f, -0.15f},
                                    .anchor = ui::kRight,
                                    .nameX = 0.06f,
                                    .figureSize = 32,
                                    .nameColour = kPlain,
                                    .figureColour = kGold};

// clang-format off
const ui::Rows kRows{GameFile(""), {
    {"odds",     ui::Mirrored, "/Lua/CrossCommonResource/OddsTable/OddsTable.png", "", kAway,         {.hidden = true}},
    {"showOdds", ui::MenuItem, "FPK_Btn_Odds{,_Push}.png",                         "", {0.03f, 0.5f}},
    {"hideOdds", ui::MenuItem, "FPK_Btn_Odds{_Push,}.png",                         "", {0.03f, 0.5f}, {.hidden = true}},
}};
// clang-format on

}

bool OddTable::Init() {
    m_view.Build(*this, kRows);
    m_view.OnClick("showOdds", {this, &OddTable::OnShowOdds});
    m_view.OnClick("hideOdds", {this, &OddTable::OnClickOdds});
    m_board.Build(m_view.Node("odds"), kLayout);
    for (std::uint8_t kind = 1; kind <= kBest; ++kind) m_board.Name(kBest - kind).SetText(Translate(FPK_KIND_OF_ODDS{kind}));
    return true;
}

void OddTable::SetOddsTable(std::uint32_t bet) {
    // Multiplies in 64 bits: odds of 500 and a bet of 10,000,000 give 5,000,000,000, which 32 bits
    // can't hold.
    for (int kind = 1; kind <= kBest; ++kind) m_board.Figure(kBest - kind).SetText(std::to_string(std::uint64_t{m_odds.odds[kind]} * bet));
}

void OddTable::Colour(int kind, Rgb colour) const {
    if (kind >= 1 && kind <= kBest) m_board.Name(kBest - kind).SetTextColour(colour);
}

// Adds to the colours already there, so a highlight from earlier cards stays until `ResetHilight`.
// If both fields name the same hand, the second colour wins.
void OddTable::SetHilight(const FPK_WIN_INFO& win) {
    Colour(win.kind, kDealt);
    Colour(win.detail, kSecond);
}

void OddTable::SetWinHilight(const FPK_WIN_INFO& win) {
    ResetHilight();
    Colour(win.kind, kGold);
}

void OddTable::ResetHilight() {
    for (int kind = 1; kind <= kBest; ++kind) Colour(kind, kPlain);
}

void OddTable::OnShowOdds() {
    Node& panel = m_view.Node("odds");
    if (panel.IsVisible()) return;
    m_view.Hide("showOdds");
    m_view.Show("hideOdds");
    panel.SetVisible(true);
    // The flag is set only when the move has ended, so `OnClickOdds` ignores taps on the way in.
    panel.RunAction(Sequence({BackOut(MoveTo(0.5f, DisplayFix::Center())), Call({this, [this] { m_isShown = true; }})}));
}

void OddTable::OnClickOdds() {
    // Reads and clears the flag in one go, so a second tap during the way out does nothing.
    if (!std::exchange(m_isShown, false)) return;
    PvMobile::PlayClick();
    m_view.Show("showOdds");
    m_view.Hide("hideOdds");
    // Hiding comes last, because `OnShowOdds` refuses to start while the panel is visible. A tap
    // on the way out is therefore ignored, although the button is back already.
    m_view.Node("odds").RunAction(Sequence({BackIn(MoveTo(0.5f, DisplayFix::Percent(kAway))), HideNode()}));
}

}
