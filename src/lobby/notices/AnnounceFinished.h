#pragma once
#include "lobby/notices/ActivityMessage.h"
#include "models/missions/FinishedTasks.h"

namespace PvMobile {

/// A notice for each task that a model of prize activities or box missions has seen finished. The model may be null.
template <class ModelPtr>
void AnnounceFinished(const ModelPtr& model, MessageType type = MESSAGE_TYPE_MISSION) {
    constexpr float kSeconds = 2;
    Pv2::FinishedTasks tasks;
    if (!model || !model->GetIsComplete(tasks)) return;
    for (const auto& [name, count] : tasks) ActivityMessage::Instance()->AddMessage(type, name, count, "", 0, kSeconds);
}

}
