/*
 * Composes the animated pictures that announce a pile, a special hand or an event of the showdown.
 * Most effects are tables of `Piece` values; `Compose` turns them into sprites through
 * `AddSprite`, which also starts their motions. `GetEffectByType` picks a short effect that
 * shrinks at its end, while `GetSpecialEffect` picks a richer one, to which `Celebrate` usually
 * adds the cards and a banner. Both choose by ranges of `ShowCardType`, so the order of that enum
 * is part of their logic.
 */
#include "games/zavir13/views/showdown/EffectManager.h"

#include <charconv>
#include <cstdio>
#include <map>

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/CardManager.h"
#include "ui/motion/SheetLoan.h"

namespace Zavir13 {

using namespace engine;

namespace {

/// Converts fractions of `kLayoutSize` to points.
Vec2 At(Vec2 fractions) { return DisplayFix::Points(kLayoutSize).At(fractions.x, fractions.y); }

// --- Motions. `side` is -1 for a mirror image.

using Motion = Action* (*)(Node& sprite, float side);

// Hides the sprite at once, when the action is made and not when it runs, so nothing flashes up
// before the fade begins.
Action* Appear(Node& sprite, float seconds) {
    sprite.SetOpacity(0);
    return FadeIn(seconds);
}

// Runs one `ScaleTo` after the other, so the total time is `secondsEach` times the number of
// scales: four steps of 0.25 take 1 second.
Action* Scales(float secondsEach, std::initializer_list<float> scales) {
    std::vector<Action*> steps;
    for (const float scale : scales) steps.push_back(ScaleTo(secondsEach, scale));
    return Sequence(steps);
}

// A `Motion` is a plain function pointer and can't carry a duration, so the time is a template
// argument: `FadesIn<300>` fades in over 0.3 seconds.
template <int kMilliseconds>
Action* FadesIn(Node& sprite, float) {
    return Appear(sprite, kMilliseconds / 1000.0f);
}

// Shrinks first, overshoots and settles at 2, the scale that `AddSprite` gives to every sprite.
Action* Pops(Node&, float) { return Scales(0.25f, {0.2f, 2.2f, 1.8f, 2}); }
Action* PopsHigher(Node&, float) { return Scales(0.25f, {0.2f, 2.4f, 1.8f, 2}); }
// The target is absolute, so `side` must mirror it: the original goes to x = -0.066, its mirror
// image to 0.066.
Action* Drifts(Node& sprite, float side) { return Together({MoveTo(0.8f, At({-0.066f * side, -0.0625f})), Appear(sprite, 0.8f)}); }
// The first step takes only 0.01 seconds and so acts as a jump to a wide, flat shape, which is
// held and then drawn together.
Action* Opens(Node&, float) { return Sequence({ScaleTo(0.01f, 12, 1.2f), Delay(0.22f), ScaleTo(0.23f, 1.8f, 2.2f)}); }
Action* Gleams(Node& sprite, float) { return Sequence({Appear(sprite, 0.3f), Delay(0.6f), FadeOut(0.12f)}); }
Action* Twinkles(Node&, float) { return Blink(2.5f, 8); }
// The 0.56 seconds match `Dims`, so in `kMonsters` the light fades out while the picture fades in,
// and the two halves part afterwards.
Action* Parts(Node& sprite, float side) { return Sequence({Appear(sprite, 0.56f), MoveTo(0.2f, At({-0.137f * side, 0}))}); }
Action* Dims(Node&, float) { return FadeOut(0.56f); }
Action* Swings(Node&, float side) { return RotateTo(0.2f, -50 * side); }
// Turns to 0 from the rotation in the table, which `AddSprite` has already set: -20 for the left
// wing, 20 for its mirror image.
Action* Unfolds(Node& sprite, float) { return Sequence({Appear(sprite, 0.1f), RotateTo(0.4f, 0)}); }
Action* FliesAtUs(Node& sprite, float) { return Sequence({Together({ScaleTo(0.2f, 4), Appear(sprite, 0.2f)}), Scales(0.2f, {1.8f, 2})}); }

// Replaces the horizontal scale of 2 with the layout's width, so a picture one point wide would
// cover it. There is nothing to run, hence the null, which `AddSprite` accepts.
Action* Spans(Node& sprite, float) {
    sprite.SetScaleX(kLayoutSize.width);
    return nullptr;
}

// The two scalings take 0.66 seconds and end before the fade-in of 0.76; with the fade-out the
// whole lasts 1 second.
Action* Ripples(Node& sprite, float) {
    return Sequence({Together({Appear(sprite, 0.76f), Sequence({ScaleTo(0.1f, 0.2f), ScaleTo(0.56f, 4)})}), FadeOut(0.24f)});
}

Action* Whirls(Node& sprite, float) {
    Action* grows = Sequence({ScaleTo(0.01f, 0.2f), Scales(0.25f, {1.6f, 2})});
    return Sequence({Together({grows, Appear(sprite, 0.51f), RotateBy(0.51f, 720)}), Repeat(RotateBy(0.51f, 720), 3), FadeOut(0.24f)});
}

Action* Announces(Node& sprite, float) {
    return Sequence({Together({ScaleTo(0.25f, 0.4f), Appear(sprite, 0.25f)}), Scales(0.25f, {2.3f, 1.8f, 2})});
}

// --- Pieces

enum Sides { Plain, Flipped, Both };  // `Both` adds a mirror image on the other side of the middle

// One sprite of an effect. The tables below fill the fields by position, so a new field belongs at
// the end. `place` is a fraction of `kLayoutSize`, measured from the origin of the effect.
struct Piece {
    std::string picture;
    Vec2 place = {};
    // If null, the sprite stays still.
    Motion motion = nullptr;
    Sides sides = Plain;
    float rotation = 0;
    Vec2 anchor = ui::kCentre;
};
using Pieces = std::vector<Piece>;

// clang-format off
const Piece kBlackBackground{"BigcardEffect/blackBgPNG.png",     {}, Spans};
// `kLevelI` and `kHomeRun` copy the shared pieces during start-up, so these must be defined above
// both tables.
const Piece kCircleLight    {"BigcardEffect/CircleLightPNG.png", {}, Ripples};
const Piece kTurningLight   {"BigcardEffect/TurnLightPNG.png",   {}, Whirls};

const Pieces kLevelI = {
    kBlackBackground,
    {"BigcardEffect/SoptlightPNG.png",         {},                  Opens},
    kCircleLight,
    kTurningLight,
    {"BigcardEffect/RedRibbon-Left-Light.png", {-0.21f, 0},         Gleams,       Both},
    {"BigcardEffect/RedRibbon-Left.png",       {-0.21f, 0},         FadesIn<300>, Both},
};
const Pieces kLevelII = {
    {"BigcardEffect/DoubleCirclePNG.png",      {-0.093f,  0.025f},  FadesIn<560>, Both},
    {"BigcardEffect/LittleFlash.png",          {-0.175f,  0},       Twinkles,     Both},
    {"BigcardEffect/LittleFlash.png",          {-0.16f,   0.131f},  Twinkles,     Both},
    {"BigcardEffect/LittleFlash.png",          {-0.1125f, 0.228f},  Twinkles,     Both},
    {"BigcardEffect/LittleFlash.png",          { 0,       0.29f},   Twinkles},
};
// The pieces have no motions of their own, because `GetPhoenix` fades and moves the bird as a
// whole.
const Pieces kPhoenix = {
    {"Phoenix/PhoenixTail.png",                {-0.046f, -0.406f},  nullptr,      Plain,  45},
    {"Phoenix/PhoenixTail.png",                {-0.052f, -0.468f},  nullptr,      Plain,  20},
    {"Phoenix/PhoenixTail.png",                { 0,      -0.5f}},
    {"Phoenix/PhoenixTail.png",                { 0.052f, -0.468f},  nullptr,      Plain, -20},
    {"Phoenix/PhoenixTail.png",                { 0.093f, -0.406f},  nullptr,      Plain, -45},
    {"Phoenix/PhoenixHead.png",                { 0,       0.031f}},
    {"Phoenix/PhoenixWing_Left.png",           {-0.062f,  0},       nullptr,      Both},
};
const Pieces kMonsters = {
    {"leftMonster_pic.png",                    {-0.045f,  0},       Parts,        Both},
    {"leftMonster_light.png",                  {-0.045f,  0},       Dims,         Both},
};
// The bats are two entries and not one with `Both`, since that would mirror only x, and the second
// bat also stands lower.
const Pieces kHomeRun = {
    kBlackBackground,
    kCircleLight,
    {"bat.png",                                {-0.025f, -0.1968f}, Swings,       Plain,   0, ui::kRightBottom},
    {"bat.png",                                { 0.083f, -0.312f},  Swings,       Flipped, 0, ui::kRightBottom},
    kTurningLight,
    {"Phoenix/PhoenixWing_Left.png",           {-0.0729f, 0.0375f}, Unfolds,      Both,  -20},
    {"baseballPNG.png",                        { 0,       0.0156f}, FliesAtUs},
};

// Both clouds start at x = 0, one on top of the other, and `Drifts` separates them.
const Piece kClouds{"left_cloud.png",          { 0,      -0.062f},  Drifts,       Both};
const Piece kBrush {"brush_pic.png",           {-0.0416f,-0.0312f}, FadesIn<500>};
// Types listed here get the brush and this picture behind their banner; `GetEffectByType` looks
// here before it tests the ranges.
const std::map<ShowCardType, Piece> kDecorations = {
    {PACK_FOUR_OF_A_KIND,      {"chineseFan_pic.png", {},                   PopsHigher}},
    {PACK_GRAND_STRAIGHT,      {"straight_flush.png", {},                   PopsHigher}},
    {SHOW_MID_PILE_FULL_HOUSE, {"fullhouse_pic.png",  {-0.0333f, -0.0156f}, PopsHigher}},
    {SHOW_FIRST_PILE_TRIPLE,   {"three_coins.png",    { 0.0083f,  0.0062f}, PopsHigher}},
};

/// Pictures by type. Null means "pair.png": for a pair, and for types whose banner is never shown, such as a dragon.
constexpr const char* kBanners[] = {
    nullptr,                      nullptr,                   "two_pair.png",             "three_of_kind.png",
    "straight.png",               "flush.png",               "full_house.png",           "four_of_kind.png",
    "straight_flush_word.png",    "three_flush.png",         "three_straight.png",       "six_pairs.png",
    "five_pairs_and_triples.png", "four_triples.png",        "alike_color.png",          "allsmall.png",
    "allbig.png",                 "triple_partition.png",    "three_grand_straight.png", "twelve_king.png",
    nullptr,                      nullptr,                   nullptr,                    "mid_pile_fullhouse.png",
    "first_pile_triple.png",      "double_monster_boo.png",  "home_run.png",
};
// Catches a missing or extra entry, but not a wrong order: the type is the index into the table.
static_assert(std::size(kBanners) == SHOW_HOME_RUN + 1);

// Rows of 3, 5 and 5 cards, 0.081 apart in the middle column. The outer cards sit lower and are
// tilted outwards, so each row looks like a fan.
constexpr struct { Vec2 place; float rotation; } kCardPlaces[kHandSize] = {
                               {{-0.052f, -0.009f}, -7}, {{0,  0},      0}, {{0.052f, -0.009f}, 7},
    {{-0.104f, -0.109f}, -15}, {{-0.052f, -0.090f}, -7}, {{0, -0.081f}, 0}, {{0.052f, -0.090f}, 7}, {{0.104f, -0.109f}, 15},
    {{-0.104f, -0.190f}, -15}, {{-0.052f, -0.171f}, -7}, {{0, -0.162f}, 0}, {{0.052f, -0.171f}, 7}, {{0.104f, -0.190f}, 15},
};
// clang-format on

void AddSprite(Node& effect, const Piece& piece, Vec2 place, bool flipped) {
    // Mirrors the rotation, the picture and the motion, but not the place, which the caller must
    // pass already mirrored.
    const float side = flipped ? -1 : 1;
    const ui::Look look{.anchor = piece.anchor, .scale = 2, .rotation = piece.rotation * side, .flipX = flipped};
    Node* sprite = ui::Make({piece.picture, ui::Picture, piece.picture, "", {}, look}, kEffectFolder);
    sprite->SetPosition(At(place));
    effect.AddChild(sprite);
    // Runs after scale, rotation and place have been set, because a motion may change the sprite
    // directly, as `Spans` and `Appear` do.
    if (Action* action = piece.motion ? piece.motion(*sprite, side) : nullptr) sprite->RunAction(action);
}

Node* Compose(std::initializer_list<Pieces> layers) {
    Node* effect = Node::Create();
    for (const Pieces& pieces : layers) {
        for (const Piece& piece : pieces) {
            AddSprite(*effect, piece, piece.place, piece.sides == Flipped);
            // A piece at x = -0.21 gets its mirror image at 0.21, at the same height.
            if (piece.sides == Both) AddSprite(*effect, piece, {-piece.place.x, piece.place.y}, true);
        }
    }
    return effect;
}

Piece Banner(ShowCardType type, Motion motion, Vec2 place = {}) { return {"words/" + EffectManager::GetBannerByType(type), place, motion}; }
Piece SpecialBanner(ShowCardType type) { return Banner(type, Announces, {0, -0.1375f}); }

// Shrinks the whole effect to 0.75 after the delay. The callers choose a delay that lets the
// motions finish first: `Pops` takes 1 second and gets 1, `FadesIn<800>` takes 0.8 and gets 1.5.
Node* PileEffect(const Pieces& pieces, float shrinksAfter) {
    Node* effect = Compose({pieces});
    effect->RunAction(Sequence({Delay(shrinksAfter), ScaleTo(0.2f, 0.75f)}));
    return effect;
}

Node* GetSpecialCards(const DEALLPUTCARD& arrangement) {
    Node* cards = Node::Create();
    const Hand places = PlacesOf(arrangement);
    for (int index = 0; index < kHandSize; ++index) {
        Node* card = CardManager::GetCardSprite(places[index]);
        card->SetScale(0.882f);
        card->SetPosition(At(kCardPlaces[index].place));
        card->SetRotation(kCardPlaces[index].rotation);
        cards->AddChild(card);
    }
    // Raises all rows together, so the middle cards end up at heights of 0.168, 0.087 and 0.006.
    cards->SetPosition(At({0, 0.168f}));
    return cards;
}

Node* GetPhoenix() {
    Node* phoenix = Compose({kPhoenix});
    // The fade acts on the parent, which has no picture itself, so its opacity has to reach the
    // children.
    phoenix->SetPassesOpacity(true);
    phoenix->SetPosition(At({0, 0.2f}));
    phoenix->RunAction(Sequence({Appear(*phoenix, 0.56f), Delay(0.8f), MoveTo(0.2f, At({0, 0.243f}))}));
    return phoenix;
}

// Adds the cards and the banner to `ground` and returns the same node, so that the callers can
// pass on the result directly.
Node* Celebrate(Node* ground, ShowCardType type, const DEALLPUTCARD& cards) {
    ground->AddChild(GetSpecialCards(cards));
    ground->AddChild(Compose({{SpecialBanner(type)}}));
    return ground;
}

bool IsAmong(ShowCardType type, ShowCardType first, ShowCardType last) { return type >= first && type <= last; }

}

std::string EffectManager::GetBannerByType(ShowCardType type) {
    // The range is tested before the table is read, so negative types and types beyond the table
    // also end up with "pair.png".
    return type >= 0 && type < std::ssize(kBanners) && kBanners[type] ? kBanners[type] : "pair.png";
}

Node* EffectManager::GetEffectByType(ShowCardType type) {
    if (type == PACK_SINGLE) return PileEffect({{"words/wulong.png", {}, Pops}}, 1);
    if (const auto decoration = kDecorations.find(type); decoration != kDecorations.end())
        return PileEffect({kBrush, decoration->second, Banner(type, FadesIn<800>)}, 1.5f);
    // Types outside these ranges get an empty node, so the caller receives a node in every case.
    const bool isNamed = IsAmong(type, PACK_PAIRS, PACK_FULL_HOUSE) || IsAmong(type, PACK_FIVE_PAIRS_AND_TRIPLES, PACK_TWELVE_KING) ||
                         IsAmong(type, SHOW_DOUBLE_MONSTER, SHOW_HOME_RUN);
    return isNamed ? PileEffect({kClouds, Banner(type, Pops)}, 1) : Node::Create();
}

Node* EffectManager::GetSpecialTypeI(ShowCardType type, const DEALLPUTCARD& cards) { return Celebrate(Compose({kLevelI}), type, cards); }

Node* EffectManager::GetSpecialTypeII(ShowCardType type, const DEALLPUTCARD& cards) {
    return Celebrate(Compose({kLevelI, kLevelII}), type, cards);
}

// The phoenix is added before `Celebrate`, and so comes ahead of the cards and the banner in the
// list of children.
Node* EffectManager::GetSpecialTypeIII(ShowCardType type, const DEALLPUTCARD& cards) {
    Node* ground = Compose({kLevelI, kLevelII});
    ground->AddChild(GetPhoenix());
    return Celebrate(ground, type, cards);
}

Node* EffectManager::GetDoubleMonster(const DEALLPUTCARD& cards) {
    return Celebrate(Compose({kLevelI, kMonsters}), SHOW_DOUBLE_MONSTER, cards);
}

Node* EffectManager::GetHomeRun() { return Compose({kHomeRun, {SpecialBanner(SHOW_HOME_RUN)}}); }

Node* EffectManager::GetSpecialEffect(ShowCardType type, const DEALLPUTCARD& cards) {
    // The ranges don't overlap, and each selects a richer composition than the one before: level
    // I, then level II on top of it, then the phoenix as well. The home run takes no cards, and
    // other types give an empty node.
    if (IsAmong(type, PACK_THREE_SAME_FLOWER, PACK_SIX_PAIRS)) return GetSpecialTypeI(type, cards);
    if (IsAmong(type, PACK_FIVE_PAIRS_AND_TRIPLES, PACK_ALL_BIG)) return GetSpecialTypeII(type, cards);
    if (IsAmong(type, PACK_TRIPLE_PARTITION, PACK_TWELVE_KING)) return GetSpecialTypeIII(type, cards);
    if (type == SHOW_DOUBLE_MONSTER) return GetDoubleMonster(cards);
    return type == SHOW_HOME_RUN ? GetHomeRun() : Node::Create();
}

Sprite* EffectManager::GetAnimationByDesc(const AnimationDesc& descriptor) {
    int number = 1;
    const std::string& text = descriptor.number;
    // If the text doesn't start with a number, `from_chars` leaves `number` at 1, so after the
    // message the first frame is used. "12ab" is accepted and gives 12.
    if (std::from_chars(text.data(), text.data() + text.size(), number).ec != std::errc())
        std::fputs(" LoadRoleWithAction error! ", stderr);
    // The sheet is added before the sprite asks for its frame, and the loan lasts until the sprite
    // has been created.
    PvMobile::SheetLoan sheet;
    sheet.Add(descriptor.sheet);
    return Sprite::Create(Velkor::FillText(descriptor.frameFormat, number));
}

}
