#pragma once
#include <type_traits>

#include "app/gateway/GameStage.h"
#include "app/gateway/GameStageId.h"
#include "app/gateway/StageBase.h"

namespace PvMobile {

using StageMaker = StageBase* (*)();  // null when the stage can't be made

/// A stage is both: a scene that hears from the platform, and something with a stage's life.
template <class T>
StageBase* MakeStage() {
    static_assert(std::is_base_of_v<StageBase, T> && std::is_base_of_v<GameStage, T>);
    return T::Create();
}

/// Null: there is no such stage, or none for the game that was joined.
StageMaker FindStage(GAME_STAGE id);

}
