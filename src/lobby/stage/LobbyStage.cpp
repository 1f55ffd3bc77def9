/*
 * Runs the lobby as a state machine that `StageProcess` advances. The normal path is Starting,
 * Connecting, Preparing, Ready: leave a game that is still joined, get a connection, wait for
 * data, then build the menu, whose callback `OnMenuShown` sets Ready. Joining waits until
 * `CrossGame` reports a joined game, and Ended takes the connection down before the login stage
 * follows. The states share the user client, the flags of `AppState`, which carry facts from one
 * stage to the next, and `m_reentry`, which takes part in refused connections and new attempts.
 */
#include "lobby/stage/LobbyStage.h"

#include "app/AppHooks.h"
#include "app/device/AppCross.h"
#include "app/device/DeviceCross.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/GuestAccounts.h"
#include "app/settings/UserPreferences.h"
#include "app/text/MultiLanguage.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "lobby/CommonLobby.h"
#include "lobby/avatar/AvatarChangerController.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "lobby/stage/ConnectTip.h"
#include "lobby/stage/NativeGame.h"
#include "models/PokerServiceManager.h"
#include "models/chance/RefillWheelModel.h"
#include "models/items/ItemClients.h"
#include "models/offers/RatingPrizeModel.h"
#include "script/LuaConnecter.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {

using engine::Events;

namespace {

constexpr std::uint32_t kLongestWaitForEquipment = 10000;
constexpr std::uint32_t kConnectRetries = 3, kReconnectDelay = 3000;
constexpr int kWaitJoinZ = 2;

bool ComesFrom(GAME_STAGE stage) { return GetAppState().previousStage == stage; }

void OpenRatingPage() { AppCross::Instance()->QueryCommentApp(ConfigCross::ANDROID_IDENTIFIER); }

}

LobbyStage* LobbyStage::Create() { return engine::Make<LobbyStage>(); }

LobbyStage::LobbyStage() {
    GetAppState().hasPokerPlayerData = false;
    // The limit starts here and not in Preparing, so a slow connection uses up part of it.
    m_equipWaitLimit.Start(kLongestWaitForEquipment);
}

LobbyStage::~LobbyStage() = default;

void LobbyStage::AddLobbyEvent() {
    using namespace LobbyEvent;
    // The layer is created before it is on the stage, so that the events below have a target from
    // the start. The member's strong reference keeps it alive until it has a parent.
    m_waitJoinLayer = WaitJoinLayer::Create();  // `CreateCommonUI` adds it to the stage
    WaitJoinLayer* layer = m_waitJoinLayer;
    const auto onUpdate = [layer](int players) {
        Velkor::Trace::WriteInfo(" OnWaitJoinUpdate : %d ", players);
        layer->UpdatePendingNumber(players);
    };
    const auto onShow = [layer](const std::optional<WaitJoinInfo>& info) {
        if (info) layer->Show(*info);
    };
    m_waitJoinEvents.push_back(Events::Listen(kWaitJoinShow, {layer, onShow}));
    m_waitJoinEvents.push_back(Events::Listen(kWaitJoinHide, {layer, &WaitJoinLayer::Hide}));
    m_waitJoinEvents.push_back(Events::Listen(kWaitJoinUpdate, {layer, onUpdate}));
    m_waitJoinEvents.push_back(Events::Listen(kWaitJoinUpdatePlayerNames, {layer, &WaitJoinLayer::UpdatePlayerNames}));
    m_waitJoinEvents.push_back(Events::Listen(kWaitJoinSet, {layer, &WaitJoinLayer::SetCancelCallback}));
}

// The states

