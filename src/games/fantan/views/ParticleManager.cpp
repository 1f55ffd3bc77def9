/*
 * Builds a short animation from a list of pieces, each with its own start time and motion.
 * `PiecesOf` picks the pictures for the kind of effect, and `ShowFTParticle` puts them under one
 * node, so that the whole effect can shrink and move as a unit. The pieces' delays and the final
 * shrink are timed against each other, so a change to one may need a change to the others.
 */
#include "games/fantan/views/ParticleManager.h"

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/wire/Cards.h"

namespace Fantan {

using namespace engine;
using Velkor::Sprintf;

namespace {

const std::string kFolder = GameFile("Play/Effect/");

// clang-format off
// The two pictures with words for each kind of effect
constexpr std::pair<int, int> kWords[kEffectKinds] = {{0, 1}, {0, 1}, {0, 1}, {0, 1}, {2, 3}, {4, 5}, {6, 2}, {7, 1}};
// One point for each rank, from left to right along an arch.
constexpr Vec2 kCardPoints[kRanks] = {{0.390f, 0.573f}, {0.401f, 0.609f}, {0.415f, 0.641f}, {0.432f, 0.666f}, {0.456f, 0.684f},
                                      {0.480f, 0.695f}, {0.500f, 0.698f}, {0.527f, 0.695f}, {0.551f, 0.687f}, {0.572f, 0.666f},
                                      {0.589f, 0.641f}, {0.600f, 0.609f}, {0.608f, 0.573f}};
constexpr Vec2 kEndPoints[kSeats] = {{0.5f, 0.05f}, {0.879f, 0.78f}, {0.5f, 0.9f}, {0.12f, 0.78f}};
// clang-format on

/// A picture that appears after `delay` seconds, and then runs `motion`.
struct Piece {
    // Also serves as the node's name.
    std::string picture;
    Vec2 place;
    ui::Look look;
    float delay;
    // Null for the cards, which only appear.
    Action* motion;
};

std::vector<Piece> PiecesOf(int kind) {
    // An unknown kind gets the words of kind 0. Kind 4 has the pair 2 and 3, and so uses
    // "FTSuccess_Word_02.png" and "FTSuccess_Word_03.png".
    const auto [first, second] = kWords[kind >= 0 && kind < kEffectKinds ? kind : 0];
    const auto word = [](int number) { return Sprintf("FTSuccess_Word_%02d.png", number); };
    // Each call makes new actions, so that the two ribbons don't share one.
    const auto unfold = [] { return Together({RotateTo(0.2f, 0), ScaleTo(0.2f, 1)}); };
    const std::string emblem = Sprintf("FTSuccess_Flower_%02d.png", kind);
    // clang-format off
    std::vector<Piece> pieces = {
        {"FTSuccess_Light.png",        ui::kCentre,      {},                                                                     1.125f, RotateBy(1, 90)},
        {"FTSuccess_Circle.png",       ui::kCentre,      {.scale = 1.5f},                                                        1.125f, Sequence({ScaleTo(0.2f, 1.1f), ScaleTo(0.1f, 1)})},
        {"FTSuccess_Bg.png",           ui::kCentre,      {.scale = 0.8f, .z = 10},                                               0,      ScaleTo(0.1f, 1)},
        {word(first),                  {0.458f, 0.313f}, {.scale = 5, .z = 100},                                                 0,      ScaleTo(0.2f, 1)},
        {word(second),                 {0.542f, 0.313f}, {.scale = 5, .z = 100},                                                 0.2f,   ScaleTo(0.2f, 1)},
        {emblem,                       {0.500f, 0.313f}, {.scale = 5, .z = 150},                                                 0.4f,   ScaleTo(0.2f, 0.5f)},
        {"FTSuccess_Left_Ribbon.png",  {0.469f, 0.297f}, {.anchor = ui::kRightBottom, .scale = 0.5f, .rotation = 60, .z = 50},   0.4f,   unfold()},
        {"FTSuccess_Right_Ribbon.png", {0.531f, 0.297f}, {.anchor = ui::kLeftBottom, .scale = 0.5f, .rotation = -60, .z = 50},   0.4f,   unfold()},
        {"FTSuccess_Dragon.png",       {0.492f, 0.563f}, {.scale = 0.1f, .z = 80},                                               0.825f, ScaleTo(0.2f, 1)},
    };
    // clang-format on
    for (int rank = 0; rank < kRanks; ++rank)
        pieces.push_back(
            {Sprintf("FTSuccess_Card%02d.png", rank), kCardPoints[rank], {.z = 10 + rank}, 0.5f + 0.025f * (rank + 1), nullptr});
    return pieces;
}

}

void ParticleManager::ShowFTParticle(int view, int kind, Callback<void()> onFinish) {
    Node* effect = Node::Create();
    for (const Piece& piece : PiecesOf(kind)) {
        Node* node = ui::Make({piece.picture, ui::Picture, piece.picture, "", {}, piece.look}, kFolder);
        node->SetPosition(DisplayFix::Percent(piece.place));
        // Pieces with a delay stay hidden until `ShowNode` runs after it.
        node->SetVisible(piece.delay == 0);
        node->RunAction(Sequence({Delay(piece.delay), ShowNode(), piece.motion}));
        effect->AddChild(node, piece.look.z);
    }
    // Scaling to 0 pulls the pieces towards the origin of `effect`, while this origin moves to the
    // seat. `view` must be a valid seat, as it isn't checked here.
    Action* shrink = Together({ScaleTo(0.3f, 0), MoveTo(0.3f, DisplayFix::Percent(kEndPoints[view]))});
    // `onFinish` runs after 2.125 + 0.3 seconds, just before the node is removed.
    effect->RunAction(Sequence({Delay(2.125f), shrink, Call([onFinish] { onFinish(); }), RemoveSelf()}));
    AddChild(effect, 0, "feat");
}

}
