#pragma once
#include <vector>

#include "engine/Callback.h"

namespace PvMobile {

/// Building that is too much for one frame. Until it is done the game loop rests: the stage is neither stepped nor ended, and what is
/// meant for it (notifications, commands, the back key) waits in its queue. The loading view hides it and takes the touches.
class StageSteps {
public:
    /// One in each of the next frames. One that throws ends them, and leads to the login stage.
    static void Run(std::vector<engine::Callback<void()>> steps);
    static bool AreUnderWay();  // also in the frame of the last one
};

}
