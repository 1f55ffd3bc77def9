/*
 * Builds the title, background, lights and amount once, hidden, and creates the burst of coins
 * anew for each announcement. `Show` makes the node visible, sets the amount and restarts the
 * lights and coins; `Hide` removes the coins and the mask. The lights aren't stopped when hiding,
 * but `RunBlink` clears their actions before the next start.
 */
#include "ui/effects/JackPotEffect.h"

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/BitmapText.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/BatchSpriteCreater.h"

namespace PvMobile {

using namespace engine;

namespace {

#define JACKPOT_FOLDER "Lua/CrossCommonResource/JackPot/"

constexpr float kBlinkTime = 0.4f;

}

bool JackPotEffect::Init() {
    SetContentSize(DisplayFix::GetParentSize(nullptr));
    m_mask = MaskLayer::CreateMaskLayer({0, 0, 0, 85});
    AddChild(m_mask);
    auto* title = Sprite::Create(JACKPOT_FOLDER "JPEffectTitle.png");
    title->SetScale(1.4f);
    title->SetPosition(DisplayFix::Percent(this, {0.5f, 0.77f}));
    AddChild(title, 1);

    // In this node's coordinates, which suits both the background and the lights, since they are
    // all its direct children.
    const Vec2 middle = DisplayFix::Percent(this, {0.5f, 0.45f});
    Sprite* background = BatchSpriteCreater::GetMirrorSprite(Sprite::Create(), middle, JACKPOT_FOLDER "JPEffectBg.png", 0);
    // Order 1, like the title, puts the background above the mask, the lights and the coins, which
    // use the lower default or 0.
    AddChild(background, 1);
    m_light1 = BatchSpriteCreater::Get4MirrorSprite(Sprite::Create(), JACKPOT_FOLDER "JPEffectLight01.png");
    m_light2 = BatchSpriteCreater::Get4MirrorSprite(Sprite::Create(), JACKPOT_FOLDER "JPEffectLight02.png");
    for (const auto& light : {m_light1, m_light2}) {
        light->SetPosition(middle);
        AddChild(light);
    }
    m_amount = BitmapText::Create("", "CommonResource/BMFont/PvMobileJP.fnt", 0, AlignX::Centre);
    m_amount->SetScale(1.35f);
    m_amount->SetPosition(DisplayFix::Percent(background, {0.5f, 0.65f}));
    background->AddChild(m_amount);
    // Works before the first `Show` too, as `m_coins` is still null and is checked.
    Hide();
    return true;
}

void JackPotEffect::Show(std::int64_t amount) {
    RunAction(Sequence({Delay(0.1f), Call({this, &JackPotEffect::PlayJPSound})}));
    SetVisible(true);
    UpdateJP(amount);
    RunBlink();
    ShowMoney();
    m_mask->ShowMaskLayer(true);
}

void JackPotEffect::Hide() {
    SetVisible(false);
    if (m_coins) m_coins->RemoveFromParent();
    // Drops the reference, so that a second `Hide` or the next `ShowMoney` doesn't remove the same
    // node again.
    m_coins = nullptr;
    m_mask->ShowMaskLayer(false);
}

void JackPotEffect::UpdateJP(std::int64_t amount) { m_amount->SetText(Velkor::Sprintf("%07d", amount)); }

/// `m_light1` and `m_light2` take turns.
void JackPotEffect::RunBlink() {
    // Clearing the actions also cancels a delayed `RunBlinkAction` from an earlier start, which
    // would otherwise add a second blink to `m_light1`.
    for (const auto& light : {m_light1, m_light2}) {
        light->StopAllActions();
        light->SetVisible(true);
    }
    m_light2->RunAction(Forever(Blink(kBlinkTime, 1)));
    // The delay of 0.2 seconds, half a blink, runs once and shifts the two lights against each
    // other. Inside the endless action it would stretch each round of this light to 0.6 seconds,
    // and the shift would drift.
    m_light1->RunAction(Sequence({Delay(kBlinkTime / 2), Call({this, &JackPotEffect::RunBlinkAction})}));
}

void JackPotEffect::RunBlinkAction() { m_light1->RunAction(Forever(Blink(kBlinkTime, 1))); }

void JackPotEffect::ShowMoney() {
    // A repeated `Show` replaces the old burst instead of adding another.
    if (m_coins) m_coins->RemoveFromParent();
    m_coins = Particles::Create("Lua/CrossCommonResource/CoinBurst3.plist");
    m_coins->SetPosition(DisplayFix::Center(this));
    AddChild(m_coins, 0);
}

void JackPotEffect::PlayJPSound() { PlaySound("Lua/CrossCommonResource/Sound/Sound_JackPot_Effect.mp3"); }

}
