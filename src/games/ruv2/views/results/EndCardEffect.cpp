/*
 * Plays a timed scene over the table for a won or lost round. `LastHandEffect` clears the node,
 * darkens the background and starts one of two branches, whose steps are actions queued at once
 * with their own delays. Later steps such as `ShowShader` and `OnShowRift` are started by
 * callbacks inside those sequences, so changing one duration shifts what follows it. Both branches
 * finish by calling `OnEffectEnd`, which is what turns `IsPlaying` false again.
 */
#include "games/ruv2/views/results/EndCardEffect.h"

#include "core/Random.h"
#include "engine/Loop.h"
#include "engine/tree/Layer.h"
#include "games/ruv2/views/Assets.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace Ruv2 {

using namespace engine;

namespace {

// A height as a fraction of the screen; being negative, it lies under the bottom edge. The stone
// halves and the gravel both fall to it.
constexpr float kBelowScreen = -0.312f;
constexpr Vec2 kFlashes[] = {{0.735f, 0.687f}, {0.27f, 0.39f}, {0.708f, 0.328f}};
// Rotation and place of each cloud.
constexpr std::pair<float, Vec2> kHazes[] = {{0, {0.125f, 0}}, {-30, {0.395f, -0.062f}}, {0, {0.604f, -0.078f}}, {0, {0.875f, -0.031f}}};
constexpr std::pair<float, Vec2> kGravel[] = {{0.7f, {0.506f, 0.5f}}, {0.6f, {0.529f, 0.45f}}};  // delay and place

// `WinnerEffect` picks from these pictures at random, while `ShowShader` lights them in this
// order. `x` is a fraction of the win text's width, not of the screen.
constexpr struct {
    const char* picture;
    float x, delay;
} kSuits[] = {{"diamond.png", 0.22f, 0}, {"spade.png", 0.41f, 0.25f}, {"club.png", 0.6f, 0.4f}, {"heart.png", 0.79f, 0.65f}};

Sprite* Add(Node& parent, const char* picture, Vec2 position) { return AddPicture(parent, GameFile("LastHand/") + picture, position); }

// Keeps the node hidden until its delay has passed; otherwise it would stand still on the screen
// while waiting. `then` starts only once the node is shown.
void ShowLater(Node& node, float delay, Action* then) {
    node.SetVisible(false);
    node.RunAction(Sequence({Delay(delay), ShowNode(), then}));
}

}

// Children of an earlier run are removed first, so the effect can be started again on the same
// node.
void EndCardEffect::LastHandEffect(bool isWin, bool homeRun, bool clubThree) {
    RemoveAllChildren();
    m_isPlaying = true;
    ColourLayer* mask = ColourLayer::Create({0, 0, 0, 0});
    mask->RunAction(FadeTo(0.25f, 150));
    AddChild(mask);
    isWin ? ShowWin() : SetLoseAction();

    const std::string outcome = isWin ? "Win" : "Lose";
    // A home run or club three delays the speech to 0.65 s whatever the outcome. Otherwise it is
    // 0.25 s for a win and 0.5 s for a loss, the moment the stone halves arrive.
    const float delay = homeRun || clubThree ? 0.65f : isWin ? 0.25f : 0.5f;
    mask->RunAction(Sequence({Delay(delay), Table::Sound("CommonResource/Speech/Sound" + outcome + ".mp3"),
                              Call([outcome] { PlayCommonMusic("Music" + outcome + ".mp3"); })}));
}

// --- Won

void EndCardEffect::ShowWin() {
    // The flashes start at 0.5, 0.7 and 0.9 s and take 1.5 s each, so the last is gone at 2.4 s,
    // before the text ends the effect.
    for (std::size_t i = 0; i < std::size(kFlashes); ++i)
        ShowLater(*Add(*this, "WinFlash.png", OnScreen(kFlashes[i])), 0.5f + 0.2f * i,
                  Sequence({Together({FadeIn(1), RotateBy(1, 360)}), FadeOut(0.5f)}));
    WinnerEffect();
    Sprite* text = Add(*this, "WinEffect.png", OnScreen(ui::kCentre));
    text->SetScale(0.01f);
    // Grows for 1.2 s, holds for 1 s and fades for 0.5 s, so `IsPlaying` turns false after about
    // 2.7 s.
    text->RunAction(Sequence({ElasticInOut(ScaleTo(1.2f, 1), 0.75f), Call({this, &EndCardEffect::ShowShader}), Delay(1), FadeOut(0.5f),
                              Call({this, &EndCardEffect::OnEffectEnd})}));
}

