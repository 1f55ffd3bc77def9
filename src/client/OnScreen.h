#pragma once
#include <optional>
#include <string>

#include "engine/tree/Node.h"

/// What a player can see and reach and would call by these words: a node of that name, or one whose text has them in it. Null: nothing.
engine::Node* FindOnScreen(const std::string& words);

/// The middle of what is called so, or "X,Y". Null also while that still lies beyond the screen: no finger can press it.
std::optional<engine::Vec2> PlaceOnScreen(const std::string& words);

/// A finger's short touch there. False: there is no such thing.
bool TapOnScreen(const std::string& words);
