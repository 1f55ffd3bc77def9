#pragma once
#include "games/table/room/SeatingLayer.h"
#include "games/zavir13/room/CommandMgr.h"

namespace Zavir13 {

/// Thirteen-card poker's page in the lobby. It also contains the play stage.
class Zavir13Layer : public Table::SeatingLayer {
public:
    static Zavir13Layer* create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);
    Zavir13Layer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);

private:
    Table::PlayStageBase* MakePlayStage() override;
    Table::TableList* MakeTableList() override;

    const engine::Strong<CommandMgr> m_commandMgr;
};

}
