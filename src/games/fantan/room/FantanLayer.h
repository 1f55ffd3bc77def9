#pragma once
#include "games/fantan/room/CommandMgr.h"
#include "games/table/room/SeatingLayer.h"

namespace Fantan {

using FantanState = Table::SeatingLayer::State;
using TableMgr = Table::TableList;

/// Fantan's page in the lobby: the room list, and the table that covers it during a game.
class FantanLayer : public Table::SeatingLayer {
public:
    static FantanLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);
    FantanLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);

private:
    Table::PlayStageBase* MakePlayStage() override;
    TableMgr* MakeTableList() override;

    const engine::Strong<CommandMgr> m_commandMgr;
};

}
