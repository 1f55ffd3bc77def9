#pragma once
#include "engine/tree/Node.h"

namespace Pv2 {
struct LevelAwardInfo;
}

namespace Ruv2 {

/// The popup of a new level, with its mark and up to four awards. It begins the result's music once it has stood a while.
engine::Node* GetLevelUp(const Pv2::LevelAwardInfo& award, engine::Slot onClose);

}
