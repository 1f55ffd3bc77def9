#pragma once
#include "engine/tree/Node.h"

namespace Pv2 {
struct LevelAwardInfo;
}

namespace Ruv2 {

/// Creates the pop-up for a new level, with the level's picture and up to four prizes. After some seconds, it starts the result's music.
engine::Node* GetLevelUp(const Pv2::LevelAwardInfo& award, engine::Slot onClose);

}
