/*
 * Builds the mission window, fills it with a list for each kind of mission, and handles its tabs,
 * touches and closing. The lists are created late, by checks that run at `Init` and again whenever
 * `IsShowMenu` is asked, and a tab's visibility is kept apart from its list's. Changing a tab's
 * visibility selects the first visible tab, whose click comes back to `OnBtnMenuClick` and swaps
 * the lists. With ACTIVITY_TYPE_LOBBY only the shade exists, so the methods check their pointers
 * first.
 */
#include "lobby/missions/MissionLayer.h"

#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "core/trace/Trace.h"
#include "engine/input/Input.h"
#include "engine/widgets/LookItem.h"
#include "lobby/missions/ActivityMenu.h"
#include "lobby/missions/boxes/BoxMissionDetailPanel.h"
#include "lobby/missions/boxes/BoxMissionPanel.h"
#include "lobby/missions/tasks/PrizeActivityPanel.h"
#include "models/PokerServiceManager.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/BasePanel.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

using engine::Events;
using engine::Node;

constexpr char kButtons[] = "CommonResource/Activity/Button/";
constexpr engine::Size kListSize{900, 505};

// clang-format off
// The window is made smaller, because its picture is a little higher than the screen.
const ui::Rows kWindow{"CommonResource/Activity/", {
    {"missionWindow", ui::Mirrored, "Activity_BgV2.png",                           "",              ui::kCentre,      {.scale = 0.95f}},
    {"",              ui::Picture,  "Activity_Splitter.png",                       "missionWindow", {0.5f, 0.81f}},
    {"missionDetail", ui::MenuItem, "Button/ActivityPanel_Detail_{Normal,Push}.png", "missionWindow", {0.85f, 0.885f}, {.hidden = true}},
    {"",              ui::Text,     "說明",                                        "missionDetail", ui::kCentre,      {.size = 26}},
    {"missionClose",  ui::MenuItem, "ActivityPanel_CloseBtn_{Normal,Push}.png",    "missionWindow", {0.945f, 0.905f}, {.anchor = ui::kRightTop}},
}};
// clang-format on

Node* MakeTabLook(const char* title, const char* picture, const char* button) {
    Node* look = ui::Make({"", ui::Picture, Mission::ForTitle(picture)}, kButtons);
    // clang-format off
    ui::View().Build(*look, {kButtons, {
        {"button", ui::Picture, button,                              "",       {0.5f, 0.1f}},
        {"",       ui::Text,    title,                               "button", ui::kCentre,   {.size = 26, .outline = ui::kBlack}},
        {"",       ui::Picture, "ActivityPanel_Button_Splitter.png", "",       {0.95f, 0.5f}},
    }});
    // clang-format on
    return look;
}

MxMenuItemImageTag* MakeTab(const char* title, const char* picture, int tag, engine::Slot onClick) {
    auto* tab = MxMenuItemImageTag::Create(MakeTabLook(title, picture, "ActivityPanel_Button_Normal.png"),
                                           MakeTabLook(title, picture, "ActivityPanel_Button_Push.png"), tag, std::move(onClick));
    // Gives "missionTab0" for the box missions and "missionTab1" for the tasks.
    tab->SetName("missionTab" + std::to_string(tag));
    tab->SetAnchor(ui::kLeft);
    // `ShowTab` makes it visible later. That change is also what selects a tab for the first time.
    tab->SetVisible(false);
    return tab;
}

}

MissionLayer::MissionLayer() : SwitchLayer("MissionLayer", LOBBY_LAYER_MISSION) {}
MissionLayer::~MissionLayer() = default;

