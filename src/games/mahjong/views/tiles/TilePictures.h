#pragma once
#include <array>
#include <string>

#include "engine/Geometry.h"
#include "games/mahjong/wire/Tile.h"

namespace engine {
class Node;
}

namespace LumoMJ {

inline constexpr engine::Rgb NORMAL_CARD_COLOR{255, 255, 255}, SELECT_CARD_COLOR{183, 255, 255};
inline constexpr int kFullShade = 255, kDimShade = 233;  // grey levels of a normal and of a dimmed hand
inline constexpr int kOpaque = 255, kTranslucent = 128;  // a translucent tile can't be picked

enum class CardMode { Standing, Open, Flower, Sea, Tips, KongTile };

/// Returns the path of the picture for a tile at a screen seat. Empty if there is no such seat or tile.
std::string MjCardIconConverFile(int view, CardMode mode, Mj::Tile tile);
inline std::string TileFace(Mj::Tile tile) { return MjCardIconConverFile(0, CardMode::Tips, tile); }

/// Returns three tiles of a meld in the order in which they are shown: a chow has its claimed tile in the middle.
std::array<Mj::Tile, 3> ShownTiles(Mj::Meld meld);

/// Shows a tile's node with this picture: on the node itself if the picture is a whole tile, otherwise on its child "Icon".
void MjWordAddMjUnit(engine::Node& node, const std::string& image, int shade = kFullShade);
/// Puts the picture on a tile of the tips. `dim` makes it grey.
void NotifyMjWordAddMjUnit(engine::Node& node, const std::string& image, bool dim);

// Return the z-order of a tile among the table's children.
int GetHandPriority(int view, int slot);
int GetFlowerPriority(int view, int slot);
int GetOpenPriority(int view, int slot);

/// Returns the middle of the screen edge that belongs to a screen seat.
engine::Vec2 SeatAnchor(int view);

}
