#pragma once
#include "app/gateway/GameClientId.h"
#include "lobby/hosted/ICommandMgr.h"
#include "lobby/pages/ScriptHost.h"
#include "script/commands/LuaCommandModel.h"
#include "ui/layers/SwitchLayerLua.h"

namespace PvMobile {

/// The page for friends' tables, which a script draws. The script chooses a game, such as mahjong. Until the game begins, this page takes
/// from the queue of the game's command manager those commands that the script wants.
class FriendThemeLayer : public SwitchLayerLua, public CommandMgrCallbacks {
public:
    static FriendThemeLayer* create();
    FriendThemeLayer();
    ~FriendThemeLayer() override;

    void OnJoined() override { m_script.Call("OnJoined"); }
    void OnJoinFailed(Pv2::UserJoinGameResult result) override;
    void OnLeft(Pv2::LeaveGameReason reason) override;
    void OnFoundTheme(const std::vector<Pv2::ThemeInfo>& themes) override;

protected:
    void Create() override;
    void Destroy() override;
    void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) override;
    void LayerProcess(float dt) override;

private:
    void OnClickHideLayer();
    void FindTheme(const engine::ScriptValue& id);
    void SaveCommandMgr(const engine::ScriptValue& id);
    void SetJoinThemeData(const engine::ScriptValue& table);
    void JoinGame(const engine::ScriptValue& table);

    ScriptHost m_script;
    engine::Strong<ICommandMgr> m_commandMgr;
    GameClientId m_foundGameClientId = GameClient::None;
    GameClientId m_joinGameClientId = GameClient::None;
    LuaCommandModel m_commandModel;
    bool m_isCleared = false;  // true once the game begins: its stage gets all further commands
};

}