void LobbyStage::StageProcess(float) {
    const LobbyState state = m_state.Tick();
    // Runs before the state's own step, so that the step can use what the commands changed in the
    // same tick.
    if (state >= LobbyState::Preparing) Pv2::PokerServiceManager::Instance()->ProcessCommand();
    switch (state) {
        case LobbyState::Starting:
            StateStarting();
            break;
        case LobbyState::Connecting:
            StateConnecting();
            break;
        case LobbyState::Preparing:
            m_state.IsEntered() ? RequestRefillData() : StatePreparing();
            break;
        case LobbyState::Ready:
            m_state.IsEntered() ? UpdateUserMoney() : StateLobbySuccess();
            break;
        case LobbyState::Joining:
            if (CrossGame::Instance()->IsJoined()) m_state = LobbyState::Joined;
            break;
        case LobbyState::Joined:
            break;
        case LobbyState::Ended:
            StateEnded();
            break;
    }
}

void LobbyStage::StateStarting() {
    const CrossGame& games = *CrossGame::Instance();
    // Later ticks get here only after the call of `Leave` below, because the other paths set
    // Connecting in the first tick. The lobby waits until the game has been left.
    if (!m_state.IsEntered()) {
        if (games.IsLeft()) m_state = LobbyState::Connecting;
        return;
    }
    if (User().GetUserClient()->IsConnected()) {
        if (games.IsJoined()) return User().Leave(games.GetJoinedGameClientId());
    } else if (GetAppState().connectPending) {
        Connect();
        // Tells `StateConnecting` that a disconnected client is no loss from the previous stage,
        // because this stage is still connecting.
        m_awaitsConnection = true;
    }
    m_state = LobbyState::Connecting;
}

void LobbyStage::Connect() {
    const auto type = static_cast<Pv2::UserClientType>(DeviceCross::Instance()->GetUniversalClientType());
    User().Connect(ConfigCross::MJ_GAME_NAME, {ConfigCross::GAME_KIND, type, ConfigCross::GAME_VARIATION}, kConnectRetries,
                   kReconnectDelay);
}

void LobbyStage::OnAccessDenied() {
    // If `m_reentry` takes the refusal, the base class doesn't hear of it, and `GiveUp` is handed
    // over as the way out.
    if (HasEnded() || !m_reentry.TakeRefusal({this, &LobbyStage::GiveUp})) LobbyStageBase::OnAccessDenied();
}

void LobbyStage::GiveUp() {
    User().ResetUserClient();
    End({});
}

void LobbyStage::KeyBackClicked() {
    // The back key abandons a sign-in up to and including Preparing, or a re-entry in any state
    // before the end. Otherwise the base class handles the key.
    const bool isSigningIn = ComesFrom(STAGE_LOGIN) && m_state.Latest() <= LobbyState::Preparing;
    if (HasEnded() || !(isSigningIn || m_reentry.IsUnderWay())) return LobbyStageBase::KeyBackClicked();
    m_reentry.End();
    GiveUp();
}

void LobbyStage::StateConnecting() {
    // A new attempt starts with a reset client. This must come before `client` is fetched below,
    // so that the checks look at the client of the new attempt.
    if (m_reentry.TakeTurn()) {
        User().ResetUserClient();
        Connect();
    }
    const auto& client = User().GetUserClient();
    // If the connection was lost during the previous stage, only that stage was notified.
    if (!m_awaitsConnection && client->IsDisconnected()) return OnDisconnected();
    // If this stage started the connection, a connected client isn't enough: `m_isConnected` must
    // be set too. For a connection from an earlier stage, the client's own state decides.
    if (!client->IsConnected() || (m_awaitsConnection && !m_isConnected)) return;
    Velkor::Trace::WriteInfo("connected");
    m_reentry.End();
    AppState& app = GetAppState();
    app.connectPending = false;
    // The exchange empties the text, so a later lobby doesn't show it again.
    if (!app.transferText.empty()) TellNews(std::exchange(app.transferText, {}));
    m_questionnaire.CheckQuestion(User().GetAccountId());
    m_state = LobbyState::Preparing;
}

void LobbyStage::RequestRefillData() {
    CommonLobby::Instance()->InitPokerService();
    // The model is fetched after the services are set up, and may still be null. After a login the
    // free plate is requested, after any other stage the paid one.
    if (const auto wheel = Pv2::PokerServiceManager::Instance()->GetRefillWheelModel())
        ComesFrom(STAGE_LOGIN) ? wheel->RequestFreePlate() : wheel->RequestPayPlate();
}

