#include "client/GameApp.h"

#include "app/AppHooks.h"
#include "app/SoundController.h"
#include "app/gateway/GameStage.h"
#include "app/gateway/NetNotify.h"
#include "app/gateway/StageSteps.h"
#include "app/gateway/UserApplication.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "client/Application.h"
#include "client/Stages.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/scenes/SceneFile.h"
#include "lobby/hosted/CrossGame.h"
#include "login/LoginStage.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

namespace PvMobile {

GameApp::~GameApp() {
    AppHooks& hooks = GetAppHooks();
    hooks.changeStage = nullptr;
    hooks.isCurrentStage = nullptr;
    hooks.requestConfig = nullptr;
    hooks.checkAutoLogin = nullptr;
}

void GameApp::FillHooks() {
    AppHooks& hooks = GetAppHooks();
    hooks.changeStage = [this](GAME_STAGE id) { ChangeStage(id); };
    hooks.isCurrentStage = [this](GAME_STAGE id) { return m_stageId == id; };
    hooks.requestConfig = [this] { GetGameConfig(); };
    hooks.checkAutoLogin = [this](const std::string& mode) { CheckAutoLogin(mode); };
}

void GameApp::Initialize() {
    FillHooks();
    InitBaseSetting();
    m_nextStageId = STAGE_LOADING;
    BeginStage(STAGE_LOADING, FindStage(STAGE_LOADING)());
    constexpr float kInterval = 1.0f / 30;
    m_timers.Every("GameApp::GameLoop", kInterval, {m_alive, [this](float dt) { GameLoop(dt); }});
    SoundController::Instance()->SetBackGroundMusicONOFF(UserPreferences::Instance()->IsMusicOn());
    SoundController::Instance()->SetSoundONOFF(UserPreferences::Instance()->IsSoundOn());
}

void GameApp::CheckAutoLogin(const std::string& mode) const {
    if (!GetAppIsHaveNetWork() || m_stageId != STAGE_LOGIN) return;
    UserPreferences::Instance()->autoLoginMode = mode;
    if (auto* login = dynamic_cast<LoginStage*>(m_stage.Get())) login->CheckAutoLogin(mode);
}

std::string GameApp::GetCommentURL() const { return ConfigCross::ANDROID_IDENTIFIER; }

void GameApp::GameLoop(float dt) {
    if (StageSteps::AreUnderWay()) return;
    GameBaseLoop(dt);
    StageCreateLoop();
    const engine::Strong<StageBase> stage = m_stage.Get();
    if (!stage || StageSteps::AreUnderWay()) return;
    MsgBoxMgr::GetInstance()->Process();
    CrossGame::Instance()->CommandProcess(stage);
    if (std::shared_ptr<NetNotify> notification; TakeNotification(notification)) NetProcess(*notification, *stage);
    Stage()->StageProcess(dt);
    if (!StageSteps::AreUnderWay()) EventProcess();
}

GAME_STAGE GameApp::NextStage() const {
    // After the connection has ended, only the login stage is of use.
    return UserApplication::sharedUserApplication()->GetUserClient()->IsDisconnected() ? STAGE_LOGIN : m_nextStageId;
}

void GameApp::StageCreateLoop() {
    if (m_nextStageId == m_stageId) return;
    LoadingView::Instance()->Loading();
    if (!FindStage(NextStage())) {
        Velkor::Trace::WriteWarning("GameApp::StageCreateLoop: there is no %s", Translate(m_nextStageId));
        m_nextStageId = m_stageId;
        return LoadingView::Instance()->UnLoading();
    }
    GetAppState().previousStage = m_stageId;
    GetAppState().nextStage = NextStage();
    DropNotifications();
    if (m_stage) EndStage();
    if (m_stageId == STAGE_LOADING) return BeginNextStage();
    // Create the next stage in the next frame, because ending the old one has already made this frame longer.
    StageSteps::Run({{m_alive, [this] { BeginNextStage(); }}});
}

// Notifications that are still queued were meant for the stage that is ending, so drop them, with two exceptions. Career statistics are
// passed on: the mahjong table requests them when the player leaves it. And if the platform has removed the player from the room, they must
// learn it: a table that is about to begin gets the notification, otherwise the lobby shows a message.
void GameApp::DropNotifications() {
    m_keptNotifications.clear();
    for (std::shared_ptr<NetNotify> notification; UserApplication::sharedUserApplication()->NetNotifyProcess(notification);) {
        if (const auto* reply = dynamic_cast<const NetOnReplyCareerStatsNotify*>(notification.get()))
            CrossGame::Instance()->OnReplyCareerStats(reply->stats);
        const auto* left = dynamic_cast<const NetOnLeftNotify*>(notification.get());
        if (left && NextStage() == STAGE_PLAY)
            m_keptNotifications.push_back(notification);
        else if (left && left->reason != Pv2::LeaveGameReason::UserRequest)
            TellNews(SystemMessage::GetLeaveReason(left->reason));
    }
}

bool GameApp::TakeNotification(std::shared_ptr<NetNotify>& out) {
    if (m_keptNotifications.empty()) return UserApplication::sharedUserApplication()->NetNotifyProcess(out);
    out = m_keptNotifications.front();
    m_keptNotifications.pop_front();
    return true;
}

void GameApp::BeginNextStage() {
    const GAME_STAGE id = NextStage();
    if (id == STAGE_LOGIN && GetAppState().nextStage != id) KeepUnreadNews();  // the connection was lost after the last stage ended
    if (TryStage(id)) return;
    if (id != STAGE_LOGIN && TryStage(STAGE_LOGIN)) return TellPlayer("發生錯誤，請重新登入。");
    m_stageId = m_nextStageId = STAGE_LOGIN;  // nothing is left to try
    LoadingView::Instance()->UnLoading();
    engine::Screen::MessageBox("發生錯誤，請重新啟動遊戲。", kAppTitle);
}

bool GameApp::TryStage(GAME_STAGE id) {
    m_nextStageId = id;
    const Velkor::ExceptionCatcher<void> begin([&] {
        if (StageBase* stage = FindStage(id)()) BeginStage(id, stage);
    });
    if (m_stage && !begin.IsCaught()) return true;
    Velkor::Trace::WriteError("GameApp::StageCreateLoop: %s can't be made", Translate(id));
    if (m_stage) Velkor::ExceptionCatcher<void>([this] { EndStage(); });
    m_stage = nullptr;
    return false;
}

void GameApp::EndStage() {
    if (GetAppState().nextStage == STAGE_LOGIN) KeepUnreadNews();
    MsgBoxMgr::GetInstance()->CloseTopBox();
    MsgBoxMgr::GetInstance()->setDelayShow(false);
    Stage()->StageEnd();
    m_stage = nullptr;
    engine::SpriteFrames::RemoveUnused();
    engine::Textures::RemoveAll();
    engine::SceneFile::ForgetAll();
    engine::SpriteFrames::AddSheet("CommonResource/MSG_BOX.plist");
    engine::SpriteFrames::AddSheet("CommonResource/Loading/LoadingV2.plist");
}

/// Keeps the messages that the player hasn't read yet, unless they have signed out. The lobby shows them when the same player has
/// signed in again.
void GameApp::KeepUnreadNews() {
    const std::string news = MsgBoxMgr::GetInstance()->UnreadNews();
    const auto why = UserApplication::sharedUserApplication()->GetDisconnectReason();
    if (!news.empty() && why != Pv2::UserDisconnectReason::ClosedByApplication) SetAppTransferText(news);
}

void GameApp::BeginStage(GAME_STAGE id, StageBase* stage) {
    m_stage = stage;
    MsgBoxMgr::GetInstance()->SetNowGameStage(Stage(), id);
    Stage()->StageBegin();
    engine::Loop::RunScene(stage);
    m_stageId = id;
}

}
