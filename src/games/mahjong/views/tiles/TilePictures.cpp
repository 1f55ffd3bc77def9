/*
 * Turns tiles and screen seats into what the table draws: picture paths, grey levels, z-orders and
 * anchor points. A path from `MjCardIconConverFile` can go to `MjWordAddMjUnit`, where an empty
 * one leaves the node as it was. The z-orders come from constant tables with one row per screen
 * seat.
 */
#include "games/mahjong/views/tiles/TilePictures.h"

#include "core/text/Format.h"
#include "engine/pictures/Sprite.h"
#include "games/mahjong/data/Resources.h"
#include "ui/layout/DisplayFix.h"

namespace LumoMJ {

using engine::Node;
using engine::Sprite;

namespace {

// A slot's z-order is `base` plus its step. In the second hand row, slot 0 gets 168 + 16 = 184 and
// slot 16 gets 168, so earlier slots cover later ones.
template <std::size_t N>
struct Order {
    int base;
    int steps[N];  // by slot
};

// Z-orders by screen seat. Near tiles cover distant ones.
// clang-format off
constexpr Order<17> kHandOrder[] = {
    {223, { 0,  1,  2,  3,  4,  5,  6,  7,  8,  9,  8,  7,  6,  5,  4,  3,  2}},
    {168, {16, 15, 14, 13, 12, 11, 10,  9,  8,  7,  6,  5,  4,  3,  2,  1,  0}},
    {102, { 0,  1,  2,  3,  4,  5,  6,  7,  8,  7,  6,  5,  4,  3,  2,  1,  0}},
    {223, { 0,  1,  2,  3,  4,  5,  6,  7,  8,  9, 10, 11, 12, 13, 14, 15, 16}},
};
constexpr Order<20> kFlowerOrder[] = {
    {211, { 0,  1,  2,  3,  4,  5,  6,  7,  8,  9,  9,  8,  7,  6,  5,  4,  3,  2,  1,  0}},
    {186, {19, 18, 17, 16, 15, 14, 13, 12, 11, 10,  9,  8,  7,  6,  5,  4,  3,  2,  1,  0}},
    {120, { 0,  1,  2,  3,  4,  5,  6,  7, 19, 18, 17, 16, 15, 14, 13, 12, 11, 10,  9,  8}},
    {186, { 0,  1,  2,  3,  4,  5,  6,  7,  8,  9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19}},
};
// In each row, the last five slots lie above the first sixteen. In the first row those reach 223 +
// 9 = 232 at most, and slot 16 starts at 223 + 17 = 240.
constexpr Order<21> kMeldOrder[] = {
    {223, { 0,  1,  2,  3,  4,  5,  6,  7,  8,  9,  8,  7,  6,  5,  4,  3, 17, 18, 19, 20, 21}},
    {168, {16, 15, 14, 13, 12, 11, 10,  9,  8,  7,  6,  5,  4,  3,  2,  1, 17, 18, 19, 20, 21}},
    {102, { 0,  1,  2,  3,  4,  5,  6,  7,  8,  7,  6,  5,  4,  3,  2,  1,  9, 10, 11, 12, 13}},
    {168, { 0,  1,  2,  3,  4,  5,  6,  7,  8,  9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20}},
};
// clang-format on

engine::Rgb Grey(int shade) {
    const auto level = static_cast<std::uint8_t>(shade);
    return {level, level, level};
}

}

std::string MjCardIconConverFile(int view, CardMode mode, Mj::Tile tile) {
    constexpr const char* kByView[] = {Res::TILE_FACE, Res::TILE_RIGHT, Res::TILE_FACE, Res::TILE_LEFT};
    if (view < 0 || view >= Mj::kSeats || !tile.IsTile()) return {};
    return Velkor::Sprintf(mode == CardMode::Tips ? Res::TILE_FACE : mode == CardMode::Sea ? Res::TILE_SEA : kByView[view], tile.Picture());
}

std::array<Mj::Tile, 3> ShownTiles(Mj::Meld meld) {
    // For a run 3-4-5 with the 5 claimed, place 2 selects {0, 2, 1} and gives 3, 5, 4.
    constexpr int kRunOrder[3][3] = {{1, 0, 2}, {0, 1, 2}, {0, 2, 1}};  // by the place of the claimed tile
    const Mj::Tile tile = meld.GetTile();
    if (meld.GetKind() != Mj::Meld::Chow) return {tile, tile, tile};
    const int* order = kRunOrder[meld.Place() % 3];
    return {tile + order[0], tile + order[1], tile + order[2]};
}

void MjWordAddMjUnit(Node& node, const std::string& image, int shade) {
    const bool isWholeTile = image.find("Card_0002") != image.npos || image.find("Card_0003") != image.npos;
    // Without a sprite in the expected place the cast gives null and nothing changes, so a hidden
    // node stays hidden.
    auto* sprite = dynamic_cast<Sprite*>(isWholeTile ? &node : node.Child("Icon"));
    if (!sprite || image.empty()) return;
    sprite->SetPicture(image);
    sprite->SetColour(Grey(shade));
    sprite->SetVisible(true);
    node.SetVisible(true);
}

void NotifyMjWordAddMjUnit(Node& node, const std::string& image, bool dim) {
    const Node* before = node.Child("cardNode");
    Sprite* face = Sprite::Create(image);
    // Read the old position before `RemoveAllChildren` drops its node. The first call finds no
    // "cardNode" and uses {36, 38}.
    face->SetPosition(before ? before->Position() : engine::Vec2{36, 38});
    node.RemoveAllChildren();
    node.AddChild(face, 0, "cardNode");
    node.SetPassesColour(false);
    node.SetColour(Grey(dim ? 100 : kFullShade));
    face->SetColour(node.Colour());
}

// The caller keeps `view` within 0 to 3 and `slot` below 17. Flowers allow 20 slots, melds 21.
int GetHandPriority(int view, int slot) { return kHandOrder[view].base + kHandOrder[view].steps[slot]; }
int GetFlowerPriority(int view, int slot) { return kFlowerOrder[view].base + kFlowerOrder[view].steps[slot]; }
int GetOpenPriority(int view, int slot) { return kMeldOrder[view].base + kMeldOrder[view].steps[slot]; }

engine::Vec2 SeatAnchor(int view) {
    constexpr engine::Vec2 kEdges[] = {{0.5f, 0}, {1, 0.5f}, {0.5f, 1}, {0, 0.5f}};
    return PvMobile::DisplayFix::Percent(kEdges[view]);
}

}
