#pragma once
#include "games/ruv2/room/CommandMgr.h"
#include "games/table/room/RoomLayer.h"

namespace Ruv2 {

/// Big Two's page in the lobby. The player chooses a room here, and waits until a table is full. The table itself is a stage of its own.
class Ruv2Layer : public Table::RoomLayer, public Ruv2CommandMgrCallback {
public:
    static Ruv2Layer* create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);
    Ruv2Layer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);

    void KeyBackClicked(engine::Object* sender) override;

    void OnNotifyGameStart() override;
    void OnAllocatedReason(RoomAllocatePermission permission) override;
    void UpdatePendingNumber(int players) override;

private:
    void Create() override;
    void Destroy() override;
    void InitGameData() override;
    void Process() override;

    void OnClickCancelAllocate();
    void OnLeft();
    void GiveUp(const std::string& text);

    const engine::Strong<CommandMgr> m_commandMgr;
    engine::Subscription m_onLeft;
    bool m_isWaiting = false;  // the player has a seat, and waits for opponents
};

}
