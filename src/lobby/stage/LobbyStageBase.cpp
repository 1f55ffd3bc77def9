#include "lobby/stage/LobbyStageBase.h"

#include <algorithm>
#include <limits>

#include "app/AppHooks.h"
#include "app/SoundController.h"
#include "app/gateway/EventManager.h"
#include "app/gateway/StageSteps.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserPreferences.h"
#include "app/settings/Whitelisting.h"
#include "app/social/FacebookCross.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "app/social/Yahoo.h"
#include "app/text/MultiLanguage.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "engine/tree/Layer.h"
#include "lobby/CommonLobby.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/hosted/CrossGameLayer.h"
#include "lobby/hosted/LuaCommandMgr.h"
#include "lobby/hosted/ServiceLayer.h"
#include "lobby/news/NewsController.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/pages/WebPage.h"
#include "lobby/rooms/RoomContests.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "lobby/store/CollapseView.h"
#include "ui/Sounds.h"
#include "ui/View.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/layers/SystemMessage.h"

namespace PvMobile {

using engine::Events;
using Velkor::Trace::WriteInfo;

namespace {

constexpr std::uint32_t kLongestWaitForWhitelist = 10000, kAboveAnyLimit = std::numeric_limits<std::int32_t>::max();
constexpr int kOwnWish = 24;  // the disconnect reason after the player has signed out, perhaps to start another app
enum GameEventCode { kQueryComment = 113, kPurchase = 120, kMoreGameHidden = 124 };

const ui::Rows kGround{"CommonResource/Lobby/", {{"ground", ui::Picture, "LobbyBg.png", "", ui::kCentre}}};

/// Shows a text in place of the open message box. The game's page may request the same text right after that, but the player sees it only
/// once.
void ReplaceBox(const std::string& text, engine::Slot onOk = {}) {
    MsgBoxMgr::GetInstance()->CloseTopBox();
    MsgBoxMgr::GetInstance()->RequestOnce(1, text, std::move(onOk));
}

void RequestJoin(const BasicThemeData& theme) { CrossGame::Instance()->RequestJoinGame(ThemeInfoManager::Instance()->GetGameId(), theme); }

/// Offers coins to a player for whom no room can be chosen. If no room needs more money than they have, a message says
/// instead that they have too much.
void OfferRecharge(const std::vector<BasicThemeData>& rooms) {
    const std::int64_t money = User().GetMoney();
    if (std::ranges::none_of(rooms, [&](const BasicThemeData& room) { return room.limitMoney > money; }))
        return ReplaceBox(SystemMessage::GetJoinResult(Pv2::USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM));
    const auto missing = static_cast<int>(rooms.front().minMoney - money);
    if (!CollapseView::GetInstance()->Show(missing, "", true)) ReplaceBox("財產不足，無廳館可入");
}

}

LobbyStageBase::LobbyStageBase() = default;
LobbyStageBase::~LobbyStageBase() = default;

bool LobbyStageBase::Init() {
    if (!StageBase::Init()) return false;
    m_rootLayer = engine::Layer::Create();
    AddChild(m_rootLayer);
    return true;
}

void LobbyStageBase::StageBegin() {
    WriteInfo("LobbyStageBase::StageBegin");
    AddBaseEvent();
    ui::View().Build(*m_rootLayer, kGround);
    PlayLobbyMusic();
    m_state = LobbyState::Starting;
}

void LobbyStageBase::StageEnd() {
    WriteInfo("LobbyStageBase::StageEnd");
    m_rootLayer->RemoveFromParent();
    m_rootLayer->RemoveAllChildren();
    m_menu = nullptr;
    CommonStageMenuV2::Reset(GetAppState().nextStage);
    RemoveBaseEvent();
    CrossGame::Instance()->ClearAndReserve(CrossGame::Instance()->GetJoinedGameClientId());
    SoundController::Instance()->SoundControlerUnloadAllSound();
}

void LobbyStageBase::AddBaseEvent() {
    using namespace LobbyEvent;
    m_events.push_back(Events::Listen(kAutoPlay, {this, &LobbyStageBase::OnAutoThemeClick}));
    m_events.push_back(Events::Listen(kContestPlay, {this, &LobbyStageBase::OnContestThemePlayClick}));
    m_events.push_back(Events::Listen(kQuickJoin, {this, &LobbyStageBase::OnContestThemePlayClick}));
    m_events.push_back(Events::Listen(kOptionPlay, {this, &LobbyStageBase::OnOptionalCellClick}));
    m_events.push_back(Events::Listen(kEnterParty, {this, &LobbyStageBase::OnEnterParty}));
    m_events.push_back(Events::Listen(kLeftGame, {this, &LobbyStageBase::LeaveParty}));
    m_events.push_back(Events::Listen(kLogout, {this, &LobbyStageBase::OnLeaveGame}));
    AddLobbyEvent();
}

void LobbyStageBase::RemoveBaseEvent() {
    RemoveLobbyEvent();
    m_events.clear();
}

void LobbyStageBase::KeyBackClicked() {
    if (WebPage::IsOpen()) return WebPage::Close();
    if (LoadingView::Instance()->getIsLoading()) return;  // the loading view would cover the question whether to leave
    if (MsgBoxMgr::GetInstance()->IsShowMsgBox() || CollapseView::GetInstance()->Close()) return;
    if (m_menu && m_menu->CloseMenus()) return;
    Events::Send(LobbyEvent::kKeyBackClicked.Named(LobbyEvent::kKeyBackClicked.name.data() + std::to_string(User().m_lobbyLayerType)));
}

// The menu and its pages

void LobbyStageBase::CreateCommonStageMenu(CommonStageMenuEntryV2 entry, engine::Callback<void()> onShown) {
    const ToolMenuList tools = GetAddToolMenuList();
    const engine::Strong<CommonStageMenuV2> menu = CommonStageMenuV2::Create(entry);
    const auto show = [this, menu, entry, onShown] {
        ShowMenu(menu, entry);
        onShown();
    };
    StageSteps::Run({{this, [menu, tools] { menu->InitUI(tools); }}, {this, show}});
}

void LobbyStageBase::ShowMenu(CommonStageMenuV2* menu, CommonStageMenuEntryV2 entry) {
    m_menu = menu;
    m_rootLayer->AddChild(m_menu);
    AddCustomLayer(entry);
    m_menu->DisplayPriorityLayer();
    if (IsAppleTest()) m_menu->EnterAppleTestGame();
}

void LobbyStageBase::AddCrossGameLayer(const CommonStageMenuEntryV2& entry) {
    using Facade = LayerFacade<CrossGameLayer, std::shared_ptr<Pv2::IUserClient>, engine::Strong<LuaCommandMgr>, LOBBY_LAYER_TYPE>;
    CrossGame& games = *CrossGame::Instance();
    const std::vector<GameClientId> newGames = games.GetNewGameClientIdList();
    for (const GameClientId id : games.GetGameClientIdList()) {
        if (id == GameClient::FriendTables || games.ContainsCommandMgr(id) || std::ranges::count(newGames, id)) continue;
        const engine::Strong<LuaCommandMgr> manager = LuaCommandMgr::Create(id, games.IsJson(id));
        const LOBBY_LAYER_TYPE type = games.GetLobbyType(id);
        m_menu->AddCustomLayer(
            std::make_unique<Facade>(entry.userClient, manager, type), [manager] { return manager->CheckThemeInfo(); }, type);
        games.AddCommandMgr(id, manager);
    }
}

void LobbyStageBase::AddServiceLayer() {
    using Facade = LayerFacade<ServiceLayer, Pv2::PokerServiceType, LOBBY_LAYER_TYPE>;
    for (const ServiceObject& service : CommonLobby::Instance()->GetServiceList())
        m_menu->AddCustomLayer(std::make_unique<Facade>(service.pokerServiceType, service.layerType), service.layerType);
}

// The connection

void LobbyStageBase::OnConnected() {
    WriteInfo("LobbyStageBase::OnConnected");
    m_isConnected = true;
    ConfigReader::Instance()->EndMaintenance();
    NewsController::Instance()->CheckData();
    SendRequestDepositRelativeStats();
    RequestWhitelistData();
}

void LobbyStageBase::OnConnectFailed(bool& reconnect, std::uint32_t&) {
    if (reconnect) return WriteInfo("LobbyStageBase::OnConnectFailed...Reconnect！！！");
    if (HasEnded()) return;
    WriteInfo("LobbyStageBase::OnConnectFailed");
    End(MultiLanguage::SystemInfoString("STRING_USER_CONNECT_FAILED_DEFAULT"));
}

void LobbyStageBase::OnAccessDenied() {
    if (HasEnded()) return;
    const Pv2::AccessDenyReason reason = User().GetAccessDenyReason();
    WriteInfo("LobbyStageBase::OnAccessDenied...(%d)！！！", static_cast<int>(reason));
    End(SystemMessage::GetAccessDenyReason(reason));
}

void LobbyStageBase::OnDisconnected() {
    if (HasEnded()) return;
    LoadingView::Instance()->ResetLayerType();
    const Pv2::UserDisconnectReason reason = User().GetDisconnectReason();
    WriteInfo("LobbyStageBase::Disconnected : %d", static_cast<int>(reason));
    if (static_cast<int>(reason) != kOwnWish) return End(SystemMessage::GetDisconnectReason(reason));
    if (m_menu) m_menu->LaunchApp();
    End({});
}

void LobbyStageBase::End(std::string message) {
    m_message = std::move(message);
    MsgBoxMgr::GetInstance()->OnSetLock(false);  // a page may have locked message boxes, but the player must see `m_message`
    m_state = LobbyState::Ended;
}

void LobbyStageBase::OnLeaveGame() {
    WriteInfo("OnLeaveGame logout");
    UserPreferences::Instance()->showAccountAndPassword = true;
    FacebookCross::Instance()->FacebookLogout();
    if (ConfigCross::IsMahjongProduct()) Yahoo::Instance()->Logout();
    const auto& client = User().GetUserClient();
    if (client->IsConnected())
        client->Disconnect();
    else if (client->IsDisconnected())
        ChangeGameAppStage(STAGE_LOGIN);
}

// Answers of the platform

void LobbyStageBase::SendRequestDepositRelativeStats() { User().GetUserClient()->QueryDepositRelativeStats(ConfigCross::MJ_GAME_NAME); }

void LobbyStageBase::RequestWhitelistData() {
    User().QueryDepositValue();
    User().QueryLoginCount();
    m_isLoginCountReceived = m_isDepositValueReceived = false;
    m_whitelistLimit.Start(kLongestWaitForWhitelist);
}

bool LobbyStageBase::IsWhitelistDataReady() {
    if (GetAppState().previousStage != STAGE_LOGIN || !UserPreferences::Instance()->FindIsBoolEnabled("IsOpenWhitelisting")) return true;
    if (m_whitelistLimit.IsOver()) {
        if (!m_isLoginCountReceived) OnReceiveLoginCount(kAboveAnyLimit);
        if (!m_isDepositValueReceived) OnReceiveDepositValue(kAboveAnyLimit);
    }
    return m_isLoginCountReceived && m_isDepositValueReceived;
}

void LobbyStageBase::OnReceiveLoginCount(std::uint32_t count) {
    WriteInfo("LobbyStageBase_OnReceiveLoginCount: %d", count);
    m_isLoginCountReceived = true;
    Whitelisting::SetLoginCount(static_cast<std::int32_t>(count));
}

void LobbyStageBase::OnReceiveDepositValue(std::uint32_t value) {
    WriteInfo("LobbyStageBase_OnReceiveDepositValue: %d", value);
    m_isDepositValueReceived = true;
    Whitelisting::SetDepositValue(static_cast<std::int32_t>(value));
}

void LobbyStageBase::ParseEvent(const GameEvent& event) {
    if (event.code == kQueryComment) OnQueryCommentApp();
    if (event.code == kPurchase) OnPurchaseEvent();
    if (event.code == kMoreGameHidden) OnMoreGameHideEvent();
}

void LobbyStageBase::OnPurchaseEvent() {
    ChangeGameAppStage(STAGE_STORE);
    PlayClick();
}

// Joining

void LobbyStageBase::OnAutoThemeClick() {
    if (m_state != LobbyState::Ready) return WriteInfo("Not got theme list yet!: now state : %d", m_state);
    WriteInfo("LobbyStageBase::OnAutoThemeClick");
    ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    const BasicThemeData theme = catalogue.GetAutoThemeData();
    const std::vector<BasicThemeData> others = catalogue.GetOptionalThemeData();
    const bool exists = theme.themeInfo.gameServerType != 0, isFull = theme.LacksOnlyASeat(User().GetMoney());

    if (!(exists && (theme.isEnable || isFull)) && !others.empty()) return OfferRecharge(others);
    if (!exists) return ReplaceBox(MultiLanguage::SystemInfoString("STRING_USER_JOIN_GAME_THEME_NOT_ACTIVE"));
    // The number of players may be outdated, so the server decides whether the room is really full.
    if (isFull) ReplaceBox(MultiLanguage::SystemInfoString("STRING_USER_JOIN_GAME_THEME_IS_FULL"));
    RequestJoin(theme);
    PlayButtonSound();
}

void LobbyStageBase::OnOptionalCellClick(engine::Node* cell) {
    const auto* holder = dynamic_cast<const ThemeHolder*>(cell);
    if (m_state != LobbyState::Ready || !holder) return;
    WriteInfo("LobbyStageBase::OnOptionalCellClick");
    if (ThemeInfoManager::Instance()->GetOptionalThemeData().empty()) return;
    PlayButtonSound();
    GoogleAnalyticsCross::Instance()->SendEvent("Lobby", "Click", "Theme_OptionPlay", 0);
    RequestJoin(holder->getThemeData());
}

void LobbyStageBase::OnContestThemePlayClick(engine::Node* cell) {
    const auto* holder = dynamic_cast<const ThemeHolder*>(cell);
    if (!holder) return;
    GoogleAnalyticsCross::Instance()->SendEvent("Lobby", "Click", "Theme_ContestPlay", 0);
    const BasicThemeData room = holder->getThemeData();
    RoomContests::IsRunning(room.themeInfo.themeName) ? RequestJoin(room) : TellPlayer("這場競賽已經結束。");
}

void LobbyStageBase::OnEnterParty() {
    if (m_state.Latest() != LobbyState::Ready) return;
    m_state = LobbyState::Joining;
    ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    catalogue.SetGameId(Pv2::PlatformGame::BigTwo);
    User().Join(GameClient::BigTwo, catalogue.GetAutoThemeData().themeInfo.themeName, {1, 3, 0});
}

void LobbyStageBase::OnJoined(GameClientId gameClientId) { WriteInfo("LobbyStage::OnJoined gameClientId: %d ", gameClientId); }

void LobbyStageBase::OnJoinFailed(GameClientId gameClientId) {
    if (HasEnded() || !m_menu) return;
    m_state = LobbyState::Ready;
    if (gameClientId == GameClient::Mahjong) return;  // mahjong's own pages tell the player why
    ReplaceBox(SystemMessage::GetJoinResult(User().GetJoinResult(gameClientId)), {m_menu.Get(), &CommonStageMenuV2::OnJointFailed});
    LoadingView::Instance()->UnLoading();
}

void LobbyStageBase::OnLeft(GameClientId gameClientId) {
    if (const Pv2::LeaveGameReason reason = User().GetLeaveReason(gameClientId); reason != Pv2::LeaveGameReason{}) {
        LoadingView::Instance()->UnLoading();
        const engine::Slot onOk{this, [this, gameClientId](engine::Object* sender) {
                                    // If the player has joined another game since, `OnLeft` would close that game's page.
                                    const bool hasNoOther = User().m_joinedGameClientId == gameClientId;
                                    if (m_menu && hasNoOther) m_menu->OnLeft(sender);
                                }};
        TellNews(SystemMessage::GetLeaveReason(reason), onOk);
    }
    if (gameClientId == GameClient::BigTwo) LeaveParty();
}

/// Lets the player join other rooms again. This doesn't wait until the platform confirms that they have left.
void LobbyStageBase::LeaveParty() {
    const LobbyState state = m_state.Latest();  // the platform may remove the player before `StageProcess` has noticed the join
    if (state == LobbyState::Joining || state == LobbyState::Joined) m_state = LobbyState::Ready;
}

void LobbyStageBase::RunBgWave(engine::Node& node, engine::Vec2 position, const std::string& picture, float seconds) {
    for (const float widthsToTheLeft : {0.f, 1.f}) {
        engine::Sprite* wave = engine::Sprite::Create(picture);
        const engine::Vec2 width{wave->ContentSize().width, 0};
        const engine::Vec2 start = position - width * widthsToTheLeft;
        wave->SetAnchor(ui::kLeftBottom);
        wave->SetPosition(start);
        wave->RunAction(engine::Forever(engine::Sequence({engine::MoveTo(seconds, start + width), engine::Place(start)})));
        node.AddChild(wave);
    }
}

}
