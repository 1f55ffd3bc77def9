#pragma once
#include "lobby/hosted/LuaCommandMgr.h"
#include "lobby/pages/ScriptHost.h"
#include "ui/layers/SwitchLayerLua.h"

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

/// What the two pages of games that scripts play have in common: the download, the script's three buttons, and one command a frame.
/// The lobby's music is back when it begins to go, and the game is left when it ends.
class ScriptGameLayer : public SwitchLayerLua {
public:
    ScriptGameLayer(std::shared_ptr<Pv2::IUserClient> userClient, LuaCommandMgr* commandMgr, LOBBY_LAYER_TYPE type);
    ~ScriptGameLayer() override;

    void RunHide() override;

    void OnClickHideLayer(engine::Object* sender);
    void OnClickLeftClick(engine::Object* sender);  // signs out, from a joined game only
    void OnClickRefillCoin(engine::Object* sender);

protected:
    void Create() override;
    void Destroy() override { m_script.Close(); }
    virtual void OfferFunctions() {}  // beyond the buttons
    void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) override;
    void LayerProcess(float dt) override;
    void TellOfFailure();  // in a box that leads out of the game

    GameClientId Id() const { return m_commandMgr->GetGameClientId(); }

    const engine::Strong<LuaCommandMgr> m_commandMgr;
    ScriptHost m_script;
    bool m_hasScriptFailed = false;

private:
    const std::shared_ptr<Pv2::IUserClient> m_userClient;
};

}
