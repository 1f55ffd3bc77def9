/*
 * Plays the sounds and the animation for a winning hand, then clears itself away. `ShowWinEffect`
 * sorts the hand into one of three groups; each builds its sprites as children, starts their
 * actions and returns how long the whole thing lasts. That duration drives a single delayed
 * `HideWinEffect`, which empties the node. Since `IsIdle` just counts children, everything an
 * effect shows has to hang below this node and be gone at the end.
 */
#include "games/fpk/views/WinEffect.h"

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "games/fpk/views/Assets.h"
#include "ui/layout/DisplayFix.h"

namespace FPK {

using namespace engine;
using PvMobile::DisplayFix;
using Velkor::Sprintf;

namespace {

constexpr Vec2 kCentre{0.5f, 0.5f};

constexpr const char* kVoices[] = {"Halcy5PK_Voice_B1pair.mp3",   "Halcy5PK_Voice_2pair.mp3",  "Halcy5PK_Voice_3Kind.mp3",
                                   "Halcy5PK_Voice_Straight.mp3", "Halcy5PK_Voice_Flush.mp3",  "Halcy5PK_Voice_FHouse.mp3",
                                   "Halcy5PK_Voice_4Kind.mp3",    "Halcy5PK_Voice_SFlush.mp3", "Halcy5PK_Voice_5Kind.mp3",
                                   "Halcy5PK_Voice_RFlush.mp3"};  // by `FPK_KIND_OF_ODDS`, beginning with the big pair

// clang-format off
constexpr Vec2 kFlushPlaces[] = {{0.299f, 0.7313f}, {0.3937f, 0.8141f}, {0.5f, 0.8406f}, {0.6063f, 0.8141f}, {0.701f, 0.7313f}};
// One line for each letter, with the three points it passes on its way outwards. The first and
// last lines mirror each other around x = 0.5, as do the middle two: 0.2511 and 0.7489 add up to
// 1.
constexpr Vec2 kLetterWays[][3] = {
    {{0.2511f, 0.5219f}, {0.2375f, 0.5125f}, {0.225f,  0.4984f}},
    {{0.3563f, 0.5414f}, {0.3448f, 0.5352f}, {0.3271f, 0.5305f}},
    {{0.6437f, 0.5414f}, {0.6552f, 0.5352f}, {0.6729f, 0.5305f}},
    {{0.7489f, 0.5219f}, {0.7625f, 0.5125f}, {0.775f,  0.4984f}},
};
// clang-format on

Action* GoTo(float seconds, Vec2 place) { return MoveTo(seconds, DisplayFix::Percent(place)); }

}

void WinEffect::ShowWinEffect(const FPK_WIN_INFO& win) {
    // Also stops the delayed hiding of an earlier effect, which would otherwise remove the new one
    // too soon.
    HideWinEffect();
    if (win.kind == FPK_ODDS_NONE) return;
    PlayOwnSound("HalcyFPK_Music_PrizeLeastl.mp3");
    // Five jokers end here with the jingle only. It also keeps the index below within the ten
    // voices: a big pair gives 0, a royal flush 9.
    if (win.kind > FPK_ODDS_ROYAL_FLUSH) return;
    PlayOwnSound(std::string("Voice/") + kVoices[win.kind - FPK_ODDS_BIG_PAIR]);

    const bool isOfAKind = win.kind == FPK_ODDS_FOUR_OF_A_KIND || win.kind == FPK_ODDS_FIVE_OF_A_KIND;
    // Hands up to a full house use the band. What is left after four and five of a kind is the
    // straight flush and the royal flush.
    const float seconds = win.kind <= FPK_ODDS_FULL_HOUSE ? ShowOnBand(win.kind) : isOfAKind ? ShowOfAKind(win) : ShowFlush(win);
    RunAction(Sequence({Delay(seconds), Call({this, &WinEffect::HideWinEffect})}));
}

void WinEffect::HideWinEffect() {
    // The sprites' own actions go with the children; this stops the timer that runs on the node
    // itself.
    StopAllActions();
    RemoveAllChildren();
}

// --- Pieces

Node& WinEffect::Add(const std::string& picture, Vec2 place) {
    Sprite* sprite = Sprite::Create(GameFile("Effect/" + picture));
    sprite->SetPosition(DisplayFix::Percent(place));
    AddChild(sprite, 0, picture);
    return *sprite;
}

Node& WinEffect::AddBand() {
    Node& band = Add("EffectBG.png", kCentre);
    // Stretches the picture to the full width: one of 360 on a width of 720 gets a scale of 2. The
    // lower bound of 1 avoids a division by zero if the picture has no size.
    band.SetScaleX(DisplayFix::GetParentSize(nullptr).width / std::max(band.ContentSize().width, 1.f));
    return band;
}

void WinEffect::CoverScreen() {
    Node& band = AddBand();
    band.SetScaleY(DisplayFix::GetParentSize(nullptr).height / std::max(band.ContentSize().height, 1.f));
}

Node& WinEffect::AddTitle(FPK_KIND_OF_ODDS kind, Vec2 place) {
    Node& title = Add(Sprintf("FPK_Effect_%d.png", int{kind}), place);
    title.SetScaleY(0);
    return title;
}

// --- Groups of hands

float WinEffect::ShowOnBand(FPK_KIND_OF_ODDS kind) {
    Node& band = AddBand();
    // Keeps the width and brings the band to a height of 246, whatever the picture's own height: a
    // picture 82 high ends at a scale of 3.
    band.RunAction(ScaleTo(0.112f, band.ScaleX(), 246 / std::max(band.ContentSize().height, 1.f)));
    Node& title = AddTitle(kind, kCentre);
    // The title begins as wide as the band's scale makes it and without height, then springs to
    // its normal size.
    title.SetScaleX(band.ScaleX());
    title.RunAction(ElasticOut(ScaleTo(0.5f, 1)));
    // Pairs and three of a kind stay for 1.5 seconds, straight, flush and full house for 1.3.
    return 0.5f + (kind < FPK_ODDS_STRAIGHT ? 1 : 0.8f);
}

float WinEffect::ShowOfAKind(const FPK_WIN_INFO& win) {
    CoverScreen();
    // The node was emptied before this effect, so its first child is the band that `CoverScreen`
    // has just added. Nothing may be added ahead of it.
    const float bandScale = Children().front()->ScaleX();
    Node& title = AddTitle(win.kind, kCentre);
    title.SetScaleX(bandScale);
    title.RunAction(ElasticOut(ScaleTo(0.43f, 1), 0.75f));
    Node& figure = Add(Sprintf("FPK_R%d.png", int{win.detail}), {});
    // As a child of the title, the figure grows along with it. Its place is a share of the title's
    // size, so it is set only after the move.
    title.AddChild(&figure);
    figure.SetPosition(DisplayFix::Percent(&title, {0.5f, 0.7f}));
    // Each letter needs 0.23 + 0.13 + 0.4 = 0.76 seconds, which fits into the 1.3 seconds returned
    // below.
    for (int number = 0; const auto& way : kLetterWays)
        Add(Sprintf("FPK_kind_%d.png", ++number), {0.5f, 0.6f})
            .RunAction(Sequence({GoTo(0.23f, way[0]), GoTo(0.13f, way[1]), GoTo(0.4f, way[2])}));
    return 0.43f + 0.87f;
}

float WinEffect::ShowFlush(const FPK_WIN_INFO& win) {
    CoverScreen();
    Node& circle = Add("FPK_Effect_Circle.png", kCentre);
    circle.SetScale(0);
    circle.RunAction(Sequence({Delay(0.1f), ScaleTo(0.41f, 1.17f), Together({ScaleTo(0.12f, 1.266f), FadeOut(0.12f)})}));

    constexpr float kLightY = 0.5672f;
    // For a royal flush the lights stop further out, at about 0.196 and 0.805 instead of 0.238 and
    // 0.763.
    const float further = win.kind == FPK_ODDS_ROYAL_FLUSH ? 0.0422f : 0;
    for (const bool isLeft : {false, true}) {
        auto& light = static_cast<Sprite&>(Add("FPK_Effect_Side.png", {isLeft ? -0.0391f : 1.0391f, kLightY}));
        light.SetFlipped(isLeft, false);
        light.RunAction(Sequence({GoTo(0.2f, {isLeft ? 0.238f - further : 0.763f + further, kLightY}), ScaleTo(0.07f, 1, 1.5f),
                                  ElasticOut(ScaleTo(0.13f, 1), 0.01f)}));
    }

    Node& title = AddTitle(win.kind, {0.5f, 0.3461f});
    // With the anchor on its lower edge, the title rises from there instead of growing both ways
    // from its middle.
    title.SetAnchor(0.5f, 0);
    title.RunAction(ElasticOut(ScaleTo(0.3f, 1), 0.7f));

    for (const Vec2 place : kFlushPlaces) {
        Node& suit = Add(Sprintf("FPK_flush_%d.png", int{win.detail}), kCentre);
        // Invisible at first, so the five suits don't lie on the circle before their delay is
        // over.
        suit.SetScale(0);
        suit.RunAction(Sequence({Delay(0.25f), Together({GoTo(0.26f, place), ScaleTo(0.05f, 1)})}));
    }
    // The first three terms are the circle's delay, growth and fading, the longest chain here. The
    // last keeps the finished picture for another 0.67 seconds.
    return 0.1f + 0.41f + 0.12f + 0.67f;
}

}
