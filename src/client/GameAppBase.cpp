/*
 * Does the application's work that is common to all stages: sound, the network check, the finance
 * and inventory clients, and passing notifications on to the current stage. The game loop in
 * `GameApp` calls `GameBaseLoop`, and afterwards hands a waiting notification to `NetProcess`.
 * Much of the work is deferred: one method sets a flag or a time in a member, and a later pass
 * acts on it and resets it. The finance and inventory clients live from one connection to its end,
 * and the amounts they report wait until the player is in the lobby or the store.
 */
#include "client/GameAppBase.h"

#include "app/AppHooks.h"
#include "app/SoundController.h"
#include "app/device/AppCross.h"
#include "app/gateway/EventManager.h"
#include "app/gateway/GameStage.h"
#include "app/gateway/LoginCode.h"
#include "app/gateway/NetNotify.h"
#include "app/gateway/UserApplication.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserPreferences.h"
#include "app/social/AppsEventCross.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "app/text/MultiLanguage.h"
#include "core/text/Format.h"
#include "core/time/TickClock.h"
#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "engine/script/ScriptEngine.h"
#include "engine/system/Audio.h"
#include "engine/system/FrameMeter.h"
#include "engine/system/NoticeBox.h"
#include "engine/system/Sheet.h"
#include "lobby/CommonLobby.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/notices/ActivityMessage.h"
#include "lobby/pages/WebPage.h"
#include "models/items/InventoryClient.h"
#include "models/items/ItemClients.h"
#include "script/LuaConnecter.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace PvMobile {
namespace {

constexpr std::uint32_t kAutoGetFlag = 10;
constexpr std::uint64_t kSoundRestoreDelay = 1000;

/// Handles the back key. The engine reports it as Escape, so that a keyboard can be used, too.
void TakeEscapeForBack(const Velkor::Alive& app) {
    constexpr int kAfterTheScene = 1;
    engine::KeyListener* const keys = engine::KeyListener::Create();
    keys->released = {app, [](int code) {
                          // The first of these that returns true ends the handling, so one key
                          // press closes a notice box or a sheet, or goes to the app, but doesn't
                          // do two of these.
                          if (code != engine::Key::Escape || engine::NoticeBox::Close() || engine::Sheet::PressClose()) return;
                          AppCross::Instance()->ClickBackBtn();
                      }};
    engine::Input::Add(keys, kAfterTheScene);
}

}

// The finance client has this object as its callback target, so it must be stopped before the
// object is gone.
GameAppBase::~GameAppBase() { DestroyFinanceClient(); }

// Returns null if there is no stage, and also if the current one isn't a `GameStage`. Test the
// result before use.
GameStage* GameAppBase::Stage() const { return dynamic_cast<GameStage*>(m_stage.Get()); }

void GameAppBase::InitBaseSetting() {
    // Set the key and the mark before the first script file is executed below.
    engine::ScriptEngine::SetDecryption(SORVANTA_SCRIPT_KEY, SORVANTA_SCRIPT_MARK);
    LuaConnecter::GetInstance()->ExecuteLuaFile(LUA_DEFINE_PATH);
    TakeEscapeForBack(m_alive);
}

// Only requests the stage. The switch happens when `GameApp::StageCreateLoop` finds that
// `m_nextStageId` differs from `m_stageId`, so a second request before that replaces the first.
void GameAppBase::ChangeStage(GAME_STAGE id) {
    if (m_stageId != STAGE_NONE) {
        LoadingView::Instance()->UnLoading();
        LoadingView::Instance()->Loading();
    }
    WebPage::Close();
    m_nextStageId = id;
}

void GameAppBase::GameBaseLoop(float) {
    EventProcess();
    if (Velkor::TickClock::Now() >= m_soundRestoreTime) RestoreSound();
    SoundController::Instance()->SoundControlerProcess();
    CommonLobby::Instance()->Process();
    MsgBoxMgr::GetInstance()->Process();
    FinanceProcess();
    NetworkLoop();
}

// Takes at most one event. It is taken before the stage is looked up, so a back key that comes
// while there is no stage is dropped.
void GameAppBase::EventProcess() {
    GameEvent event;
    if (!EventManager::Instance()->GetEvent(event)) return;
    if (GameStage* stage = Stage(); stage && event.code == GameEvent::kBackKey) stage->KeyBackClicked();
}

void GameAppBase::OnAppStatusChanged(APP_STATUS status) {
    if (status == APP_ENTER_FOREGROUND) {
        // Sound returns after a delay, in the first pass whose time has reached this value: at
        // 5000, that is 6000 or later. If the app goes to the background before then, `kNever`
        // replaces the time and the sound stays off.
        m_soundRestoreTime = Velkor::TickClock::Now() + kSoundRestoreDelay;
    } else {
        GoogleAnalyticsCross::Instance()->SendEvent("EnterBackGround", "Android", Translate(m_stageId), 0);
        SoundController* sounds = SoundController::Instance();
        sounds->SetSoundONOFF(false);
        engine::Audio::PauseAllEffects();
        // Set the flag but don't clear it here. If the app goes to the background again before the
        // sound is restored, the music is already paused, and a plain assignment could forget that
        // it has to resume.
        if (sounds->IsBackGroundMusicPlaying()) m_musicPaused = true;
        if (m_musicPaused) sounds->PauseBackGroundMusic();
        m_soundRestoreTime = kNever;
    }
    if (GameStage* stage = Stage()) stage->OnAppStatusChanged(status);
}