void LobbyStage::StatePreparing() {
    // These three conditions have no time limit here: while one is missing, the stage stays in
    // Preparing.
    if (!IsWhitelistDataReady() || !CommonLobby::Instance()->IsPreDownloadComplete() || !AvatarChangerController::Instance()->IsAnswered())
        return;
    // The equipment delays the lobby but can't block it: once the limit has passed, the menu is
    // built without the script's consent.
    if (!LuaConnecter::GetInstance()->TryLuaCall("MallModel", "getWaitReceiveEquip").ToBool() && !m_equipWaitLimit.IsDue()) return;
    m_isLobbyMessageChecked = false;
    CreateCommonUI();
}

void LobbyStage::StateLobbySuccess() { ShowLobbyMessage(); }

void LobbyStage::ShowLobbyMessage() {
    // The first call after a game sets the flag, so later ticks return here. `checksRatingPrize`
    // is then cleared as it is read, which allows one offer at most each time it is set.
    if (!ComesFrom(STAGE_PLAY) || std::exchange(m_isLobbyMessageChecked, true)) return;
    if (!std::exchange(GetAppState().checksRatingPrize, false)) return;
    const auto rating = Pv2::PokerServiceManager::Instance()->GetRatingPrizeModel();
    if (rating && rating->prizeInfo.IsOfferedAtPlayEnd()) rating->ShowRatingPrizeForPlayEnd();
}

void LobbyStage::StateEnded() {
    if (m_state.IsEntered()) {
        // After a connection that was merely lost, the login stage signs in again by itself.
        const bool wasLost = m_message == MultiLanguage::SystemInfoString("STRING_USER_DISCONNECT_DEFAULT");
        UserPreferences::Instance()->showAccountAndPassword = !wasLost;
        if (wasLost || m_message.empty()) return;
        MsgBoxMgr::GetInstance()->CloseTopBox();
        return TellPlayer(m_message, [] { OnClickCheckDisconnect(); }, STAGE_LOGIN);
    }
    // The later ticks take one step at a time: a connected client is told to disconnect, a
    // disconnecting one is left alone, and the stage changes once the client is disconnected or
    // was never connected. The login stage thus doesn't start on top of an old connection.
    const auto& client = User().GetUserClient();
    if (client->IsDisconnected() || client->IsUnconnected())
        ChangeGameAppStage(STAGE_LOGIN);
    else if (!client->IsDisconnecting())
        client->Disconnect();
}

// What the player sees

void LobbyStage::CreateCommonUI() {
    m_rootLayer->AddChild(m_waitJoinLayer, kWaitJoinZ);
    CreateCommonStageMenu(MakeEntry(), {this, &LobbyStage::OnMenuShown});
}

void LobbyStage::OnMenuShown() {
    // Store the guest account's nickname: at a later sign-in the player may have to choose between several guest accounts.
    if (const UserPreferences& preferences = *UserPreferences::Instance();
        ComesFrom(STAGE_LOGIN) && preferences.GetKeyAndValue("LoginMode") == "AP")
        SaveGuestAccountData(preferences.GetKeyAndValue("GuestAccount"), Velkor::NarrowString(User().GetNickname()));
    m_telecomMember.Check(User().GetUserName());
    // Ready comes after the menu is shown, because its first tick sends the money event to
    // whatever listens by then.
    m_state = LobbyState::Ready;
}

