#pragma once
#include <optional>
#include <string>

#include "engine/tree/Node.h"

/// Finds a visible node by its name or a part of its text. Doesn't find what is behind a message box, the loading view or a dialog of the
/// host. Returns null if there is none.
engine::Node* FindOnScreen(const std::string& words);

/// Returns the centre of the node that `FindOnScreen` finds, or nothing if there is none or its centre is still outside the screen. `words`
/// may also be a point, "X,Y".
std::optional<engine::Vec2> PlaceOnScreen(const std::string& words);

/// Taps on the point that `PlaceOnScreen` returns. Returns false if there is none.
bool TapOnScreen(const std::string& words);
