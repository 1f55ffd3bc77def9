#pragma once
#include "app/gateway/GameClientId.h"
#include "core/FiniteState.h"
#include "lobby/hosted/ScriptGameLayer.h"

namespace PvMobile {

/// The page of a game that a script draws. It joins a room that suits the player's money, and starts the game's script after that.
class CrossGameLayer : public ScriptGameLayer {
public:
    static CrossGameLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, LuaCommandMgr* commandMgr, LOBBY_LAYER_TYPE type);
    using ScriptGameLayer::ScriptGameLayer;
    bool Init() override;

private:
    enum JOINSTATE { JOINSTATE_WAIT_THEMES = 0, JOINSTATE_JOINING = 1, JOINSTATE_JOINED = 2 };

    bool IsReady(float dt) override;
    void OnNotReady() override;
    void OnReady() override;
    void OnJoinFail(int result, GameClientId gameClientId);
    void OnLeft(int reason, GameClientId gameClientId);
    void Leave();

    Velkor::FiniteState<JOINSTATE> m_joinState;
    engine::Subscription m_onJoinFail, m_onLeft;
};

}
