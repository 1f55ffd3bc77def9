/*
 * Shows a round's hints on the blackjack table: a banner that drops in at the start, a swinging
 * arrow at the hand in turn, a countdown at a seat, and the plate with the room's name. `Init` has
 * to run first, because the other methods use the nodes that it finds or builds. The arrow and the
 * plate come from the table's own layout, the clock is added to the table, and the banner is a
 * child of this node. `StopTip` relies on the seat remembered by `SetPlayArrow` and on the clock's
 * tag.
 */
#include "games/blackjack/views/TipActor.h"

#include "engine/motion/Action.h"
#include "engine/pictures/NineSlice.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/Places.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Scenes.h"
#include "ui/layout/DisplayFix.h"

namespace BlackJack {

using namespace engine;
using namespace PvMobile;

namespace {

constexpr Vec2 kArrowAboveAnchor{0, 0.12f};
constexpr float kTipHeight = 174, kTipComesFrom = 960, kTipAboveCentre = 30;  // pixels
constexpr int kArrowZ = 5, kCountDownZ = -6, kThemeNameZ = -7;

// clang-format off
const ui::Rows kStartTip{"", {
    {"title", ui::Text, "新局開始", "", {0.5f, 0.65f}, {.size = 68, .colour = {246, 246, 246}, .outline = Rgb{15, 19, 17}, .outlineWidth = 4}},
    {"line",  ui::Text, "請下注",   "", {0.5f, 0.25f}, {.size = 40, .colour = {226, 215, 124}, .outline = Rgb{30, 9, 1},   .outlineWidth = 4}},
}};
// clang-format on

void Swing(Node* arrow, float pixels) {
    const Vec2 way = DisplayFix::Points(Vec2{pixels, 0});
    if (arrow) arrow->RunAction(Forever(Table::ToAndFro(0.3f, way)));
}

}

bool TipActor::Init(Node* table) {
    m_table = table;
    if (Node* plate = table->Need("ThemeName")) plate->SetVisible(false);  // `SetThemeInfo` shows it
    InitArrow();
    InitStarTip();
    m_countDown = CountDownBar::Create();
    table->AddChild(m_countDown, kCountDownZ, "turnClock");
    return true;
}

void TipActor::InitArrow() {
    m_arrow = Table::NodeIn(*m_table, "PlayCardArrow");
    m_arrow->SetVisible(false);
    m_arrow->SetLocalZ(kArrowZ);
    // The opposite signs make the two parts swing in opposite directions.
    Swing(m_arrow->Need("ArrowLeft"), 10);
    Swing(m_arrow->Need("ArrowRight"), -10);
}

void TipActor::InitStarTip() {
    m_startTip = NineSlice::Create("Lua/CrossCommonResource/PanelBackground.png", {0, 15, 2, 288});
    m_startTip->SetContentSize({DisplayFix::GetParentSize(nullptr).width, Screen::Points(kTipHeight)});
    m_startTip->SetAnchor(ui::kCentre);
    m_startTip->SetPassesOpacity(true);
    m_startTip->SetVisible(false);
    AddChild(m_startTip, 0, "startTip");
    ui::View().Build(*m_startTip, kStartTip);
}

void TipActor::SetThemeInfo(std::uint32_t grade) {
    Node* plate = m_table->Need("ThemeName");
    auto* name = plate ? plate->ChildOf<Sprite>("ThemeName") : nullptr;
    if (!name) return;
    plate->SetLocalZ(kThemeNameZ);
    // Grade 1 selects Monarch and 2 selects Royal; any other number, 0 included, falls back to
    // Experience.
    const char* file = grade == 1 ? "ThemeNameMonarch.png" : grade == 2 ? "ThemeNameRoyal.png" : "ThemeNameExperience.png";
    name->SetPicture(GameFile("Table/") + file);
    plate->SetVisible(true);
}

void TipActor::ShowStartTip() {
    const Vec2 centre = DisplayFix::Center();
    // An earlier run may still be dropping or fading. Its remaining steps would otherwise move,
    // fade and hide the new tip.
    m_startTip->StopAllActions();
    m_startTip->SetPosition(centre.x, Screen::Points(kTipComesFrom));
    // The last run ended with a fade to 0, so the tip would stay transparent without this.
    m_startTip->SetOpacity(255);
    m_startTip->SetVisible(true);
    Action* drop = ExponentialOut(MoveTo(0.3f, centre + Vec2{0, Screen::Points(kTipAboveCentre)}));
    // The whole run takes 0.3 + 0.5 + 0.3 = 1.1 seconds. The final hiding makes
    // `IsStartTipVisible` false again.
    m_startTip->RunAction(Sequence({drop, Delay(0.5f), FadeOut(0.3f), HideNode()}));
}

void TipActor::SetPlayArrow(int seat, int hand, bool show) {
    Log("SetPlayArrow Seat: %d nextHand: %d", seat, hand);
    m_arrow->SetVisible(show && IsPlayerSeat(seat));
    // With `kNoSeat` the arrow is hidden, but the remembered seat and hand stay as they were. The
    // dealer's seat also hides the arrow, yet it is remembered.
    if (seat == kNoSeat) return;
    m_arrowSeat = seat;
    m_arrowHand = hand;
    m_arrow->SetPosition(DisplayFix::Percent(m_table, HandAnchor(seat, hand) + kArrowAboveAnchor));
}

void TipActor::ShowCountDown(int seat, float time, engine::Slot onTimeUp) {
    // A seat that isn't a player's ends a clock that still runs elsewhere.
    if (!IsPlayerSeat(seat)) return StopCountDown();
    const auto timeIsUp = [this, onTimeUp = std::move(onTimeUp)] {
        // The clock stops before the callback runs, so a countdown that the callback starts isn't
        // stopped right away.
        StopCountDown();
        onTimeUp(this);
    };
    m_countDown->Start(0, time, {this, timeIsUp}, false);
    m_countDown->SetPosition(DisplayFix::Percent(m_table, kAnchors[seat]));
    m_countDown->SetScale(1.2f);
    m_countDown->SetTag(seat);
}

void TipActor::StopTip(int seat) {
    if (m_countDown->Tag() == seat) StopCountDown();
    if (m_arrowSeat == seat) m_arrow->SetVisible(false);
}

}
