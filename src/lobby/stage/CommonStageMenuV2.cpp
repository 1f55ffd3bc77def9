/*
 * Runs the lobby's menu from sign-in or the return from a game up to each later change of page.
 * Create prepares the models and the bottom bar; InitUI must follow before anything else, since it
 * creates the menus and m_lobbyLayer and starts MainProcess. DisplayPriorityLayer then fills
 * m_priorityQueue or opens the home page, and MainProcess works through the queue one page at a
 * time. Once it is empty, the phase becomes Free, and notices and pop-overs may appear. Page
 * changes meet in ChangeLayer, which records the new page in m_currentType only after m_lobbyLayer
 * has opened it.
 */
#include "lobby/stage/CommonStageMenuV2.h"

#include <algorithm>

#include "app/device/DeviceCross.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserDefault.h"
#include "app/settings/UserPreferences.h"
#include "app/social/AppsEventCross.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"
#include "engine/widgets/LookItem.h"
#include "lobby/CommonLobby.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/hosted/LuaPopoverLayer.h"
#include "lobby/menus/CommonLobbyMenu.h"
#include "lobby/menus/MoreMenu.h"
#include "lobby/menus/SystemMenu.h"
#include "lobby/menus/UserInfoMenuV2.h"
#include "lobby/notices/ActivityMessage.h"
#include "lobby/notices/ActivityMessageView.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "lobby/stage/CommonLobbyLayer.h"
#include "lobby/stage/DailyCounts.h"
#include "lobby/stage/GamePages.h"
#include "lobby/store/CollapseView.h"
#include "lobby/store/DepositFavorMenu.h"
#include "models/PokerServiceManager.h"
#include "models/mail/MailModel.h"
#include "models/missions/BoxMissionModel.h"
#include "models/missions/DepositFavorModel.h"
#include "models/missions/PrizeActivityModel.h"
#include "models/offers/RatingPrizeModel.h"
#include "script/facades/LuaDeviceCross.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

using engine::Events;

namespace {

// The interval at which MainProcess runs, and so also the pace at which a page that won't open yet
// is tried again.
constexpr float kStep = 0.1f;
// How long the first page in the queue may fail to open before it is dropped. The time starts
// again for each page.
constexpr std::uint32_t kLongestWaitForPriorityLayer = 4000;
constexpr int kMenusZ = 5, kNoticesZ = 11;

Pv2::PokerServiceManager& Services() { return *Pv2::PokerServiceManager::Instance(); }

}

CommonStageMenuV2* CommonStageMenuV2::Create(const CommonStageMenuEntryV2& entry) {
    auto* menu = MakePage<CommonStageMenuV2>(entry);
    menu->InitModel();
    menu->InitBottomBar();
    return menu;
}

CommonStageMenuV2::CommonStageMenuV2(CommonStageMenuEntryV2 entry) : m_entry(std::move(entry)), m_isAppleTest(IsAppleTest()) {
    m_menuClicks.Close();
}

CommonStageMenuV2::~CommonStageMenuV2() {
    m_bottomBar.Call("ButtomLayerClearEvent");
    // Both models are shared instances that outlive this menu. InitModel gave them this player's
    // client, so they are stopped along with the menu.
    MailModel::Instance()->Stop();
    Pv2::DepositFavorModel::Instance()->End();
}

// Forgets the player's place in the lobby when the next stage is loading or login. Before any
// other stage, such as a game, everything is kept, because DisplayPriorityLayer and ShowHomeLayer
// need m_lobbyLayerType to return to the same page.
void CommonStageMenuV2::Reset(GAME_STAGE next) {
    if (next != STAGE_LOADING && next != STAGE_LOGIN) return;
    ThemeInfoManager::Instance()->Reset();
    Services().Stop();
    User().m_gameId = 0;
    User().m_lobbyLayerType = LOBBY_LAYER_MAIN;
}

