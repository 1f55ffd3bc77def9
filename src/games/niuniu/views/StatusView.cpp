/*
 * Shows the current state in the middle of the table, from four groups built once in `Init`. The
 * functions that replace the state begin with `ClearState`, which hides the fixed groups and
 * empties `opening`, whose pictures are made anew each time. `ShowReady` and `ShowFighting` fill
 * that group in two steps, so a `ClearState` between them would lose the first. `m_text` lies
 * apart from the groups and must be hidden separately.
 */
#include "games/niuniu/views/StatusView.h"

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/widgets/LookItem.h"
#include "games/niuniu/room/Events.h"
#include "games/niuniu/rules/Hands.h"
#include "games/niuniu/views/Assets.h"
#include "games/niuniu/views/Places.h"
#include "ui/Sounds.h"

namespace NiuNiu {
namespace {

using namespace engine;
namespace ui = PvMobile::ui;

const std::string kRoundFolder = GameFile("RoundOver/");
constexpr float kEntrance = 0.2f;

// clang-format off
const ui::Rows kGroups{GameFile(""), {
    {"matching", ui::Node},
    {"opening",  ui::Node},
    {"banner",   ui::Picture, "SmallBg.png", "", kBannerPlace},
    {"limit",    ui::Text,    "",            "", {0.5f, 0.51f}, {.size = 14, .colour = ui::kRed, .outline = ui::kWhite, .outlineWidth = 3, .z = 1}},
}};
// Only `circle` turns; the head is its sibling, not its child, so it stays upright.
const ui::Rows kMatching{kRoundFolder, {
    {"circleGround", ui::Picture, "LoadingCircleBg.png", "",             {0.5f, 0.5625f}},
    {"circle",       ui::Picture, "LoadingCircle.png",   "circleGround", ui::kCentre},
    {"",             ui::Picture, "BullHead.png",        "circleGround", ui::kCentre},
    {"",             ui::Text,    "配 桌 中",            "",             {0.5f, 0.725f}, {.size = 40}},
}};
// clang-format on

Node& AddUnseen(Node& parent, const std::string& picture, Vec2 place) {
    // Transparent at first, so the caller must add a `FadeIn`.
    Node* node = ui::Make({"", ui::Picture, picture, "", {}, {.opacity = 0}}, kRoundFolder);
    node->SetPosition(OnScreen(place));
    parent.AddChild(node);
    return *node;
}

std::string RoundStart(int number) { return Velkor::Sprintf("RoundStart_%d.png", number); }

}

bool StatusView::Init() {
    if (!Layer::Init()) return false;
    m_view.Build(*this, kGroups);
    m_view.Write("limit", Velkor::Sprintf("財產需大於押注金額%d倍!!", kHighestOdds));
    Node& matching = m_view.Node("matching");
    AddBand(m_view, matching);
    m_view.Build(matching, kMatching);
    AddBoxButton(matching, "cancelWait", "CANCEL", {0.5f, 0.3775f}, {this, &StatusView::OnCancelAllocate}).SetScale(0.75f);

    m_text = Table::WaitingText::Create({.size = 40}, 0.55f, Table::WaitingText::kWideDots);
    m_text->SetPosition(OnScreen(kBannerPlace));
    AddChild(m_text);
    // Hides the groups, which are built visible. It needs `circle` and `m_text`, so it comes last.
    ClearState();
    return true;
}

void StatusView::ClearState() {
    for (const char* name : {"matching", "banner", "limit"}) m_view.Hide(name);
    // Without this, each call of `Matching` would add one more endless rotation.
    m_view.Node("circle").StopAllActions();
    m_view.Node("opening").RemoveAllChildren();
    m_text->Hide();
}

void StatusView::Matching() {
    ClearState();
    m_view.Show("matching");
    m_view.Node("circle").RunAction(Forever(RotateBy(2, 360)));
}

void StatusView::OnCancelAllocate() {
    // Only reports the wish; the view keeps showing the search until it is told otherwise.
    PvMobile::PlayClick();
    Events::Send(RoomEvent::kCancel);
}

void StatusView::ShowBanner(const std::string& text) {
    ClearState();
    m_view.Show("banner");
    m_text->Show(text);
}

void StatusView::ShowLimiting() { m_view.Show("limit"); }

void StatusView::ShowReady() {
    constexpr float kFarLeft = -2, kFarRight = 2.5f;
    ClearState();
    // The pictures start at x -2 or 2.5, both outside the screen's 0 to 1, and meet at the
    // banner's place after 0.2 s.
    const std::pair<std::string, float> pictures[] = {
        {"LeftLine.png", kFarLeft}, {"RightLine.png", kFarRight}, {RoundStart(0), kFarLeft}, {RoundStart(1), kFarRight}};
    for (const auto& [picture, from] : pictures) {
        Node& node = AddUnseen(m_view.Node("opening"), picture, {from, kBannerPlace.y});
        node.RunAction(Together({MoveTo(kEntrance, OnScreen(kBannerPlace)), FadeIn(kEntrance)}));
    }
    PlayOwnSound("SoundStart.mp3");
}

void StatusView::ShowFighting() {
    // No `ClearState` here, as the pictures from `ShowReady` must stay. The two words end 0.075 to
    // either side of the middle.
    for (const auto& [number, x] : {std::pair(2, 0.425f), std::pair(3, 0.575f)}) {
        Node& word = AddUnseen(m_view.Node("opening"), RoundStart(number), {0.5f, 1.5f});
        word.SetScale(0.02f);
        word.RunAction(Together({MoveTo(kEntrance, OnScreen({x, kBannerPlace.y})), ScaleTo(kEntrance, 1.5f), FadeIn(kEntrance)}));
    }
}

}
