/*
 * Runs a list of steps through the game loop's queue. Each posted call runs one step and posts the
 * next call only if that step didn't throw.
 */
#include "app/gateway/StageSteps.h"

#include "app/AppHooks.h"
#include "core/trace/ExceptionCatcher.h"
#include "engine/Loop.h"

namespace PvMobile {
namespace {

using Steps = std::vector<engine::Callback<void()>>;

std::weak_ptr<const Steps> s_underWay;  // expires after the last step, since only the loop's queue owns the steps

void PostFrom(std::shared_ptr<const Steps> steps, std::size_t next) {
    engine::Loop::Post([steps = std::move(steps), next] {
        // Three steps take four calls: the last one, with `next` at 3, only lets go of the list.
        if (next == steps->size()) return;
        if (Velkor::ExceptionCatcher<void>([&] { (*steps)[next](); }).IsCaught()) return ChangeGameAppStage(STAGE_LOGIN);
        PostFrom(steps, next + 1);
    });
}

}

void StageSteps::Run(Steps steps) {
    auto shared = std::make_shared<const Steps>(std::move(steps));
    s_underWay = shared;
    PostFrom(std::move(shared), 0);
}

bool StageSteps::AreUnderWay() { return !s_underWay.expired(); }

}
