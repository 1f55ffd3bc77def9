/*
 * Loads the missions behind a loading view and then builds a page with a tab for each kind that
 * has arrived. The timer `Process` drives this: it repeats the requests until the data is there or
 * the time is up, then creates the tab bar and selects the first tab. If there is a tab, the timer
 * keeps running to add later kinds; if there is none, it ends and a message leads to closing. The
 * tab bar doubles as the sign that the wait is over.
 */
#include "lobby/missions/MissionLayerV2.h"

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "lobby/missions/boxes/BoxMissionPanel.h"
#include "lobby/missions/deposits/DepositMissionPanel.h"
#include "lobby/missions/tasks/PrizeActivityPanelV2.h"
#include "lobby/pages/CommonLayerTab.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {
namespace {

// The wait must exceed 5 s. With ticks of exactly 0.5 s, the tenth reaches 5 and still waits, and
// the eleventh, at 5.5, ends it.
constexpr float kProcessInterval = 0.5f, kLongestWait = 5;

std::uint16_t GameId() { return UserApplication::sharedUserApplication()->m_gameId; }

}

MissionLayerV2::MissionLayerV2() : CommonLayer("MissionLayerV2", LOBBY_LAYER_MISSION) {}
MissionLayerV2::~MissionLayerV2() = default;

bool MissionLayerV2::Init(ActivityType type, std::uint32_t themeId, std::shared_ptr<Pv2::IUserClient> userClient, Models models) {
    if (!models.boxes || !models.tasks || !models.deposits || !models.offers || !CommonLayer::Init()) return false;
    m_activityType = type;
    m_activityValue = themeId;
    m_userClient = std::move(userClient);
    m_models = std::move(models);
    AskForMissing();
    if (m_models.tasks->IsClaimOpen()) m_models.tasks->RequestIsHavePrizeActivity(GameId());
    // One handler serves both events, because `ShowBoxMissionPanel` asks the model again and hides
    // the panel if the missions have closed.
    const auto onSeason = [this] { ShowBoxMissionPanel(GetTabBar() && GetTabBar()->getSelectedTab() == TAB_BOX_MISSION); };
    m_onBoxMissionOpen = engine::Events::Listen(ActivityEvent::kBoxMissionOpen, {this, onSeason});
    m_onBoxMissionClose = engine::Events::Listen(ActivityEvent::kBoxMissionClose, {this, onSeason});
    m_loading.Begin(LoadingHold::Translucent);
    Every("Process", kProcessInterval, {this, &MissionLayerV2::Process});
    return true;
}

void MissionLayerV2::AskForMissing() {
    m_models.boxes->RequestBoxMission(GameId());
    m_models.tasks->RequestMissing(GameId());
    m_models.deposits->Renew();
    m_models.offers->Renew();
}

void MissionLayerV2::Process(float dt) {
    // Once the tabs show, data is only requested again if a service has come back. Without this condition, a list that stays incomplete
    // would be requested forever.
    const auto& [boxes, tasks, deposits, offers] = m_models;
    const bool hasReturned = boxes->IsOld() || tasks->IsOld() || deposits->IsOld() || offers->IsOld();
    // Until the tabs show, this repeats the requests on every tick while the service is available.
    if (boxes->IsServiceAvailable() && (!GetTabBar() || hasReturned)) AskForMissing();
    if (GetTabBar()) {
        // The result is ignored, so a new tab doesn't take the player away from the selected one.
        AddTabs();  // for missions that have arrived meanwhile
        return;
    }
    m_waited += dt;
    const bool hasAll = m_models.tasks->GetIsRecvAllData() && m_models.boxes->GetIsRecvAllData();
    if (!hasAll && m_waited <= kLongestWait) return;
    m_loading.End();
    PlayButtonSound();

    CreateCommonTab({}, m_userClient, true, true, {}, false);  // before `AddTabs`, because its panels fill the screen below the tab bar
    GetTabBar()->GetMaskVisible(true);
    // The timer goes on after this return. Only the path below ends it.
    if (const auto tab = AddTabs()) return SelectItem(*tab);
    EndWait();
    TellPlayer("任務尚未開啟", {this, &MissionLayerV2::OnCloseClick});
}

