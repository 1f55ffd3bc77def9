#pragma once
#include <memory>
#include <vector>

#include "core/FiniteState.h"
#include "games/mahjong/room/Allocation.h"
#include "games/mahjong/room/CommandMgr.h"
#include "ui/layers/SwitchLayer.h"
#include "ui/layout/BasePanel.h"

namespace Pv2 {
class IUserClient;
}

namespace LumoMJ {

class PlayStage;

enum LumoMJState {
    LUMO_MJ_NULL,
    LUMO_MJ_INIT,
    LUMO_MJ_WAIT_CHOOSE,
    LUMO_MJ_WAIT_ALLOCATE,
    LUMO_MJ_WAIT_JOIN,
    LUMO_MJ_ON_JOINED,
    LUMO_MJ_READY_FOR_PLAY,
    LUMO_MJ_WAIT_JOIN_FULL,
    LUMO_MJ_START_PLAY,
    LUMO_MJ_GAME_REJECTED,
};

/// The mahjong game as a page of the lobby. Nothing opens it at present: players get to the `PlayStage` without it. Code that opens this
/// page must call `OnJoined`, and pass it the answers about a table. `m_playStage` is always null.
class LumoMJLayer : public PvMobile::SwitchLayer, public PvMobile::BasePanelManager {
public:
    static LumoMJLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> manager);
    LumoMJLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> manager);
    ~LumoMJLayer() override;

    void OnJoined();
    void OnAssignAck(const Pv2::Command& command);
    void OnAssignTableQuit(const Pv2::Command& command);
    void OnClickCancelAllocate();
    void OpenDeposit();

    LumoMJState GetState() const { return m_state; }

protected:
    void Create() override;
    void Destroy() override;
    void Update(float dt) override;

private:
    void InitGameData();
    void InitGameObject();
    void Process(float dt);
    void ProcessCommnad();

    void CreateNewPlayStage() { ClearPlayStage(); }
    void ClearPlayStage();
    void SwitchPlayStage(bool play);
    void ResetPlayStage();

    void LeftGame();
    void LeftPlayStage();
    void OnLeft();

    Velkor::FiniteState<LumoMJState> m_state;
    engine::Strong<CommandMgr> m_manager;
    engine::Strong<PlayStage> m_playStage;
    std::shared_ptr<Pv2::IUserClient> m_userClient;
    bool m_isJoined = false;
    AllocationTimer m_timer;
    bool m_isInit = false;
    bool m_isJoinDeferred = false;  // true if `OnJoined` was called before the first frame
    std::vector<engine::Subscription> m_subscriptions;
};

}
