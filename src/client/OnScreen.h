#pragma once
#include <optional>
#include <string>

#include "engine/tree/Node.h"

/// Finds a visible node by its name or a part of its text. Doesn't find what is behind a message box, the loading view or a dialog of the
/// host. Returns null if there is none.
engine::Node* FindOnScreen(const std::string& words);

/// Returns the centre of that node, or nothing if it doesn't exist or is still outside the screen. `words` may also be a point, "X,Y".
std::optional<engine::Vec2> PlaceOnScreen(const std::string& words);

/// Taps on that point. Returns false if there is none.
bool TapOnScreen(const std::string& words);
