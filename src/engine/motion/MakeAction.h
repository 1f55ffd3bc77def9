#pragma once
#include "engine/motion/Action.h"

namespace engine {

/// Makes an action. It is deleted at the end of the frame unless something references it, such as the node that runs it.
template <class T, class... Args>
Action* MakeAction(Args&&... args) {
    T* action = new T(std::forward<Args>(args)...);
    action->ReleaseLater();
    return action;
}

}
