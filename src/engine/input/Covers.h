#pragma once
#include <vector>

#include "engine/Callback.h"
#include "engine/Geometry.h"

namespace engine {

class Node;

/// What keeps touches from the screen behind it: boxes, masks. Where a tap has made one come or go, no other tap begins for a moment: it is
/// the second half of a double tap, and meant for what the first one met. A drag begins there all the same.
class Covers {
public:
    /// While the node shows, wherever the call says so. Added once more, it counts as another cover.
    static void Add(Node& node, Callback<bool(Vec2 world)> covers = [] { return true; });
    static std::vector<unsigned> At(Vec2 world);  // those that cover the place, each by a number of its own
};

}
