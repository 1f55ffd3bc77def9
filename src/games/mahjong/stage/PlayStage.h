#pragma once
#include <vector>

#include "app/gateway/GameClientId.h"
#include "app/gateway/GameStage.h"
#include "app/gateway/StageBase.h"
#include "engine/Events.h"
#include "ui/layers/Patience.h"
#include "ui/layout/BasePanel.h"

namespace engine {
class TouchListener;
}

namespace LumoMJ {

class CommandMgr;
class Tw16MJ;

/// The app's stage while the player is at a mahjong table. It passes the server's commands to the table, one at a time. It also sends the
/// table's commands, and returns to the lobby.
class PlayStage : public PvMobile::StageBase, public PvMobile::GameStage, public PvMobile::BasePanelManager {
public:
    static PlayStage* Create() { return engine::Make<PlayStage>(); }
    PlayStage();
    ~PlayStage() override;
    bool Init() override;

    void StageProcess(float dt) override;
    void StageEnd() override;
    void OnCommand(PvMobile::GameClientId gameClientId, const Pv2::Command& command) override;
    void SetTouchEnable(bool shield);  // true blocks all touches, despite the name

    Tw16MJ* GetTable() const { return m_table; }
    bool IsInit() const;  // true if the table accepts commands
    bool GetReJoin() const { return false; }

private:
    void SendCommand(const Pv2::Command& command);
    void AwaitNextTable();
    void LeftPlayStage();
    void OnGameLeft();

    engine::Strong<CommandMgr> m_manager;
    engine::Strong<Tw16MJ> m_table;
    PvMobile::Patience m_patience;
    engine::Strong<engine::TouchListener> m_shield;
    bool m_isShielded = false;
    std::vector<engine::Subscription> m_subscriptions;
};

}