bool MissionLayer::Init(ActivityType type, std::uint32_t themeId) {
    if (!SwitchLayer::Init()) return false;
    m_activityType = type;
    m_activityValue = themeId;
    SetVisible(false);
    m_shade = MaskLayer::CreateMaskLayer({0, 0, 0, 130});
    m_shade->ShowMaskLayer(false);
    AddChild(m_shade, -1);
    // Leaves the models, the tabs and the panels null, and no events are listened to.
    if (type == ACTIVITY_TYPE_LOBBY) {
        Velkor::Trace::WriteInfo("Lobby改用MissionLayerV2");
        return true;
    }

    m_boxModel = Pv2::PokerServiceManager::Instance()->GetBoxMissionModel();
    m_prizeModel = Pv2::PokerServiceManager::Instance()->GetPrizeActivityModel();
    // Must come before the listeners and the checks, which need the window and the tabs.
    InitMenu();
    const auto on = [this](engine::Event<> event, auto act) { m_events.push_back(Events::Listen(event, {this, act})); };
    on(ActivityEvent::kBoxMissionOpen, [this] { ShowTab(TAB_BOX_MISSION, m_showsBoxes); });
    on(ActivityEvent::kPrizeActivityOpen, [this] { ShowPrizeActivityBtn(true); });
    on(ActivityEvent::kBoxMissionClose, [this] {
        // Hiding the tab selects another one if there is one. The list is then hidden explicitly,
        // for the case that no tab is left to replace it.
        ShowTab(TAB_BOX_MISSION, false);
        ShowBoxMissionPanel(false);
    });
    on(ActivityEvent::kPrizeActivityClose, [this] {
        ShowPrizeActivityBtn(false);
        ShowPrizeActivityPanel(false);
    });
    // The checks come after the listeners, because the task panel's first `UpdateDisplay` shows
    // its tab through an event that this layer must already hear.
    CheckBoxMissionPanel();
    CheckPrizeActivityPanel();
    return true;
}

void MissionLayer::InitMenu() {
    m_view.Build(*this, kWindow);
    m_view.OnClick("missionClose", {this, &MissionLayer::OnBtnCloseClick});
    Node& window = m_view.Node("missionWindow");
    window.AddChild(&m_view.Node("missionDetail"));  // moved out of the menu in which `m_view` has put it, because it is held, not clicked

    // Both tabs share this slot, and `OnBtnMenuClick` tells them apart by their tags.
    const engine::Slot onTab{this, &MissionLayer::OnBtnMenuClick};
    m_tabs = ActivityMenu::create({MakeTab("任務", "ActivityPanel_Button_BoxMission.png", TAB_BOX_MISSION, onTab),
                                   MakeTab("贈獎", "ActivityPanel_Button_PrizeActivity.png", TAB_PRIZE_ACTIVITY, onTab)});
    m_tabs->SetAnchor(ui::kLeft);
    m_tabs->SetPosition(DisplayFix::Percent(&window, {0.05f, 0.9f}));
    window.AddChild(m_tabs);
}

// --- Panels

void MissionLayer::AddList(Node& panel) {
    Node& window = m_view.Node("missionWindow");
    panel.SetAnchor(ui::kBottom);
    panel.SetPosition(DisplayFix::Percent(&window, {0.5f, 0.04f}));
    // A list only appears when its tab is clicked or one of the `Show…Panel` methods is called.
    panel.SetVisible(false);
    window.AddChild(&panel);
}

void MissionLayer::CheckBoxMissionPanel() {
    // Runs again and again through `IsShowMenu`, so an existing panel ends it at once. Once
    // created, the panel is kept, even after its missions have closed.
    if (m_boxPanel || !m_boxModel || !m_boxModel->GetHasBoxMission()) return;
    m_boxPanel = BoxMissionPanel::create(DisplayFix::Points(kListSize), m_boxModel);
    AddList(*m_boxPanel);
    Node& window = m_view.Node("missionWindow");
    m_detailPanel = BoxMissionDetailPanel::create();
    m_detailPanel->SetPosition(DisplayFix::Percent(&window, {0.5f, 0.415f}));
    m_detailPanel->SetVisible(false);
    // Order 1 puts the details in front of the lists, which `AddList` adds without an order.
    window.AddChild(m_detailPanel, 1);
    m_boxPanel->SetDetailPanel(m_detailPanel);
    m_boxModel->SetCallBackDelegate(m_boxPanel);
    // Comes last, because showing the tab can click it, and the click needs both `m_boxPanel` and
    // `m_detailPanel`.
    ShowTab(TAB_BOX_MISSION, m_showsBoxes);
}

