/*
 * Runs the page of a script-drawn game from download to departure. `Create` opens the script host,
 * registers the buttons and starts the download; `RegisterAndExecuteLua` then runs the script, and
 * `LayerProcess` feeds it commands from the shared manager. Closing the page, signing out and
 * destruction all leave the game through the application.
 */
#include "lobby/hosted/ScriptGameLayer.h"

#include "app/SoundController.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "core/text/Format.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/pictures/Texture.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/ranking/GameRanking.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace PvMobile {

using engine::Events;

// `commandMgr` must not be null: the base class is built first and reads its names through the
// parameter, before `m_commandMgr` holds it.
ScriptGameLayer::ScriptGameLayer(std::shared_ptr<Pv2::IUserClient> userClient, LuaCommandMgr* commandMgr, LOBBY_LAYER_TYPE type)
    : SwitchLayerLua(commandMgr->GetLayerName(), type, "Lua/", commandMgr->GetFileName()),
      m_commandMgr(commandMgr),
      m_userClient(std::move(userClient)) {
    User().m_gameId = CrossGame::Instance()->GetGameId(Id());
    m_commandMgr->SetRecvThemeInfo(false);  // wait for a fresh list of rooms
}

ScriptGameLayer::~ScriptGameLayer() {
    // Leaves the game only if the application still exists and still uses the client this page was
    // opened with. After a change of client, the page must not act on the new one.
    if (const auto* app = UserApplication::sharedUserApplication(); app && app->GetUserClient() == m_userClient) User().Leave(Id());
    RemoveAllChildren();  // or their pictures would count as used
    engine::SpriteFrames::RemoveUnused();
    engine::Textures::RemoveUnused();
}

void ScriptGameLayer::Create() {
    LoadingView::Instance()->SetLayerType(getSelfLayerType());
    m_script.Open(GetLayerName(), this);
    m_script.Event("OnClickHideLayer", {this, &ScriptGameLayer::OnClickHideLayer});
    m_script.Event("OnClickLeftClick", {this, &ScriptGameLayer::OnClickLeftClick});
    m_script.Event("OnClickRefillCoin", {this, &ScriptGameLayer::OnClickRefillCoin});
    OfferFunctions();
    for (const std::string& file : CrossGame::Instance()->GetFileList(Id())) AddLoadFile(file);
    StartDownload();
}

void ScriptGameLayer::RunHide() {
    // Must be tested before the base class starts the slide. A further call during the slide then
    // finds the page not at rest and doesn't start the music again.
    if (IsAtRest()) {
        SoundController::Instance()->StopBackGroundMusic();
        PlayLobbyMusic();
    }
    SwitchLayerLua::RunHide();
}

void ScriptGameLayer::RegisterAndExecuteLua(const std::string& scriptPath, const std::string&) {
    if (!ScriptHost::Run(scriptPath)) TellOfFailure();
}

void ScriptGameLayer::TellOfFailure() {
    m_hasScriptFailed = true;
    TellPlayer(Velkor::Sprintf("%s 啟動失敗，請靜候片刻，感謝您的耐心等候。", m_commandMgr->GetTitle()),
               {this, &ScriptGameLayer::OnClickHideLayer});
    LoadingView::Instance()->UnLoading();  // the loading view would swallow the touches on the message box
}

void ScriptGameLayer::LayerProcess(float) {
    Pv2::Command command;
    // The result and the local copy are dropped, because `LuaCommandMgr::ProcessCommnad` has
    // already passed the command to the script.
    m_commandMgr->ProcessCommnad(command);
    GameRanking::ProcessRankCommand(Id());
}

void ScriptGameLayer::OnClickHideLayer(engine::Object*) {
    User().Leave(Id());
    Events::Send(LobbyEvent::kSwitchLayer, this);
    PlayClick();
}

void ScriptGameLayer::OnClickLeftClick(engine::Object*) {
    PlayClick();
    // The click sounds even if the game isn't joined, but then nothing else happens.
    if (!User().IsJoined(Id())) return;
    LoadingView::Instance()->AlphaLoading();
    User().Leave(Id());
    Events::Send(LobbyEvent::kLogout);
}

void ScriptGameLayer::OnClickRefillCoin(engine::Object*) {
    // The page leaves the game and asks to be switched away before the store is requested. The
    // null sender is fine, as `OnClickHideLayer` doesn't use it.
    OnClickHideLayer(nullptr);
    Events::Send(LobbyEvent::kDeposit);
}

}