void GameAppBase::RestoreSound() {
    // Reset the time first, so that the next pass doesn't restore the sound again.
    m_soundRestoreTime = kNever;
    SoundController* sounds = SoundController::Instance();
    // Read the player's settings instead of just switching on, so that sound they have turned off
    // stays off.
    sounds->SetSoundONOFF(UserPreferences::Instance()->IsSoundOn());
    sounds->SetBackGroundMusicONOFF(UserPreferences::Instance()->IsMusicOn());
    sounds->ResumeAllSound();
    if (std::exchange(m_musicPaused, false)) sounds->ResumeBackGroundMusic();
}

void GameAppBase::GetGameConfig() {
    // The order of the tests matters: without a network the flag isn't touched, so the request can
    // still be made later. Once it is set, further calls return here, which lets `NetworkLoop`
    // call this in each pass.
    if (!GetAppState().hasNetwork || std::exchange(m_configRequested, true)) return;
    ConfigReader::Instance()->RequestConfigResource(CONFIG_URL, CONFIG_TAG_GAME_CONFIG);
}

void GameAppBase::NetworkLoop() {
    if (GetAppState().hasNetwork) return GetGameConfig();
    // The flag is set only at the login stage. Being offline at another stage thus doesn't use up
    // the one message.
    if (m_stageId != STAGE_LOGIN || std::exchange(m_noNetworkBoxShown, true)) return;
    LoadingView::Instance()->UnLoading();
    if (GameStage* stage = Stage()) stage->SetKeyBoardIsShow(false);
    TellPlayer(MultiLanguage::SystemInfoString("STRING_NO_NETWORK"), {m_alive, [this] { OnNetworkNoAvailable(); }});
}

void GameAppBase::OnNetworkNoAvailable() {
    MsgBoxMgr::GetInstance()->CloseTopBox();
    // The stage may have changed while the box was open, so the keyboard returns only if the login
    // stage is still there.
    if (GameStage* stage = Stage(); stage && m_stageId == STAGE_LOGIN) stage->SetKeyBoardIsShow(true);
}

// The caller holds a strong reference to the stage, so it outlives this call even if a handler
// lets go of the current stage.
void GameAppBase::NetProcess(const NetNotify& notification, StageBase& stage) {
    const GameClientId id = notification.gameClientId;
    UserApplication& user = *UserApplication::sharedUserApplication();
    UserPreferences& preferences = *UserPreferences::Instance();
    CrossGame& games = *CrossGame::Instance();
    switch (notification.type) {
        case NET_NOTIFY_CONNECTED:
            engine::FrameMeter::Mark("connected");
            // Clear the messages of another player. After a lost connection, keep those that the same player hasn't read. Don't do this
            // later: it would also drop the messages about prizes that the new finance client soon reports.
            if (const auto id = user.GetAccountId(); std::exchange(m_noticesOf, id) != id) ActivityMessage::Instance()->ClearMessage();
            // Create the clients before the stage learns of the connection, so that its handler
            // can already use them.
            CreateFinanceClient();
            games.Initailize();
            return stage.OnConnected();
        case NET_NOTIFY_CONNECT_FAILED: {
            bool reconnect = false;
            std::uint32_t delay = 0;
            return stage.OnConnectFailed(reconnect, delay);
        }
        case NET_NOTIFY_ACCESS_DENIED:
            return stage.OnAccessDenied();
        case NET_NOTIFY_DISCONNECTED:
            // Forgetting the account makes the next connection clear the messages, even if the
            // same player signs in again. After any other reason the account is remembered.
            if (user.GetDisconnectReason() == Pv2::UserDisconnectReason::ClosedByApplication) m_noticesOf = 0;  // the player has signed out
            // The stage is told first, while the finance and inventory clients still exist.
            stage.OnDisconnected();
            return DestroyFinanceClient();
        case NET_NOTIFY_FOUND_THEMES:
            // The cast checks that the object fits its type code. One that doesn't is ignored,
            // here and in the other cases with a cast.
            if (const auto* found = dynamic_cast<const NetOnFoundThemeNotify*>(&notification))
                games.OnFoundThemes(found->name, found->themes);
            return;
        case NET_NOTIFY_CAREER_STATS:
            if (const auto* reply = dynamic_cast<const NetOnReplyCareerStatsNotify*>(&notification)) games.OnReplyCareerStats(reply->stats);
            return;
        case NET_NOTIFY_LC_ENCODE: {
            Pv2::LcEncodeResult code;
            user.GetLcEncodeResult(code);
            // A code for another kind of game isn't passed on as an answer, but the stage is told
            // in either case.
            if (code.kind == ConfigCross::GAME_KIND) LoginCode::Answer(code.text);
            return stage.OnReplyLcEncode();
        }
        case NET_NOTIFY_SERVICE_EVENT:
            return stage.OnServiceEvent();
        case NET_NOTIFY_JOINED:
            if (!user.IsJoined(id)) return;  // the player is leaving or has left: wait for a later notification
            preferences.ResetMultipleRankingModel(id, user.GetUserClient().get(), user.GetGameClient(id).get());
            stage.OnJoined(id);
            return games.OnJoined(id);
        case NET_NOTIFY_JOIN_FAILED:
            stage.OnJoinFailed(id);
            if (const auto* failed = dynamic_cast<const NetOnJoinFailedNotify*>(&notification)) games.OnJoinFailed(id, failed->result);
            return;
        case NET_NOTIFY_LEFT:
            // Without a game client for this id there is nothing to join again, so the leave is
            // handled as usual.
            if (user.GetGameClient(id) && !user.IsLeft(id)) return;  // the player has begun to join again
            stage.OnLeft(id);
            if (const auto* left = dynamic_cast<const NetOnLeftNotify*>(&notification)) games.OnLeft(id, left->reason);
            return preferences.ResetMultipleRankingModel(id);
        case NET_NOTIFY_MONEY_CHANGE:
            return stage.OnMoneyChange();
        case NET_NOTIFY_LOGIN_COUNT:
            if (const auto* count = dynamic_cast<const NetUintValueNotify*>(&notification)) stage.OnReceiveLoginCount(count->value);
            return;
        case NET_NOTIFY_DEPOSIT_VALUE:
            if (const auto* deposit = dynamic_cast<const NetUintValueNotify*>(&notification)) stage.OnReceiveDepositValue(deposit->value);
            return;
    }
}