// Can run more than once, since `Destroy` and `OnExit` both call it.
void MissionLayerV2::EndWait() {
    EndTimer("Process");
    m_loading.End();
}

std::optional<int> MissionLayerV2::AddTabs() {
    const auto& [boxes, tasks, deposits, offers] = m_models;
    const engine::Size size = GetContentNode()->ContentSize();
    std::optional<int> first;
    const auto add = [&](engine::Node& panel, const char* title, Tab tab) {
        panel.SetVisible(false);
        GetContentNode()->AddChild(&panel);
        GetTabBar()->AddTab(title, tab);
        // The first tab follows the order of the blocks below, not the tags: with new tasks and
        // deposits, the result is 2 for the tasks, not 1.
        if (!first) first = tab;
    };
    if (!m_boxPanel && boxes->GetHasBoxMission() && boxes->GetIsRecvAllData()) {
        m_boxPanel = BoxMissionPanelV2::create(size, boxes);
        boxes->SetCallBackDelegate(m_boxPanel);
        add(*m_boxPanel, "每日任務", TAB_BOX_MISSION);
    }
    // After a timeout the list may be incomplete. Then the tab is left out, and a later tick adds
    // it once all data is there.
    if (!m_prizePanel && (m_activityValue != 0 ? tasks->GetIsHaveActivity(m_activityValue) : tasks->GetIsHaveActivity()) &&
        tasks->GetIsRecvAllData()) {
        m_prizePanel = PrizeActivityPanelV2::create(size, tasks, m_activityValue);
        tasks->SetCallBackDelegate(m_prizePanel);
        m_prizePanel->UpdateDisplay();
        add(*m_prizePanel, GameId() != 0 ? "遊戲任務" : "大廳任務", TAB_PRIZE_ACTIVITY);
    }
    if (!m_depositPanel && deposits->GetHasRefillMission()) {
        m_depositPanel = DepositMissionPanel::create(deposits, offers);
        m_depositPanel->InitPanel(size);
        add(*m_depositPanel, "儲值任務", TAB_DEPOSIT_MISSION);
    }
    return first;
}

void MissionLayerV2::SelectItem(int tab) {
    // `AddTabs` creates each tab together with its panel, so a tab found here means that the
    // panels used below aren't null.
    if (!GetTabBar() || !GetTabBar()->GetTabByTag(tab)) return;
    GetTabBar()->SelectButton(tab);
    ShowBoxMissionPanel(tab == TAB_BOX_MISSION);
    ShowPrizeActivityPanel(tab == TAB_PRIZE_ACTIVITY);
    ShowDepositMissionPanel(tab == TAB_DEPOSIT_MISSION);
    if (tab == TAB_BOX_MISSION) m_boxPanel->UpdateDisplay(true);
    if (tab == TAB_PRIZE_ACTIVITY) m_prizePanel->UpdateDisplay();
}

void MissionLayerV2::ShowBoxMissionPanel(bool show) {
    if (m_boxPanel) m_boxPanel->SetVisible(show && m_models.boxes->GetHasBoxMission());
}

void MissionLayerV2::ShowPrizeActivityPanel(bool show) {
    if (m_prizePanel) m_prizePanel->SetVisible(show);
}

void MissionLayerV2::ShowDepositMissionPanel(bool show) {
    if (m_depositPanel) m_depositPanel->SetVisible(show);
}

void MissionLayerV2::UpdateActivityData() {
    if (m_boxPanel) m_boxPanel->UpdateDisplay(false);
}

void MissionLayerV2::OnCloseClick(engine::Object*) {
    // Comes before the check, so the lock is released even if the page is still moving and the
    // click is ignored.
    MsgBoxMgr::GetInstance()->OnSetLock(false);
    if (!IsAtRest()) return;
    if (m_activityType != ACTIVITY_TYPE_LOBBY) return Hide();
    engine::Events::Send(LobbyEvent::kSwitchLayer, this);
    PlayClick();
}

}
