/*
 * Wraps a sound in an action, so that it plays when a sequence reaches that step.
 */
#include "games/table/views/Sounds.h"

#include "engine/motion/Action.h"

namespace Table {

engine::Action* Sound(const std::string& file) {
    return engine::Call([file] { PvMobile::PlaySound(file); });
}

}
