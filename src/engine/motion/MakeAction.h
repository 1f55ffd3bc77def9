#pragma once
#include "engine/motion/Action.h"

namespace engine {

/// A new action that the frame keeps until somebody runs it.
template <class T, class... Args>
Action* MakeAction(Args&&... args) {
    T* action = new T(std::forward<Args>(args)...);
    action->ReleaseLater();
    return action;
}

}
