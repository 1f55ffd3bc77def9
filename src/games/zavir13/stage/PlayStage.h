#pragma once
#include "games/table/room/PlayStageBase.h"

namespace Zavir13 {

class CommandMgr;

/// The table.
class PlayStage : public Table::PlayStageBase {
public:
    static PlayStage* Create(CommandMgr*) { return engine::Make<PlayStage>(); }

    void InitStage() override {}
    void OnCommand(const Pv2::Command&) override {}
    void StageProcess() override {}
};

}