void CommonStageMenuV2::InitModel() const {
    Pv2::DepositFavorModel::Instance()->Init(m_entry.userClient);
    CommonLobby::Instance()->InitPokerService();
    // Only needed after a login. On the way back from a game the theme manager hasn't been reset,
    // and the user id has been set before.
    if (m_entry.fromStage == STAGE_LOGIN) {
        ThemeInfoManager::Instance()->Init(m_entry.userClient, ConfigCross::GAME_ID);
        AppsEventCross::SetUserId(std::to_string(m_entry.accountId));
    }

    const DeviceCross& device = *DeviceCross::Instance();
    if (const auto rating = Services().GetRatingPrizeModel()) {
        rating->Init(LuaDeviceCross::GetAppVersion(), static_cast<std::uint64_t>(device.GetDeviceID()),
                     UserDefault::Instance()->get<std::string>(GuestAccountKey("newDeviceID"), ""));
    }
    MailModel::Instance()->Init(m_entry.userClient, m_entry.accountId, m_entry.userName);

    constexpr char kRegistered[] = "IsRegisteredAPNSForORVEL", kRegisteredAccount[] = "RegisteredAPNSAccount";
    UserPreferences& preferences = *UserPreferences::Instance();
    // The registration belongs to an account, not just to the device. If account 7 is stored and
    // account 8 signs in, the flag is true but the numbers differ, so 8 is registered and stored
    // in its place.
    if (preferences.FindIsBoolEnabled(kRegistered) && preferences.GetKeyAndInteger(kRegisteredAccount) == m_entry.accountId) return;
    device.PushNotificationsRegister(m_entry.accountId, m_entry.userName);
    preferences.SetKeyAndValue(kRegistered, true);
    preferences.SetKeyAndInteger(kRegisteredAccount, m_entry.accountId);
}

void CommonStageMenuV2::InitBottomBar() {
    if (m_isAppleTest) return;
    m_bottomBar.Open("LobbyMenuLayer", this);
    ScriptHost::Run("Lua/LobbyMenu/LobbyMenuLayer.lua");
}

// The order matters. The system menu needs an item of the top menu, and the gift menu needs a node
// of the user info menu, so those two are created first. The timer starts last, because
// MainProcess uses all of these objects without testing them.
void CommonStageMenuV2::InitUI(const ToolMenuList& tools) {
    Listen();
    const engine::Slot onClick{this, &CommonStageMenuV2::OnMenuEvent};
    m_topMenu = std::make_unique<CommonLobbyMenu>(*this, CommonLobbyMenu::FULL_TOP_MENU);
    m_topMenu->SetVisible(false, CommonLobbyMenu::FULL_TOP_MENU);
    // The third argument tells the top menu whether there is anything for a "more" button to show.
    m_topMenu->CreateTopMenu(onClick, tools.top, !tools.more.empty(), m_entry.userClient);

    engine::KeyValueStore::SetBool("StarSound", true);
    for (const char* key : {"HomeBtnGoldSprite", "HomeBtnTheme", "HomeBtnGold"}) engine::KeyValueStore::SetBool(key, false);

    m_userInfoMenu = UserInfoMenuV2::Create(m_entry.userClient);
    m_userInfoMenu->SetVisible(false);
    AddChild(m_userInfoMenu);
    m_lobbyLayer = CommonLobbyLayer::Create(m_entry, *this);

    m_depositFavorMenu = DepositFavorMenu::create(onClick, m_userInfoMenu->GetSpecialButtonNode());
    AddChild(m_depositFavorMenu, kMenusZ);

    m_systemMenu = SystemMenu::Create();
    m_systemMenu->CreateSystemItem({-1, SoundFile("CommonResource/Sound/System/SoundSystemBtn.mp3"), m_entry.onLeave},
                                   m_topMenu->GetItem(TOP_BUTTON_SYSTEM));
    AddChild(m_systemMenu, kMenusZ);

    m_moreMenu = MoreMenu::Create();
    m_moreMenu->CreateMoreItem(onClick, tools.more, m_entry.userClient);
    AddChild(m_moreMenu, kMenusZ);

    AddChild(ActivityMessageView::Create(), kNoticesZ);
    // Notices stay off while priority pages are shown. MainProcess turns them on when the phase
    // becomes Free.
    ActivityMessage::Instance()->SetEnableShow(false);

    if (const auto rating = Services().GetRatingPrizeModel(); rating && !UserPreferences::Instance()->HasRejectCommentedApp())
        rating->AskHasRatingPrize();
    Every("MainProcess", kStep, {this, &CommonStageMenuV2::MainProcess});
}

// Can be called only after InitUI, which creates m_lobbyLayer. A page that may be the first to
// open must be registered before DisplayPriorityLayer.
void CommonStageMenuV2::AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, LOBBY_LAYER_TYPE type) {
    m_lobbyLayer->AddCustomLayer(std::move(factory), type);
}

void CommonStageMenuV2::AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, std::function<bool()> isReady,
                                       LOBBY_LAYER_TYPE type) {
    m_lobbyLayer->AddCustomLayer(std::move(factory), std::move(isReady), type);
}

