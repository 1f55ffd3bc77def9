#pragma once
#include <string>

#include "engine/Geometry.h"

namespace engine {
class Node;
}

// Functions for the lobby's bars and menus
namespace PvMobile {

/// Loads the top bar's pictures, and returns the name of one of them. The default is the bar's background.
std::string TopBarPicture(const std::string& file = "UpBar.png");
float GetTopBgHeight();

/// Loads a scene file, whose root then covers the visible screen. Returns an empty node if the file doesn't exist.
engine::Node* LoadScreen(const std::string& sceneFile, engine::Vec2 anchor);
/// Returns a hidden shade. It darkens the screen behind an open menu, and its widget "mask" can take the taps beside
/// the menu.
engine::Node* LoadScreenMask();

}