// Drops one suit every 0.1 s. The last starts at 1.9 s and lands at 2.9 s, slightly after
// `OnEffectEnd`. Each removes itself after its fall, so none pile up below the screen.
void EndCardEffect::WinnerEffect() {
    constexpr int kFalling = 20;
    const Size screen = Screen::VisibleSize();
    for (int i = 0; i < kFalling; ++i) {
        const float x = Screen::VisibleOrigin().x + Velkor::GenRandomUint(0, static_cast<std::uint32_t>(screen.width) - 1);
        Sprite* suit = Add(*this, kSuits[Velkor::GenRandomUint(0, std::size(kSuits) - 1)].picture, {});
        suit->SetLocalZ(1);
        suit->SetScale(0.4f);
        suit->SetPosition(x, screen.height + suit->ContentSize().height);
        suit->RunAction(Sequence({Delay(0.1f * i), Together({Turn(1, 0, 720), MoveTo(1, {x, -20})}), RemoveSelf()}));
    }
}

void EndCardEffect::ShowShader(Node* winText) {
    // Lights are children of the win text and placed by fractions of its size, so they stay
    // aligned with it. Opacity 0 hides them during their delay.
    const auto blink = [winText](const char* picture, Vec2 place, float delay, float in, float out) {
        Sprite* light = Add(*winText, picture, PvMobile::DisplayFix::Percent(winText, place));
        light->SetOpacity(0);
        light->RunAction(Sequence({Delay(delay), FadeIn(in), FadeOut(out)}));
        return light;
    };
    blink("YouWin_shader.png", {0.5f, 0.75f}, 0.8f, 0.3f, 0.1f);
    blink("Win_shader.png", {0.5f, 0.2f}, 0.8f, 0.3f, 0.1f);
    // The suits light up one after another, the last from 0.65 to 1.15 s. The two larger lights
    // and the sound begin at 0.8 s, within that run.
    for (const auto& [picture, x, delay] : kSuits) blink(picture, {x, 0.47f}, delay, 0.25f, 0.25f)->SetScale(0.8f);
    winText->RunAction(Sequence({Delay(0.8f), Table::Sound("CommonResource/Sound/SoundWinnerShowText.mp3")}));
}

// --- Lost

void EndCardEffect::SetLoseAction() {
    // Kept in a member because `OnShowRift` adds to it later, from a callback.
    AddChild(m_loseNode = Node::Create());
    for (const bool isLeft : {true, false}) {
        const Vec2 rest = OnScreen(ui::kCentre) + Vec2{(isLeft ? -1 : 1) * Screen::Points(158), 0};
        // Gives nullptr for the right half, so the sounds and callbacks in the shared list happen
        // once rather than twice. `Sequence` therefore has to accept null entries.
        const auto once = [isLeft](Action* action) { return isLeft ? action : nullptr; };
        Sprite* half = Add(*m_loseNode, isLeft ? "LoseEffectLeft.png" : "LoseEffectRight.png", {rest.x, Screen::Points(2000)});
        // Each half drops to half its height below its resting place in 0.5 s and springs up by
        // 0.65 s. The rift opens at 0.75 s, the halves tilt and fall from 1.65 to 2.25 s, and the
        // effect ends at 2.85 s.
        half->RunAction(Sequence({
            MoveTo(0.5f, rest - half->ContentSize().At(0, 0.5f)),
            once(Table::Sound("CommonResource/Sound/SoundBreak.mp3")),
            MoveTo(0.15f, rest),
            Delay(0.1f),
            once(Call({this, &EndCardEffect::OnShowRift})),
            Delay(0.9f),
            RotateTo(0, isLeft ? -15 : 15),
            MoveTo(0.6f, OnScreen({isLeft ? 0.26f : 0.739f, kBelowScreen})),
            Delay(0.6f),
            once(Call({this, &EndCardEffect::OnEffectEnd})),
        }));
    }
    m_loseNode->RunAction(Sequence(
        {Delay(0.9f), Repeat(Table::ToAndFro(0.1f, {0, 3}), 5), Delay(0.15f), Table::Sound("CommonResource/Sound/SoundFall.mp3")}));
    // The clouds appear at 2 s, when the centres of the falling halves are close to the bottom
    // edge.
    for (const auto& [rotation, place] : kHazes) {
        Sprite* haze = Add(*this, "Haze.png", OnScreen(place));
        haze->SetOpacity(50);
        haze->SetRotation(rotation);
        ShowLater(*haze, 2, Sequence({ScaleBy(0.2f, 3), HideNode()}));
    }
}

void EndCardEffect::OnShowRift() {
    Sprite* rift = Sprite::Create();
    rift->SetPosition(OnScreen(ui::kCentre));
    rift->RunAction(Sequence({AnimateSheet(GameFile("LastHand/Rift.plist"), "Rift_%02d.png", 0.1f), Delay(0.5f), HideNode()}));
    // As a child of the stone's node, the rift shakes together with the halves; z 1 puts it in
    // front of them.
    m_loseNode->AddChild(rift, 1);
    for (const auto& [delay, place] : kGravel)
        ShowLater(*Add(*m_loseNode, "Gravel.png", OnScreen(place)), delay, MoveTo(0.9f, OnScreen({place.x, kBelowScreen})));
}

}