void CommonStageMenuV2::MainProcess(float dt) {
    m_moreMenu->MainProcess(dt);
    m_userInfoMenu->MainProcess(dt);
    m_lobbyLayer->MainProcess(dt);
    m_topMenu->MainProcess(dt);
    Pv2::DepositFavorModel::Instance()->Process();
    MailModel::Instance()->MainProcess();
    CollapseView::GetInstance()->updateAndroid(dt);
    // Tries a refill request again that came during a slide. It runs after m_lobbyLayer has done
    // its step, so a slide that has just ended no longer blocks it.
    if (m_isDepositWaiting) OnOpenDeposit();
    const SwitchLayer* const page = GetCurrentLayer();
    ActivityMessage::Instance()->Hold(page && page->HoldsNotices());

    if (m_phase.Tick() == Phase::PriorityLayers) {
        // The priority page is still open. The flag falls when a request reaches Admit or when the
        // page is skipped.
        if (m_priorityInProgress) return;
        if (!m_priorityQueue.empty()) return ShowNextPriorityLayer();
        m_phase = Phase::Free;
        return;
    }
    if (m_phase.IsEntered()) {
        ActivityMessage::Instance()->SetEnableShow(true);
        // If ShowHomeLayer had to open another page than the one from before the game, that page
        // gets one more try here, once the lobby is free.
        const LOBBY_LAYER_TYPE before{User().m_lobbyLayerType};
        if (m_entry.fromStage == STAGE_PLAY && before != m_currentType) ChangeLayer(this, before, UI_GAME);
    }
    m_popovers.ShowNext();
}

// The first page

void CommonStageMenuV2::DisplayPriorityLayer() {
    if (m_isAppleTest) return;
    // Called before the stage is looked at, so that returning from a game counts as an entry too.
    const bool isFirstToday = DailyCounts::CountLobbyEntry(m_entry.accountId);
    m_userInfoMenu->setFirstLogin(true);

    if (m_entry.fromStage == STAGE_LOGIN && isFirstToday) {
        // As a pop-over, News leaves the queue empty: the home page opens at once and News appears
        // over it when the phase is Free. As a page, it enters the queue and the home page has to
        // wait.
        if (CrossGame::Instance()->ContainsPopoverLayer(LOBBY_LAYER_NEWS))
            AddPopoverLayerWithLayerType(LOBBY_LAYER_NEWS, true);
        else
            m_priorityQueue.push_back(LOBBY_LAYER_NEWS);
        UserPreferences::Instance()->SetHasRejectCommentedApp(false);
    }
    // The contest page isn't reopened after a game; its main page takes its place. The stored
    // value itself is changed because ShowHomeLayer and MainProcess both read it.
    if (m_entry.fromStage == STAGE_PLAY && User().m_lobbyLayerType == LOBBY_LAYER_MJ_CONTEST)
        User().m_lobbyLayerType = LOBBY_LAYER_LUMO_MJ_MAIN;
    if (m_priorityQueue.empty()) ShowHomeLayer();
    m_skipTimer.Start(kLongestWaitForPriorityLayer);
}

void CommonStageMenuV2::ShowHomeLayer() {
    const bool comesFromPlay = m_entry.fromStage == STAGE_PLAY;
    if (comesFromPlay) ChangeLayer(this, LOBBY_LAYER_TYPE{User().m_lobbyLayerType}, UI_GAME);
    // The main page also opens if the page from before the game can't be opened.
    if (!comesFromPlay || m_currentType == LOBBY_LAYER_NONE) ChangeLayer(this, LOBBY_LAYER_MAIN, UI_MAIN);
    UpdateMenuUI();
}

// Tries the first page of the queue, which must not be empty. A page that doesn't open stays in
// front and is tried at the next steps, until the timer is due and SkipDislayLayer drops it. A
// cross game counts as shown as soon as its event is sent.
void CommonStageMenuV2::ShowNextPriorityLayer() {
    const LOBBY_LAYER_TYPE type = m_priorityQueue.front();
    if (CrossGame::Instance()->ContainsLayerType(type)) {
        Events::Send(LobbyEvent::kCreateCrossGame, CrossGame::Instance()->GetGameClientId(type));
    } else if (CommonLobby::Instance()->ContainsLayerType(type)) {
        Events::Send(LobbyEvent::kCreateService, static_cast<int>(CommonLobby::Instance()->GetPokerServiceType(type)));
        // The event returns no result. Its handler has changed m_currentType by now if the page
        // did open, so the comparison shows whether it worked.
        if (m_currentType != type) return m_skipTimer.IsDue() ? SkipDislayLayer() : void();
    } else if (ChangeLayer(nullptr, type, UI_PAGE, false)) {
        LoadingView::Instance()->UnLoadingDelay(0.1f);
        UpdateMenuUI();
    } else {
        return m_skipTimer.IsDue() ? SkipDislayLayer() : void();
    }
    // Set only after the request, since the event handlers call Admit, which clears the flag. Set
    // earlier, it would be lost, and the next page would follow while this one is open.
    m_priorityInProgress = true;
    m_priorityQueue.pop_front();
    m_skipTimer.Restart();
}

