#pragma once
#include <string>

#include "engine/tree/Node.h"

/// What a player can see and reach and would call by these words: a node of that name, or one whose text has them in it. Null: nothing.
engine::Node* FindOnScreen(const std::string& words);

/// A finger's short touch: in the middle of what is called so, or at "X,Y". False: there is no such thing.
bool TapOnScreen(const std::string& words);
