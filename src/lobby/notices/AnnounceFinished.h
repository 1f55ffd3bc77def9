#pragma once
#include "lobby/notices/ActivityMessage.h"
#include "models/missions/FinishedTasks.h"

namespace PvMobile {

/// Shows a notice for each task or box mission that the player has finished since the last call. `model` points to a `PrizeActivityModel`
/// or a `BoxMissionModel`, and may be null.
template <class ModelPtr>
void AnnounceFinished(const ModelPtr& model, MessageType type = MESSAGE_TYPE_MISSION) {
    constexpr float kSeconds = 2;
    Pv2::FinishedTasks tasks;
    if (!model || !model->GetIsComplete(tasks)) return;
    for (const auto& [name, count] : tasks) ActivityMessage::Instance()->AddMessage(type, name, count, "", 0, kSeconds);
}

}