void MissionLayer::CheckPrizeActivityPanel() {
    if (m_prizePanel || !m_prizeModel) return;
    // A room's id limits the question to that room; with 0, any activity is enough.
    if (!(m_activityValue != 0 ? m_prizeModel->GetIsHaveActivity(m_activityValue) : m_prizeModel->GetIsHaveActivity())) return;
    m_prizePanel = PrizeActivityPanel::create(m_prizeModel, DisplayFix::Points(kListSize), m_activityValue);
    AddList(*m_prizePanel);
    m_prizeModel->SetCallBackDelegate(m_prizePanel);
    m_prizePanel->UpdateDisplay();  // sends an event, which shows the tab if there are tasks
}

bool MissionLayer::IsShowMenu(bool withBoxMission) {
    CheckBoxMissionPanel();
    CheckPrizeActivityPanel();
    // An existing panel may have become empty, so its contents are asked for too. If
    // `withBoxMission` is false, only tasks count.
    return (withBoxMission && m_boxPanel && m_boxPanel->HasMissions()) || (m_prizePanel && m_prizePanel->HasTasks());
}

void MissionLayer::ShowBoxMissionPanel(bool show) {
    // Showing is refused while there are no box missions, but hiding works at any time.
    if (!m_boxPanel || (show && !m_boxModel->GetHasBoxMission())) return;
    // Stops an effect that may still be running, so that the details don't stay or come back over
    // the other list.
    m_detailPanel->StopAllActions();
    m_detailPanel->SetVisible(false);
    m_boxPanel->SetVisible(show);
    m_view.Show("missionDetail", show);
}

void MissionLayer::ShowPrizeActivityPanel(bool show) {
    if (m_prizePanel) m_prizePanel->SetVisible(show);
}

void MissionLayer::UpdateActivityData() {
    if (m_boxPanel) m_boxPanel->UpdateDisplay(false);
}

// --- Tabs

void MissionLayer::ShowBoxMissionBtn(bool show) {
    m_showsBoxes = show;
    // Without a panel the tab stays hidden, but `m_showsBoxes` keeps the wish for
    // `CheckBoxMissionPanel`, which applies it when it creates the panel.
    ShowTab(TAB_BOX_MISSION, show && m_boxPanel);
}

void MissionLayer::ShowTab(Tab tab, bool show) {
    if (!m_tabs || m_tabs->Child(tab)->IsVisible() == show) return;  // nothing changes, so the player's tab stays selected
    m_tabs->Child(tab)->SetVisible(show);
    // Runs after any change, so a tab that appears late can take the player from the list that was
    // open to the first visible one.
    m_tabs->SelectFirstMenu();
}

bool MissionLayer::SelectTab(Tab tab) {
    auto* item = m_tabs ? m_tabs->ChildOf<MxMenuItemImageTag>(tab) : nullptr;
    if (!item || !item->IsVisible()) return false;
    item->Selected();
    return true;
}

void MissionLayer::OnBtnMenuClick(engine::Object* item) {
    const bool isBox = static_cast<Node*>(item)->Tag() == TAB_BOX_MISSION;
    // An event can show a tab before its panel exists. Such a click must end here, because the
    // last line uses the panel without a check.
    if (isBox ? !m_boxPanel : !m_prizePanel) return;
    ShowBoxMissionPanel(isBox);
    ShowPrizeActivityPanel(!isBox);
    isBox ? m_boxPanel->UpdateDisplay(true) : m_prizePanel->UpdateDisplay();
}

