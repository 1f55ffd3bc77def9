#pragma once
#include "lobby/notices/ActivityMessage.h"
#include "models/missions/FinishedTasks.h"

namespace PvMobile {

/// Shows a notice for each task that has been finished since the last call. The model is that of the prize activities or the box missions.
/// It may be null.
template <class ModelPtr>
void AnnounceFinished(const ModelPtr& model, MessageType type = MESSAGE_TYPE_MISSION) {
    constexpr float kSeconds = 2;
    Pv2::FinishedTasks tasks;
    if (!model || !model->GetIsComplete(tasks)) return;
    for (const auto& [name, count] : tasks) ActivityMessage::Instance()->AddMessage(type, name, count, "", 0, kSeconds);
}

}
