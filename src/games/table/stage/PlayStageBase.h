#pragma once
#include "engine/tree/Layer.h"
#include "net/Command.h"

namespace Table {

/// Base of a table that is shown inside the lobby. The game's `StagedRoomLayer` calls these functions.
class PlayStageBase : public engine::Layer {
public:
    virtual void InitStage() = 0;                             // called when the room has been joined; the stage is still hidden
    virtual void OnCommand(const Pv2::Command& command) = 0;  // called after `StagedRoomLayer` has handled the command; also while hidden
    virtual void StageProcess() = 0;                          // called every frame while the stage is visible

    /// For the back key: asks the player the same question as the table's leave button. Returns false if no question is needed.
    virtual bool AskToLeave() = 0;

    /// True while notices must wait, because they would reveal a result that the stage hasn't shown yet.
    virtual bool HoldsNotices() const { return false; }

    // For stages that join their room again for the next game
    virtual bool GetReJoin() const { return false; }
    virtual void ResetStage() {}  // called before the room is joined again
    virtual void ClearFinalResult() {}

    /// True if the player wants to leave, and not to play another game. When the server has confirmed that they have left the table, they
    /// leave the room, too.
    virtual bool GetFinalResultConfirmed() const { return false; }
};

}