// Gives up on the page in front. With A and B waiting, A is removed and B gets the full time; if
// nothing is left after that, the home page opens.
void CommonStageMenuV2::SkipDislayLayer() {
    m_priorityInProgress = false;
    if (!m_priorityQueue.empty()) m_priorityQueue.pop_front();
    m_skipTimer.Restart();
    if (m_priorityQueue.empty()) ShowHomeLayer();
}

void CommonStageMenuV2::EnterAppleTestGame() {
    using namespace ConfigCross;
    // Comparing through a string_view compares the characters of the two identifiers. This result
    // only matters if the product isn't mahjong, which is tested first.
    const bool isThirteenCards = std::string_view(BUNDLE_IDENTIFIER) == BUNDLE_IDENTIFIER_PK13;
    ChangeLayer(this, IsMahjongProduct() ? LOBBY_LAYER_LUMO_MJ_MAIN : isThirteenCards ? LOBBY_LAYER_POKER_13 : LOBBY_LAYER_BIG_2, UI_GAME);
    UpdateMenuUI();
}

// Another page

bool CommonStageMenuV2::ChangeLayer(engine::Object* sender, LOBBY_LAYER_TYPE type, UI_DISPLAY_STATE uiState, bool showMessage, int tab) {
    MsgBoxMgr& boxes = *MsgBoxMgr::GetInstance();
    // Before the first page, an open message box may be about the previous stage, and stays.
    if (m_currentType != LOBBY_LAYER_NONE && boxes.IsShowMsgBox()) boxes.CloseTopBox();
    // False also means that the page is already open. In that case there is no message, but a
    // message box has been closed above.
    if (type == m_currentType) return false;
    Velkor::Trace::WriteInfo("[%s][ClientId]  m_currentType:%d, type:%d, uiState:%d, _tab:%d", "ChangeLayer",
                             static_cast<int>(m_currentType), static_cast<int>(type), static_cast<int>(uiState), tab);
    // A room list gets the bars of a game, whatever the caller asked for. Coming from the main
    // page, the lobby's missions are cleared first, so that they don't show up among those of the
    // game.
    if (GamePageOf(type).isRoomList) {
        uiState = UI_GAME;
        if (m_currentType == LOBBY_LAYER_MAIN) ClearMissions();
    }
    CloseMenus();
    if (type == LOBBY_LAYER_MAIN) LoadingView::Instance()->ResetLayerType();

    // Until IsFree() is true, the list of earlier pages is to be kept.
    if (m_lobbyLayer->ChangeLayer(sender, type, !IsFree(), tab)) {
        // The player can't wait for a table on a page that they have left.
        User().GiveUpJoining();
        Events::Send(LobbyEvent::kWaitJoinHide);
        // These change only on success. After a failure they still describe the page that has
        // stayed open.
        m_uiState = uiState;
        m_currentType = type;
        OnLayerChanged(type);
        return true;
    }
    // Priority pages pass false, because they are tried again at each step and would repeat the
    // message each time. Otherwise the page is also taken off the way back, so that "back" doesn't
    // lead to a page that won't open.
    if (showMessage) {
        TellPlayer(CommonLobby::Instance()->GetLayerMsg(type));
        Events::Send(LobbyEvent::kChangeLayerFail);
        m_lobbyLayer->RemoveLayerFromBackList(type);
    }
    return false;
}

bool CommonStageMenuV2::CloseMenus() {
    // Noted before the calls below, because Switch toggles a menu. For the same reason each menu
    // is tested first: calling Switch on a closed one would open it.
    const bool wasOpen = m_systemMenu->GetIsOpen() || m_moreMenu->GetIsOpen();
    if (m_systemMenu->GetIsOpen()) m_systemMenu->Switch();
    if (m_moreMenu->GetIsOpen()) m_moreMenu->Switch();
    return wasOpen;
}

