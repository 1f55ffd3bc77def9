/*
 * Hosts the script that draws the lobby and turns its taps into events. `Init` opens the script
 * host and offers the functions before `Create` queues the lobby's files for download, so they
 * exist when the script runs. From then on control passes from the script to `OnCellClick`, and
 * from there to whoever listens for the event sent.
 */
#include "lobby/hosted/LobbyMainLayer.h"

#include "app/names/LobbyEvents.h"
#include "lobby/CommonLobby.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/pages/LayerFacade.h"

namespace PvMobile {

using engine::Events;

LobbyMainLayer* LobbyMainLayer::create() { return MakePage<LobbyMainLayer>(); }

LobbyMainLayer::LobbyMainLayer() : SwitchLayerLua("LobbyMainLayer", LOBBY_LAYER_MAIN, "Lua/", "LobbyMain/LobbyMainLayer.lua") {}

bool LobbyMainLayer::Init() {
    if (!SwitchLayerLua::Init()) return false;
    m_script.Open(GetLayerName(), this);
    m_script.Function("OnCellClick", {this, &LobbyMainLayer::OnCellClick});
    // Tells the script true while the page has entered and is still moving, and false once it
    // rests.
    m_script.Returner("isRunning", {this, [this] { return engine::ScriptValue(!IsAtRest() && IsEntered()); }});
    m_script.Event("OnClickStarAgentOpen", [] { Events::Send(LobbyEvent::kButton, LOBBY_LAYER_STARAGENT, 0); });
    m_onChangeLayer = Events::Listen(LobbyEvent::kChangeLayer, {this, &LobbyMainLayer::OnChangeLayer});
    return true;
}

void LobbyMainLayer::Create() {
    for (const std::string& file : CommonLobby::Instance()->GetLobbyFileList()) AddLoadFile(file);
    StartDownload();
}

void LobbyMainLayer::Destroy() {
    m_script.Close();
    m_onChangeLayer.End();
}

void LobbyMainLayer::RegisterAndExecuteLua(const std::string& scriptPath, const std::string&) {
    ScriptHost::Run(scriptPath, "啟動大廳失敗。");
}

void LobbyMainLayer::OnCellClick(const engine::ScriptValue& layerType) {
    const LOBBY_LAYER_TYPE type{layerType.ToInt()};
    const CommonLobby& lobby = *CommonLobby::Instance();
    const std::string event = lobby.GetEventName(type);
    // The games' catalogue is asked first, so a type known to both catalogues opens as a game. A
    // type known to neither is sent as a plain event under its own name, with this page as the
    // argument.
    if (CrossGame::Instance()->ContainsLayerType(type))
        Events::Send(LobbyEvent::kCreateCrossGame.Named(event), CrossGame::Instance()->GetGameClientId(type));
    else if (lobby.ContainsLayerType(type))
        Events::Send(LobbyEvent::kCreateService, static_cast<int>(lobby.GetPokerServiceType(type)));
    else
        Events::Send(engine::Event<Node*>{event}, this);
}

void LobbyMainLayer::OnChangeLayer(int layerType) {
    setLayerType(LOBBY_LAYER_TYPE{layerType});
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

}
