#pragma once
#include "engine/tree/Layer.h"
#include "net/Command.h"

namespace Table {

/// A table that is played inside the lobby, as its room layer drives it.
class PlayStageBase : public engine::Layer {
public:
    virtual void InitStage() = 0;                             // the room is joined; the stage is still hidden
    virtual void OnCommand(const Pv2::Command& command) = 0;  // every one, after the room layer; also while hidden
    virtual void StageProcess() = 0;                          // every frame while it shows

    /// Asks what the table's own leave button asks, for the back key. False: it would leave without a question.
    virtual bool AskToLeave() = 0;

    virtual bool HoldsNotices() const { return false; }  // as the page of its room

    // For a stage that goes on to another game when its room is left.
    virtual bool GetReJoin() const { return false; }
    virtual void ResetStage() {}  // before the room is joined again
    virtual void ClearFinalResult() {}

    /// The player is done here: the server's answer that he has left the table takes him out of the room too.
    virtual bool GetFinalResultConfirmed() const { return false; }
};

}
