/*
 * Shows the jackpot as a rolling number on a panel whose lights blink while the stake is in range,
 * and starts the large announcement. `m_value` holds the last value given, and a higher one rolls
 * up from there. The announcement is a child of `parentLayer` and runs its own timed actions,
 * apart from the panel's.
 */
#include "ui/effects/JackPotPanel.h"

#include "app/names/SharedNames.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/LabelShadow.h"

namespace PvMobile {

using namespace engine;

namespace {

constexpr float kRollTime = 60;
constexpr int kDigits = 7;

}

bool JackPotPanel::Init(Node* parentLayer, int z, float effectSeconds) {
    m_effectSeconds = effectSeconds;
    m_background = Sprite::Create("Lua/CrossCommonResource/JackPot/JackPot_Bg.png");
    m_background->SetAnchor(0.5f, 1);
    m_background->SetPosition(DisplayFix::Top());
    SetContentSize(m_background->ContentSize());
    AddChild(m_background);
    m_light1 = Sprite::Create("Lua/CrossCommonResource/JackPot/JPPanelLight01.png");
    m_light2 = Sprite::Create("Lua/CrossCommonResource/JackPot/JPPanelLight02.png");
    for (const auto& light : {m_light1, m_light2}) {
        light->SetPosition(DisplayFix::Center(m_background));
        light->SetVisible(false);
        m_background->AddChild(light);
    }

    m_number = RollNumber::Create();
    m_number->SetScale(0.4f);
    // Starts as seven zeros, the same number of digits that the rolls use.
    m_number->Init("CommonResource/BMFont/PvMobileJP.fnt", std::string(kDigits, '0'), AlignX::Centre);
    m_number->SetRollSecond(0, 0, kRollTime, kDigits);
    m_number->SetPosition(DisplayFix::Percent(m_background, {0.745f, 0.61f}));
    m_background->AddChild(m_number);

    m_effect = JackPotEffect::Create();
    m_effect->SetAnchor(0.5f, 0.5f);
    m_effect->SetPosition(DisplayFix::Center());
    if (parentLayer) parentLayer->AddChild(m_effect, z);
    return true;
}

void JackPotPanel::SetJPValue(unsigned value) {
    m_number->DirectSetNumber(value);
    m_value = value;
}

void JackPotPanel::SetJPReNewValue(unsigned value) {
    // Only a rise is rolled. From 5000, a new value of 5600 rolls, while 1000 appears at once, as
    // does an unchanged value.
    if (value <= m_value) return SetJPValue(value);
    m_number->Stop();
    // The roll starts at the previous target, even if the digits hadn't reached it yet when `Stop`
    // was called.
    m_number->SetRollSecond(m_value, value, kRollTime, kDigits);
    m_number->Start();
    m_value = value;
}

void JackPotPanel::SetJPMin(unsigned min, unsigned max) {
    m_min = min;
    m_max = max;
}

// Can be called after every change of the stake: `RunBlink` and `StopBlink` return at once if the
// lights are already in that state, so the sound isn't repeated.
void JackPotPanel::CheckJackPotEffect(unsigned bet) { bet >= m_min && (m_max == 0 || bet <= m_max) ? RunBlink() : StopBlink(); }

void JackPotPanel::RunBlink() {
    if (std::exchange(m_isBlinking, true)) return;
    for (const auto& light : {m_light1, m_light2}) {
        light->StopAllActions();
        light->SetVisible(true);
    }
    // Both rounds last 1.5 seconds, with the half-second pause at the start for one light and at
    // the end for the other, so the shift between them stays.
    m_light1->RunAction(Forever(Sequence({Delay(0.5f), Blink(1, 1), FadeIn(0)})));
    m_light2->RunAction(Forever(Sequence({Blink(1, 1), FadeIn(0), Delay(0.5f)})));
    // Grows and shrinks relative to `m_scale`, so the panel returns to the size from `setScale`:
    // with 0.8 it goes to 0.96 and back to 0.8.
    m_background->RunAction(Sequence({ScaleTo(0.2f, 1.2f * m_scale), ScaleTo(0.15f, m_scale)}));
    PlaySound("Lua/CrossCommonResource/Sound/Sound_FlushFever_Logo.mp3");
}

void JackPotPanel::StopBlink() {
    if (!std::exchange(m_isBlinking, false)) return;
    for (const auto& light : {m_light1, m_light2}) {
        // A blink that is still running could make the light visible again, so it is stopped
        // before the light is hidden.
        light->StopAllActions();
        light->SetVisible(false);
    }
}

void JackPotPanel::ShowJackPotEffect(unsigned amount) {
    JackPotEffect* const effect = m_effect;
    // The actions run on the effect and capture only the effect and the amount, so they don't need
    // the panel once they have started.
    m_effect->RunAction(Sequence(
        {Call({effect, [effect, amount] { effect->Show(amount); }}), Delay(m_effectSeconds), Call({effect, &JackPotEffect::Hide})}));
}

void JackPotPanel::HideJackPotEffect() { m_effect->StopAllActions(); }

// Scales the background, which carries the lights and the number with it. The jump from `RunBlink`
// has to be stopped first, because it would end at the old scale.
void JackPotPanel::setScale(float scale) {
    m_scale = scale;
    m_background->StopAllActions();
    m_background->SetScale(scale);
}

// `pixelSize` is converted to points, and `place` is a fraction of the parent's size. The label is
// already added to `parent` when it is returned, so the caller must not add it again.
LabelShadow* JackPotPanel::CreateLabel(const std::string& text, int pixelSize, Rgb colour, Node* parent, Vec2 place, Vec2 anchor) {
    auto* label =
        LabelShadow::Create(text, {}, AlignX::Centre, FONT_CHINESE, Screen::Points(static_cast<float>(pixelSize)), colour, kBlack, {0, -2});
    label->SetAnchor(anchor);
    label->SetPosition(DisplayFix::Percent(parent, place));
    parent->AddChild(label);
    return label;
}

}
