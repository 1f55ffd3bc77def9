#pragma once
#include <vector>

#include "engine/Callback.h"
#include "engine/Geometry.h"

namespace engine {

class Node;

/// The list of covers: nodes that keep touches from the screen behind them, such as message boxes and masks. If a tap makes a cover appear
/// or disappear, `Input` ignores another tap near the same place for 0.4 s. That tap is the second half of a double tap, and was meant for
/// what the player saw before. Drags are not ignored.
class Covers {
public:
    /// The node is a cover while it is visible, at all points for which `covers` returns true. If its content changes, add it again: it
    /// then counts as another cover.
    static void Add(Node& node, Callback<bool(Vec2 world)> covers = [] { return true; });
    static std::vector<unsigned> At(Vec2 world);  // numbers that identify the covers at this point, in ascending order
};

}
