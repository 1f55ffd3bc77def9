/*
 * Lays one player's tiles as sprites along their edge of the screen. `kEdges` holds the measures
 * of the four edges, so the same methods serve every seat. The hand and the melds share one row of
 * places, both counted from slot 0, so they stay apart only if the hand's slots beneath the melds
 * are empty. Nothing here removes sprites: the caller empties the parent first.
 */
#include "games/mahjong/views/results/ResultTiles.h"

#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/tiles/TilePictures.h"
#include "ui/layout/DisplayFix.h"

namespace LumoMJ {

using namespace engine;

Tile Win_Card;

namespace {

/// Where a player's tiles are shown. The positions are those of a tile's top left corner, relative to the player's `SeatAnchor`.
struct Edge {
    Vec2 firstSlot, step, winning, firstFlower;
    Vec2 face;  // offset of a face from its tile
    Vec2 highlight;
    float rotation;
    // Negative at view 1, so there each further tile lies behind the one before. The steps of 10
    // leave room for a face, which is 1 above its body.
    int zStep;
    float kongRaise;
};

// clang-format off
constexpr Edge kEdges[kSeats] = {
    {{-340, 60},  {40, 0},  {320, 60},   {-300, 102},  {6, -1},  {316, 63},  0,   10,  10},
    {{-60, -240}, {0, 30},  {-60, 260},  {-106, -180}, {6, -31}, {-64, 215}, 270, -10, 8},
    {{300, -10},  {-40, 0}, {-360, -10}, {260, -54},   {6, -1},  {-363, -7}, 0,   10,  10},
    {{10, 260},   {0, -30}, {10, -240},  {58, 200},    {45, 0},  {64, -236}, 90,  10,  8},
};
// clang-format on

constexpr int kHighlightZ = 100000, kTileZ = 100200, kOnTopZ = 100300;

class EdgeTiles {
public:
    EdgeTiles(Node& parent, int view) : m_parent(parent), m_view(view), m_edge(kEdges[view]) {}

    void LayHand(const Hand& hand) {
        for (int slot = 0; slot < kDrawnSlot; ++slot) {
            if (hand[slot]) LayTile(hand[slot], SlotPlace(slot), kTileZ + slot * m_edge.zStep);
        }
        if (!hand[kDrawnSlot]) return;
        LayTile(hand[kDrawnSlot], m_edge.winning, kTileZ + kDrawnSlot * m_edge.zStep);
        // The two pictures alternate every 0.2 seconds, at a z below that of the tiles.
        const std::vector<Strong<SpriteFrame>> frames = {SpriteFrames::FrameOrFile(Res::RESULT_HIGHLIGHTS[0]),
                                                         SpriteFrames::FrameOrFile(Res::RESULT_HIGHLIGHTS[1])};
        Sprite* highlight = Put(Res::RESULT_HIGHLIGHTS[0], m_edge.highlight, kHighlightZ);
        highlight->SetRotation(m_edge.rotation);
        highlight->RunAction(Forever(Animate(FrameAnimation::Create(frames, 0.2f))));
    }

    void LayFlowers(const FlowerList& flowers) {
        const int firstZ = m_view == 0 ? kHighlightZ + 100 : kOnTopZ;  // the local player's flowers are behind the hand
        int place = 0;
        for (const Tile flower : Filled(flowers)) {
            LayTile(flower, m_edge.firstFlower + m_edge.step * static_cast<float>(place), firstZ + place * m_edge.zStep);
            ++place;
        }
    }

    void LayMelds(const Melds& melds) {
        int slot = 0;
        for (const Meld meld : Filled(melds)) {
            for (const Tile tile : ShownTiles(meld)) {
                // A concealed kong has its three tiles in the row face down; the fourth, laid
                // below, shows what they are.
                LayTile(meld.GetKind() == Meld::ConcealedKong ? Tile{} : tile, SlotPlace(slot), kTileZ + slot * m_edge.zStep);
                ++slot;
            }
            // The fourth tile lies on the middle one of the three. If they took slots 3 to 5,
            // `slot` is now 6, and 6 - 2 gives slot 4. It is left out if it is the tile that won
            // the round; in a drawn round `Win_Card` is empty, so it is laid.
            if (meld.IsKong() && !(Win_Card && meld.GetTile() == Win_Card.Plain()))
                LayTile(meld.GetTile(), SlotPlace(slot - 2) + Vec2{0, m_edge.kongRaise}, kOnTopZ + slot * m_edge.zStep);
        }
    }

private:
    // Slot 3 at view 1 is at {-60, -240 + 3 * 30}, which is {-60, -150}.
    Vec2 SlotPlace(int slot) const { return m_edge.firstSlot + m_edge.step * static_cast<float>(slot); }

    /// "No tile" is shown as a tile that lies face down.
    void LayTile(Tile tile, Vec2 place, int z) {
        const auto& bodies = m_view % 2 == 0 ? Res::RESULT_FACING_BODIES : Res::RESULT_SIDE_BODIES;
        // The index is 0 for a tile with a face and 1 for "no tile", which gets no face sprite.
        Put(bodies[!tile.IsTile()], place, z);
        if (!tile.IsTile()) return;
        Sprite* face = Put(TileFace(tile), place + m_edge.face, z + 1);
        face->SetScale(0.6f);
        face->SetRotation(m_edge.rotation);
    }

    Sprite* Put(const std::string& picture, Vec2 place, int z) {
        Sprite* sprite = Sprite::Create(picture);
        sprite->SetAnchor(0, 1);
        sprite->SetPosition(SeatAnchor(m_view) + PvMobile::DisplayFix::Points(place));
        m_parent.AddChild(sprite, z);
        return sprite;
    }

    Node& m_parent;
    int m_view;
    const Edge& m_edge;
};

}

void LayResultTiles(Node& parent, const tagPLAYER_ori& player) {
    EdgeTiles edge(parent, player.view);
    edge.LayHand(player.hand);
    edge.LayFlowers(player.flowers);
    edge.LayMelds(player.melds);
}

}