void GameAppBase::CreateFinanceClient() {
    // Stop an earlier pair first, so that a new connection doesn't leave the old clients running.
    DestroyFinanceClient();
    ItemClients& clients = GetItemClients();
    const auto& user = UserApplication::sharedUserApplication()->GetUserClient();
    clients.inventory = std::make_shared<InventoryClient>(user);
    clients.inventory->Start();
    // The inventory client has to exist by now, because the finance client is given it.
    clients.finance = std::make_shared<FinanceClient>(user, clients.inventory, kAutoGetFlag);
    clients.finance->Start();
    clients.finance->SetCallbacks(this);
}

void GameAppBase::DestroyFinanceClient() {
    ItemClients& clients = GetItemClients();
    // The shared pointer is emptied before `Stop` runs, so code called from there finds no client,
    // while the temporary keeps the object alive. A second call finds nothing and does no harm.
    if (clients.inventory) std::exchange(clients.inventory, nullptr)->Stop();
    if (clients.finance) std::exchange(clients.finance, nullptr)->Stop();
}

void GameAppBase::OnAttainTotalIcoin(int amount, const std::string&) { OnAttainTotalMoney(0, amount, AUTO_CLAIM_LABEL); }

// Stores the amount for `FinanceProcess` to show, and reports it to the statistics at once.
// Amounts of one kind aren't added up: 300 and then 500 leaves 500. A kind beyond the array is
// ignored.
void GameAppBase::OnAttainTotalMoney(unsigned kind, int amount, const std::string& text) {
    if (kind >= m_attains.size()) return;
    m_attainPending = true;
    m_attains[kind] = {text, amount};
    kind == 0 ? AppsEventCross::SendPurchaseIcoins(amount, text) : AppsEventCross::SendPurchaseDiamond(amount, text);
}

void GameAppBase::FinanceProcess() {
    GameStage* stage = Stage();
    // At other stages the pending flag stays set, so the amounts are shown once the player reaches
    // the lobby or the store.
    if (!stage || (m_stageId != STAGE_LOBBY && m_stageId != STAGE_STORE)) return;
    const ItemClients& clients = GetItemClients();
    if (clients.finance) clients.finance->Process();
    if (clients.inventory) clients.inventory->Process();
    if (!std::exchange(m_attainPending, false)) return;
    for (unsigned kind = 0; kind < m_attains.size(); ++kind) {
        // Emptying the entry keeps an old amount from being shown again when only the other kind
        // is new. Zero and negative amounts are dropped without a message.
        if (const Attain attain = std::exchange(m_attains[kind], {}); attain.amount > 0) ShowAttain(kind, attain);
    }
    stage->UpdateUserMoney();
}

void GameAppBase::ShowAttain(unsigned kind, const Attain& attain) const {
    const std::string text =
        Velkor::FillText(MultiLanguage::SystemInfoString(kind == 0 ? "STRING_ATTAIN_ICOINS" : "STRING_ATTAIN_DIAMONDS"), attain.amount);
    // An amount without a text of its own is told directly. Otherwise its text becomes the first
    // line of an activity message, with the amount below it.
    if (attain.text.empty()) return TellPlayer(text);
    constexpr float kSeconds = 2;
    ActivityMessage::Instance()->AddMessage(kind == 0 ? MESSAGE_TYPE_ICOIN : MESSAGE_TYPE_DIAMOND, attain.text + "\n" + text, "", "", 0,
                                            kSeconds);
}

}