// Reads the values once, for the creation of the menu, which keeps its entry as a constant: a
// nickname that changes later doesn't reach `userName`. The id and the nickname need a connected
// user, which Connecting has ensured.
CommonStageMenuEntryV2 LobbyStage::MakeEntry() {
    const AppState& app = GetAppState();
    const auto type = static_cast<Pv2::UserClientType>(DeviceCross::Instance()->GetUniversalClientType());
    return {
        .accountId = static_cast<std::int32_t>(User().GetAccountId()),
        .userClient = User().GetUserClient(),
        .financeClient = GetItemClients().finance,
        .inventoryClient = GetItemClients().inventory,
        .clientKey = {ConfigCross::GAME_KIND, type, ConfigCross::GAME_VARIATION},
        .userName = Velkor::NarrowString(User().GetNickname()),
        .transCheckKey = UserPreferences::Instance()->GetTransCheckKey(),
        .accountName = UserPreferences::StoredAccountName(),
        .fromStage = app.previousStage,
        .depositFavorPic = {"CommonResource/DepositFavor/DepositFavor_Beauty.png", {-0.08f, -0.33f}, 1},
        .onLeave = {this, [this] { OnLeaveGame(); }},

        .entryFlag = 1,
        .gameId = ConfigCross::GAME_ID,
        .profile = User().GetUserProfile(),
        .urlScheme = URL_SCHEME,
        .buttonSound = SoundFile("CommonResource/Sound/System/SoundButton.mp3"),
        .gameName = ConfigCross::GAME_NAME,
        .newsUrl = Velkor::FillText(ConfigReader::Instance()->GetConfigData("News"), ConfigCross::NEWS_FILE_NAME),
        .productId = IsReleased() ? SORVANTA_DIAMOND_PRODUCT : "android.test.purchased",
        .background = {"CommonResource/Lobby/LobbyBg.png",
                       {{{"CommonResource/Login/Logo.png", {0.65f, 0.6f}, 1.8f},
                         {"CommonResource/Login/Beauty.png", {0.3f, 0.4f}, 0.8f},
                         {"CommonResource/CommonUI/LobbyGame/CommonUI_LobbyGame_EnterGame.png", {0.65f, 0.38f}, 0.8f}}}},
    };
}

void LobbyStage::AddCustomLayer(CommonStageMenuEntryV2& entry) {
    CrossGame& games = *CrossGame::Instance();
    for (const NativeGame& game : NativeGames()) {
        if (!games.Contains(game.gameClientId)) continue;
        // The command manager exists already if the player comes back from this game.
        engine::Strong<ICommandMgr> manager = games.GetCommandMgr(game.gameClientId);
        // The assignment inside the call registers the new manager and also keeps it in `manager`,
        // so the next line works with the registered object in both cases.
        if (!manager) games.AddCommandMgr(game.gameClientId, manager = game.makeCommandMgr());
        // The lambda has a strong reference of its own, so the manager lives as long as the menu
        // can ask whether the page is ready.
        m_menu->AddCustomLayer(game.makeLayer(entry.userClient, manager), [manager] { return manager->CheckThemeInfo(); }, game.layerType);
    }
    AddCrossGameLayer(entry);
    AddServiceLayer();
}

void LobbyStage::UpdateUserMoney() {
    ThemeInfoManager::Instance()->Update();
    Events::Send(LobbyEvent::kUpdateMoney);
}

void LobbyStage::ShowConnectTip() {
    ConnectTip* tip = ConnectTip::Create();
    m_rootLayer->AddChild(tip);
    tip->Show();
}

void LobbyStage::OnMoreGameHideEvent() {
    if (ComesFrom(STAGE_LOGIN)) ShowConnectTip();
}

void LobbyStage::OnQueryCommentApp() {
    if (!UserPreferences::Instance()->HasCommentedApp()) OpenRatingPage();
}

void LobbyStage::OnComment() {
    // Stored first, so that `OnQueryCommentApp` doesn't open the rating page again.
    UserPreferences::Instance()->SetHasCommentedApp(true);
    OpenRatingPage();
}

void LobbyStage::OpenDeposit() {
    // Without a menu, the request is dropped and not kept for later.
    if (m_menu) m_menu->ChangeLayer(this, LOBBY_LAYER_DEPOSIT, CommonStageMenuV2::UI_PAGE);
}

}
