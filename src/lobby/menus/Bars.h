#pragma once
#include <string>

#include "engine/Geometry.h"

namespace engine {
class Node;
}

// What the lobby's bars and menus share.
namespace PvMobile {

/// The picture of the top bar's ground, ready to be shown.
std::string TopBarPicture(const std::string& file = "UpBar.png");
float GetTopBgHeight();

/// A scene file as large as the visible screen, and over it. An empty node when there is no such file.
engine::Node* LoadScreen(const std::string& sceneFile, engine::Vec2 anchor);
/// Hidden at first. It dims what lies behind an open menu; its widget "mask" takes the taps beside it.
engine::Node* LoadScreenMask();

}
