/*
 * Offers the script of a newly listed game the functions by which it finds, joins and leaves rooms
 * by itself. The calls go to `CrossGame`, the application or this page's command manager, which
 * holds the rooms.
 */
#include "lobby/hosted/LuaLayer.h"

#include "app/gateway/UserApplication.h"
#include "engine/Loop.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/pages/LayerFacade.h"

namespace PvMobile {

using engine::ScriptValue;

LuaLayer* LuaLayer::create(std::shared_ptr<Pv2::IUserClient> userClient, LuaCommandMgr* commandMgr, LOBBY_LAYER_TYPE type) {
    return MakePage<LuaLayer>(std::move(userClient), commandMgr, type);
}

// `ScriptGameLayer::Create` calls this after it opens the script host and before it starts the
// download, so the functions are in place when the script first runs.
void LuaLayer::OfferFunctions() {
    m_script.Function("FindTheme", [](const ScriptValue& id) { CrossGame::Instance()->FindThemes(GameClientId{id.ToInt()}); });
    m_script.Returner("IsRecvThemeInfo", {this, [this] { return ScriptValue(m_commandMgr->IsRecvThemeInfo()); }});
    m_script.Returner("GetLuaThemeInfo", {this, [this] { return m_commandMgr->GetLuaThemeInfo(); }});
    m_script.Function("JoinGame", {this, &LuaLayer::JoinGame});
    m_script.Function("LeaveGame",
                      [](const ScriptValue& id) { UserApplication::sharedUserApplication()->Leave(GameClientId{id.ToInt()}); });
    m_script.Returner("GetScaleFactor", [](const ScriptValue&) { return ScriptValue(engine::Screen::ContentScale()); });
}

void LuaLayer::JoinGame(const ScriptValue& table) {
    const std::string themeName = table.Get("themeName").ToText();
    const GameClientId id{table.Get("GameClientId").ToInt()};
    // The script may name a game other than its own. This page's manager joins just its own game,
    // so another id goes straight to the application, with that game's release version.
    if (id == Id()) return m_commandMgr->Join(themeName);
    UserApplication::sharedUserApplication()->Join(id, themeName, CrossGame::Instance()->GetGameReleaseVersion(id));
}

}