// --- Showing and hiding

void MissionLayer::RunShow() {
    if (!IsAtRest()) return;
    // Set only when the slide really starts. From then on, `OnBtnCloseClick` slides the window out
    // instead of just hiding it.
    m_firstShow = false;
    SwitchLayer::RunShow();
}

// A model has only one listener. So the panels register each time the window opens, and read the model's data again.
void MissionLayer::Create() {
    m_shade->ShowMaskLayer(true);
    // Comes first, so that a task panel created here is registered and refreshed below like an
    // older one.
    CheckPrizeActivityPanel();
    if (m_boxPanel) {
        m_boxModel->SetCallBackDelegate(m_boxPanel);
        m_boxModel->RequestBoxMission(m_boxModel->GetGameId());
        m_boxModel->CheckUnansweredClaims();
        m_boxPanel->Reload();
    }
    if (m_prizePanel) {
        m_prizeModel->SetCallBackDelegate(m_prizePanel);
        m_prizeModel->Renew();
        m_prizePanel->OnRecvRefresh();
        m_prizePanel->UpdateDisplay();
    }
}

void MissionLayer::OnBtnCloseClick() {
    // Ignores clicks while the window is still moving.
    if (!IsAtRest()) return;
    m_shade->ShowMaskLayer(false);
    if (m_activityType == ACTIVITY_TYPE_LOBBY) return Events::Send(LobbyEvent::kSwitchLayer, this);
    m_firstShow ? Hide() : RunHide();
}

// --- Touches

bool MissionLayer::OnTouchBegan(engine::Touch& touch) {
    // While the detail button or the area outside the window is pressed, a second touch is
    // refused.
    if (!m_tabs || !IsWholeChainVisible() || RunningActions() > 0 || m_pressed != Pressed::Nothing) return false;
    const Node& detail = m_view.Node("missionDetail");
    if (detail.IsVisible() && BasePanel::IsTouched(&detail, touch.location)) {
        m_pressed = Pressed::Detail;
        ShowDetailEffect(true);
    } else if (!BasePanel::IsTouched(&m_view.Node("missionWindow"), touch.location)) {
        m_pressed = Pressed::Outside;
    }
    // A touch inside the window is taken as well, but leaves `m_pressed` at `Nothing`, so its
    // release does nothing.
    return true;
}

void MissionLayer::OnTouchMoved(engine::Touch& touch) {
    // Letting go also clears `m_pressed`, so the details don't open again if the finger slides
    // back.
    if (m_pressed == Pressed::Detail && !BasePanel::IsTouched(&m_view.Node("missionDetail"), touch.location)) LetGo();
}

void MissionLayer::OnTouchEnded(engine::Touch& touch) {
    // Read before `LetGo`, which clears `m_pressed`. Both ends of the touch must lie outside: a
    // drag from the list to the outside, or the other way round, doesn't close the window.
    const bool closes = m_pressed == Pressed::Outside && !BasePanel::IsTouched(&m_view.Node("missionWindow"), touch.location);
    LetGo();
    if (closes) OnBtnCloseClick();
}

void MissionLayer::LetGo() {
    // The exchange switches the effect off once, though a move off the button and the release both
    // call this.
    if (std::exchange(m_pressed, Pressed::Nothing) == Pressed::Detail) ShowDetailEffect(false);
}

void MissionLayer::ShowDetailEffect(bool show) {
    engine::LookItem& button = m_view.MenuItem("missionDetail");
    show ? button.Selected() : button.Unselected();
    // Filled on each press, so the details show what the model holds at that moment. The button is
    // only visible once `m_boxPanel` exists, and `m_detailPanel` is created with it.
    if (show) m_detailPanel->Update(m_boxModel->GetSetting(), m_boxModel->GetAwards());
    m_detailPanel->ShowEffect(show);
}

}
