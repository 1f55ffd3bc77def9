/*
 * Polls the models on each frame to decide whether the mission button and its present show, and
 * opens the mission layer when the button is released. `OnFrame` combines the polled state with
 * two switches set from outside, `m_isShowIcon` and `m_showBoxMissionBtn`. The button's touches
 * come straight to the panel, while the present keeps a click handler of its own, which claims
 * boxes.
 */
#include "lobby/missions/ActivityPanel.h"

#include <algorithm>

#include "app/settings/UserPreferences.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/motion/Action.h"
#include "engine/widgets/LookItem.h"
#include "lobby/missions/MissionLayer.h"
#include "models/PokerServiceManager.h"
#include "models/missions/BoxMissionModel.h"
#include "ui/layers/LoadingView.h"

namespace PvMobile {
namespace {

using namespace engine;

constexpr float kPopSeconds = 0.1f, kPressSeconds = 0.05f, kJumpHeight = 5;

// clang-format off
const ui::Rows kIcon{"CommonResource/", {
    {"activityButton",  ui::MenuItem, "Activity/IMG_PLAY_COMMON_BTN_ACTIVITY_{NORMAL,PUSH}.png", "", {0.134f, 0.94f}, {.hidden = true}},
    {"activityPresent", ui::MenuItem, "CommonUI/IMG_COMMONUI_PRESENT.png", "activityButton", {0.8f, 0.75f}, {.scale = 0.5f, .rotation = 45, .hidden = true}},
}};
// clang-format on

}

ActivityPanel::ActivityPanel() = default;
ActivityPanel::~ActivityPanel() = default;

bool ActivityPanel::Init(ActivityType type, std::uint32_t themeId) {
    if (!Layer::Init()) return false;
    // Set before `InitIcon`, which passes the type on to the mission layer.
    m_activityType = type;
    m_boxModel = Pv2::PokerServiceManager::Instance()->GetBoxMissionModel();
    InitIcon(themeId);
    m_panel = this;
    m_menu = this;
    SetTakesTouches(true);
    WantFrames();
    return true;
}

void ActivityPanel::InitIcon(std::uint32_t themeId) {
    m_view.Build(*this, kIcon);
    AddChild(&m_view.Node("activityButton"));  // moved out of the menu in which `m_view` has put it, because the panel handles its touches
    m_view.OnClick("activityPresent", {this, &ActivityPanel::OnBtnGetBoxClick});
    m_presentPlace = m_view.Node("activityPresent").Position();
    m_missionLayer = MissionLayer::create(m_activityType, themeId);
    AddChild(m_missionLayer);
}

void ActivityPanel::OnFrame(float) {
    // While loading, the button and the present stay as they are. Without a box model, nothing
    // below runs.
    if (IsAppleTest() || LoadingView::Instance()->getIsLoading() || !m_boxModel) return;
    if (m_boxModel->GetHasBoxMission()) ShowGetBoxBtn(m_boxModel->GetIsHaveBoxToGet() && m_showBoxMissionBtn);
    // Also creates panels for missions that have arrived since the last frame, so this call must
    // go on even while the button is hidden.
    const bool hasMenu = IsShowMenu();
    ShowIcon(hasMenu && m_isShowIcon);
    if (!hasMenu) HideObject();
}

bool ActivityPanel::IsShowMenu() { return m_missionLayer->IsShowMenu(m_showBoxMissionBtn); }

void ActivityPanel::ShowIcon(bool show) {
    if (show && IsAppleTest()) return Log("iOSTest不顯示");
    m_view.Show("activityButton", show);
}

void ActivityPanel::ShowBoxMissionBtn(bool show) {
    m_showBoxMissionBtn = show;
    m_missionLayer->ShowBoxMissionBtn(show);
}

void ActivityPanel::ShowObject() {
    if (m_activityType == ACTIVITY_TYPE_GAME) GoogleAnalyticsCross::Instance()->SendEvent("Play", "Click", "Play_Activity", 0);
    m_missionLayer->Show();
}

void ActivityPanel::HideObject() {
    // `OnFrame` calls this on every frame without missions, so a hidden layer must be left alone.
    if (m_missionLayer->IsVisible()) m_missionLayer->Hide();
}

// --- The present

void ActivityPanel::UpdateActivityData() { ShowGetBoxBtn(m_boxModel && m_boxModel->GetIsHaveBoxToGet()); }

void ActivityPanel::ShowGetBoxBtn(bool show) {
    // Calls come on every frame. Without this return, the actions would restart each time and
    // never get past their start.
    if (std::exchange(m_showsPresent, show) == show) return;
    Node& present = m_view.Node("activityPresent");
    present.StopAllActions();
    if (m_activityType == ACTIVITY_TYPE_LOBBY) {
        // The pop takes three steps of 0.1 s, to 0.88, 0.76 and 0.8. Hiding shrinks to 0.4 first,
        // so the next pop grows from there.
        present.RunAction(show
                              ? Sequence({ShowNode(), ScaleTo(kPopSeconds, 0.88f), ScaleTo(kPopSeconds, 0.76f), ScaleTo(kPopSeconds, 0.8f)})
                              : Sequence({ScaleTo(kPopSeconds, 0.4f), HideNode()}));
        return;
    }
    // The stopped action may have left the present in mid-jump. Each round is 1 s with three jumps
    // and then 2 s of rest.
    present.SetPosition(m_presentPlace);
    present.SetVisible(show);
    if (show) present.RunAction(Forever(Sequence({EaseOut(JumpTo(1, m_presentPlace, Screen::Points(kJumpHeight), 3)), Delay(2)})));
}

void ActivityPanel::OnBtnGetBoxClick() {
    const std::uint32_t season = m_boxModel->GetSetting().id;
    std::vector<Pv2::BoxMissionBoxState> boxes;
    m_boxModel->GetCanReceiveBox(season, boxes);
    for (const Pv2::BoxMissionBoxState& box : boxes) m_boxModel->ReqMissionAward(static_cast<int>(box.boxNo));

    Pv2::BoxMissionAchievementsData achievements;
    std::vector<Pv2::NewBoxAwardData> awards;
    if (!m_boxModel->GetMissionAchievements(season, achievements) || !m_boxModel->GetMissionAward(season, awards)) return;
    // Opens the layer only if a box is still out of reach. With 30 points and boxes at 10, 20 and
    // 50, it opens because of the 50; with 50 points, it stays closed.
    if (std::ranges::none_of(awards, [&](const auto& award) { return award.score > achievements.score; })) return;
    m_missionLayer->Show();
    m_missionLayer->ShowBoxMission();
}

// --- The button

bool ActivityPanel::OnTouchBegan(Touch& touch) {
    if (RunningActions() > 0 || !m_view.Node("activityButton").IsWholeChainVisible() || m_missionLayer->IsVisible() || !IsOnIcon(touch))
        return false;
    OnBtnIconClick(true);
    return true;
}

void ActivityPanel::OnTouchMoved(Touch& touch) {
    // Sliding back doesn't press the button again, but a release over it still opens the layer,
    // because `OnTouchEnded` only looks at the last position.
    if (!IsOnIcon(touch)) OnBtnIconClick(false);
}

void ActivityPanel::OnTouchEnded(Touch& touch) {
    OnBtnIconClick(false);
    if (!IsOnIcon(touch)) return;
    ShowObject();
    // Must follow `ShowObject`'s call in this order only for display: if the box tab is hidden,
    // this returns false and the selection stays.
    m_missionLayer->ShowBoxMission();
}

void ActivityPanel::OnBtnIconClick(bool pressed) {
    LookItem& button = m_view.MenuItem("activityButton");
    pressed ? button.Selected() : button.Unselected();
    if (m_activityType != ACTIVITY_TYPE_LOBBY) return;
    // A quick release would otherwise run its scaling together with that of the press.
    button.StopAllActions();
    button.RunAction(ScaleTo(kPressSeconds, pressed ? 0.95f : 1));
}

}
