#pragma once
#include "lobby/hosted/LuaCommandMgr.h"
#include "lobby/pages/ScriptHost.h"
#include "ui/layers/SwitchLayerLua.h"

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

/// Base of the pages of games that scripts draw. It downloads the game's files, handles the script's buttons for closing the page, signing
/// out and buying coins, and passes one command per frame to the script. When the page begins to slide out, the lobby's music starts again.
/// The destructor leaves the game.
class ScriptGameLayer : public SwitchLayerLua {
public:
    ScriptGameLayer(std::shared_ptr<Pv2::IUserClient> userClient, LuaCommandMgr* commandMgr, LOBBY_LAYER_TYPE type);
    ~ScriptGameLayer() override;

    void RunHide() override;

    void OnClickHideLayer(engine::Object* sender);
    void OnClickLeftClick(engine::Object* sender);  // signs out, but only if the game is joined
    void OnClickRefillCoin(engine::Object* sender);

protected:
    void Create() override;
    void Destroy() override { m_script.Close(); }
    virtual void OfferFunctions() {}  // registers further functions for the script
    void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) override;
    void LayerProcess(float dt) override;
    void TellOfFailure();  // shows that the game can't start, in a message box whose button closes the page

    GameClientId Id() const { return m_commandMgr->GetGameClientId(); }

    const engine::Strong<LuaCommandMgr> m_commandMgr;
    ScriptHost m_script;
    bool m_hasScriptFailed = false;

private:
    const std::shared_ptr<Pv2::IUserClient> m_userClient;
};

}
