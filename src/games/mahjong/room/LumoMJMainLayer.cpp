/*
 * Shows the mahjong room list, whose drawing and choices come from a script, and hands the chosen
 * rooms to a `TableWait`. `Create` opens the wait, registers the script's callbacks and starts the
 * download; `RegisterAndExecuteLua` later runs the script. Until that has succeeded,
 * `m_isScriptReady` keeps `LayerProcess` from calling into the script, but the search for rooms
 * and the wait for a table go on in each call. `Destroy` undoes `Create` and gives up a seat that
 * the player is still waiting for.
 */
#include "games/mahjong/room/LumoMJMainLayer.h"

#include "app/SoundController.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/settings/UserPreferences.h"
#include "core/text/Format.h"
#include "games/mahjong/room/Events.h"
#include "games/mahjong/wire/Codes.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "models/PokerServiceManager.h"
#include "models/StarAgent.h"
#include "models/missions/BoxMissionModel.h"
#include "models/missions/PrizeActivityModel.h"
#include "ui/Sounds.h"
#include "ui/layers/LoadingView.h"

namespace LumoMJ {

using namespace PvMobile;
using engine::Events, engine::ScriptValue;

namespace {

// `MoneyChange` has no handler in `TableWait`, so with `dropsMoneyChanges` set these commands are
// taken from the queue and discarded while this page is processed.
constexpr TableWaitRow kWait{"LumoMJMainLayer", "LumoMjMainLayer", RoomEvent::kJoined, RoomEvent::kJoinFailed, /*dropsMoneyChanges*/ true};
// `StarDataAck` starts the timer with this interval, and `LayerProcess` restarts it each time that
// it searches for rooms again.
constexpr std::uint32_t kRefreshInterval = 8000;

}

LumoMJMainLayer* LumoMJMainLayer::create() {
    const auto manager = CommandMgr::Registered();
    return manager ? MakePage<LumoMJMainLayer>(manager) : nullptr;
}

LumoMJMainLayer::LumoMJMainLayer(const engine::Strong<CommandMgr>& manager)
    : SwitchLayerLua("LumoMJMainLayer", LOBBY_LAYER_LUMO_MJ_MAIN), m_manager(manager), m_wait(kWait, manager) {
    UserApplication::sharedUserApplication()->m_gameId = Pv2::PlatformGame::Mahjong;
    // `IsReady` returns this flag, so the page isn't ready until the flag has been set again after
    // this point.
    m_manager->SetRecvThemeInfo(false);
}

// If `Destroy` has run before, this is a second run. It neither stops the voice nor gives up the
// seat twice, since both `m_starVoice` and the wait's busy flag are cleared when they are used.
LumoMJMainLayer::~LumoMJMainLayer() { LumoMJMainLayer::Destroy(); }

void LumoMJMainLayer::Create() {
    LoadingView::Instance()->SetLayerType(getSelfLayerType());
    ThemeInfoManager::Instance()->SetGameId(Pv2::PlatformGame::Mahjong);
    m_isScriptReady = false;
    Events::Send(LobbyEvent::kWaitJoinHide);
    m_wait.Open();

    // The callbacks are registered here, before `RegisterAndExecuteLua` runs the script, so that
    // they exist when the script first needs them.
    m_script.Open(GetLayerName(), this);
    m_script.Event("OnClickHideLayer", {this, &LumoMJMainLayer::OnClickHideLayer});
    m_script.Function("OnClickAutoPlay", {this, &LumoMJMainLayer::OnClickAutoPlay});
    m_script.Function("OnClickButton", {this, &LumoMJMainLayer::OnClickButton});
    m_script.Returner("GetThemeList", [] { return TableWait::GetThemeList(); });

    StarDataAck();
    // All files must be in the list before `StartDownload` is called.
    for (const std::string& file : CrossGame::Instance()->GetFileList(GameClient::Mahjong)) AddLoadFile(file);
    StartDownload();
}

void LumoMJMainLayer::Destroy() {
    m_wait.Close();
    m_isScriptReady = false;
    m_script.Close();
    if (m_starVoice != 0) SoundController::Instance()->StopSound(std::exchange(m_starVoice, 0));
}

void LumoMJMainLayer::StarDataAck() {
    CrossGame::Instance()->FindThemes(GameClient::Mahjong);
    m_refresh.Start(kRefreshInterval);
    if (!m_manager->CheckPlayerDetail()) CrossGame::Instance()->QueryCareerStats(GameClient::Mahjong);
}

// The script runs before `loadResult` is examined. If either of them reports a failure, no pass
// request is sent and `m_isScriptReady` stays false, so `LayerProcess` never calls the script's
// `Update`.
void LumoMJMainLayer::RegisterAndExecuteLua(const std::string&, const std::string& loadResult) {
    const bool hasRun = IsAppleTest()
                            ? ScriptHost::Run("LumoMj/LumoMjLayer.lua", "啟動大廳失敗。")
                            : ScriptHost::Run("Lua/LumoMj/LumoMjLayer.lua", "進入Lumora失敗。", {this, &LumoMJMainLayer::OnCloseClick});
    if (!hasRun || HasFailed(loadResult)) return;
    m_manager->SendRequestPassMsg(GameClient::Mahjong);
    m_isScriptReady = true;
}

void LumoMJMainLayer::LayerProcess(float) {
    if (m_isScriptReady) LuaConnecter::GetInstance()->TryLuaCall("LumoMjLayer", "Update");
    if (m_refresh.TakeAndRestart()) CrossGame::Instance()->FindThemes(GameClient::Mahjong);
    m_wait.Process();
}

// --- The page's buttons

void LumoMJMainLayer::OnCloseClick() { Events::Send(LobbyEvent::kSwitchLayer, this); }

void LumoMJMainLayer::OnClickHideLayer() {
    const Pv2::PokerServiceManager& services = *Pv2::PokerServiceManager::Instance();
    // Either model may be null, so each is cleared only if it exists.
    if (const auto activities = services.GetPrizeActivityModel()) activities->Clear();
    if (const auto missions = services.GetBoxMissionModel()) missions->Clear();
    PlayClick();
    OnCloseClick();
}

void LumoMJMainLayer::OnBackGame(engine::Object* sender) {
    // This only withdraws the request for a table. The wait stays busy until the player has left
    // the room or `Destroy` closes it.
    m_wait.CancelSeat();
    SwitchLayerLua::OnBackGame(sender);
}

void LumoMJMainLayer::OnClickButton(const ScriptValue& layerType) {
    // The type is set before the event is sent, because the page itself is all that the event
    // carries.
    setLayerType(LOBBY_LAYER_TYPE{layerType.ToInt()});
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

void LumoMJMainLayer::OnClickAutoPlay(const ScriptValue& choice) {
    // False means that the choice contained no room. `JoinFirstOf` returns before it touches the
    // flag in that case, so the flag has to be opened here, or the list could not take another
    // choice.
    if (!m_wait.Join(choice)) CommandMgr::OpenTouchThemeFlag();
}

void LumoMJMainLayer::playStarSound() {
    const StarAgent& stars = *StarAgent::Instance();
    if (stars.GetAvatarId() == 0) return;
    const int role = stars.getPacketByPacketNo(stars.GetAvatarId()).role;
    // The handle is kept so that `Destroy` can stop the voice if the page closes while it plays; 0
    // means that there is none. For role 3, the file is RoleVoice3.mp3.
    m_starVoice = SoundController::Instance()->PlaySoundWithNormalVolume(
        Velkor::Sprintf("Lua/StarAgentResource/RoleVoice/RoleVoice%d.mp3", role), false);
}

}
