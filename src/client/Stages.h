#pragma once
#include <type_traits>

#include "app/gateway/GameStage.h"
#include "app/gateway/GameStageId.h"
#include "app/gateway/StageBase.h"

namespace PvMobile {

using StageMaker = StageBase* (*)();  // returns null if the stage can't be created

/// Creates a stage. Its class must derive from both StageBase and GameStage.
template <class T>
StageBase* MakeStage() {
    static_assert(std::is_base_of_v<StageBase, T> && std::is_base_of_v<GameStage, T>);
    return T::Create();
}

/// Returns null if there is no such stage, or if the joined game has no stage of its own.
StageMaker FindStage(GAME_STAGE id);

}