void CommonStageMenuV2::OnLayerChanged(LOBBY_LAYER_TYPE type) {
    const GamePage& page = GamePageOf(type);
    if (!page.hasMoreMenu) return;
    const auto activities = Services().GetPrizeActivityModel();
    const auto missions = Services().GetBoxMissionModel();
    // Must come before the requests below, which read m_gameId. A page without a gameId leaves the
    // previous value in place.
    if (page.gameId) User().m_gameId = *page.gameId;

    // The main page asks with 0 instead of a game id, and only if no activity is known yet.
    if (type == LOBBY_LAYER_MAIN && activities && !activities->GetIsHaveActivity()) activities->RequestIsHavePrizeActivity(0);
    if (type == LOBBY_LAYER_MAIN && missions) missions->RequestBoxMission(0);  // for the dot on the missions' button
    if (page.missions == GamePage::OnEntering) {
        if (missions) missions->ReCheckMission(User().m_gameId);
        if (activities && ConfigReader::Instance()->GetConfigData("MissionRedShowEnabled") == "1")
            activities->RequestIsHavePrizeActivity(User().m_gameId);
    }
    UpdateMoreMenu();
    m_userInfoMenu->UpdateView();
}

void CommonStageMenuV2::ClearMissions() {
    if (const auto activities = Services().GetPrizeActivityModel()) activities->Clear();
    if (const auto missions = Services().GetBoxMissionModel()) missions->Clear();
}

SwitchLayer* CommonStageMenuV2::GetCurrentLayer() const { return m_lobbyLayer->GetCurrentLayer(); }
bool CommonStageMenuV2::IsSwitchRunning() const { return m_lobbyLayer->IsSwitchRunning(); }

// Bars and menus

void CommonStageMenuV2::ShowMenus(UI_DISPLAY_STATE state) {
    // The full top menu is hidden in every state. UI_MAIN shows the other menus and the bottom
    // bar, UI_GAME shows the menus without the bar, and UI_PAGE shows neither.
    m_topMenu->SetVisible(false, CommonLobbyMenu::FULL_TOP_MENU);
    m_moreMenu->SetVisible(state != UI_PAGE);
    m_userInfoMenu->SetVisible(state != UI_PAGE);
    m_depositFavorMenu->SetVisible(state != UI_PAGE);
    m_bottomBar.Call(state == UI_MAIN ? "ButtomLayerShow" : "ButtomLayerHide");
}

void CommonStageMenuV2::UpdateMoreMenu() {
    CommonLobby::Instance()->GetToolButtonList();
    m_moreMenu->UpdateMoreMenu(GetAddToolMenuList().more);
}

// Shows a tool button at the given place, or behind all others if the order is 0 or less: with
// orders 3 and 7 in use, it gets 8. The change is made to a local copy of the list. For an unknown
// type the tools are just drawn again.
void CommonStageMenuV2::AddToolMenuItem(TOP_BUTTON_TYPE type, int order) {
    std::vector<ToolButtonObject> buttons = CommonLobby::Instance()->GetToolBarItemList();
    int last = 0;
    ToolButtonObject* wanted = nullptr;
    for (ToolButtonObject& button : buttons) {
        last = std::max(last, button.item.toolOrder);
        // Points into the local vector, which must not grow or shrink while the pointer is in use.
        if (button.buttonType == type) wanted = &button;
    }
    if (wanted) wanted->item.toolOrder = order > 0 ? order : last + 1;
    ShowTools(buttons);
}

void CommonStageMenuV2::RemoveToolMenuItem(TOP_BUTTON_TYPE type) {
    std::vector<ToolButtonObject> buttons = CommonLobby::Instance()->GetToolBarItemList();
    // An order of 0 means that the button isn't shown, so there is nothing to remove and the menus
    // aren't rebuilt.
    const auto isShown = [type](const ToolButtonObject& button) { return button.buttonType == type && button.item.toolOrder != 0; };
    if (std::erase_if(buttons, isShown)) ShowTools(buttons);
}

void CommonStageMenuV2::ShowTools(const std::vector<ToolButtonObject>& buttons) {
    const ToolMenuList tools = GetAddToolMenuList(buttons);
    m_topMenu->UpdateTopMenu(tools.top, !tools.more.empty());
    m_moreMenu->UpdateMoreMenu(tools.more);
}

void CommonStageMenuV2::AddPopoverLayerWithLayerType(LOBBY_LAYER_TYPE type, bool deferred) {
    // A pop-over of a type that has already been added isn't created a second time.
    if (IsPopoverAdded(type)) return;
    PopoverLayer* layer = CommonLobbyLayer::CreatePopoverLayer(type);
    // Unless it is deferred, the pop-over is shown at once if possible. Otherwise it is added to
    // those waiting, which MainProcess shows when the phase is Free.
    if (deferred || !ShowPopoverLayer(layer)) AddPopoverLayer(layer);
}

// Called by the stage

void CommonStageMenuV2::LaunchApp() const { CommonLobbyLayer::LaunchApp(m_entry.accountName, m_entry.transCheckKey); }

}
