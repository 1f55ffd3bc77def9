#pragma once
#include "lobby/hosted/ScriptGameLayer.h"

namespace PvMobile {

/// The page of a game that the catalogue lists as new. Unlike the script of a `CrossGameLayer`, its script joins a room and hides the
/// loading view by itself.
class LuaLayer : public ScriptGameLayer {
public:
    static LuaLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, LuaCommandMgr* commandMgr, LOBBY_LAYER_TYPE type);
    using ScriptGameLayer::ScriptGameLayer;

private:
    void OfferFunctions() override;
    void OnReady() override {}
    void JoinGame(const engine::ScriptValue& table);
};

}
