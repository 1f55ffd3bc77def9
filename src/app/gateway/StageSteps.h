#pragma once
#include <vector>

#include "engine/Callback.h"

namespace PvMobile {

/// Builds a stage in several steps, because one frame is too short for all of it. Meanwhile the game loop pauses: it neither steps nor ends
/// the stage, and notifications, commands and the back key wait in their queues. The loading view covers the stage and blocks touches.
class StageSteps {
public:
    /// Runs one step in each of the next frames. If a step throws, the others are skipped and the login stage opens.
    static void Run(std::vector<engine::Callback<void()>> steps);
    static bool AreUnderWay();  // still true in the frame of the last step
};

}
