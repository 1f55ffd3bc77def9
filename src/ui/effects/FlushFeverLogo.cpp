/*
 * Keeps three sets of suit pictures at the same four places and expresses its state by which of
 * them are visible. `SetLogoLight` chooses between grey and normal by the stake, `SetSuitLight`
 * makes the row grey and lets one suit shine on it, and `ResetLogo` ends the shining and returns
 * to normal.
 */
#include "ui/effects/FlushFeverLogo.h"

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

using namespace engine;

namespace {

// In the order of `LOGO_SUIT`, which serves as the index. The gap between 0.2 and 0.8 leaves room
// for the logo in the middle.
constexpr Vec2 kPlaces[SUIT_NONE] = {{0.05f, 0.5f}, {0.2f, 0.5f}, {0.8f, 0.5f}, {0.95f, 0.5f}};

}

// `suit` must be from 0 to 3, because it indexes the names unchecked; 2 with "Light" gives a path
// that ends in "FlushFever_Heart_Light.png".
std::string FlushFeverPicture(int suit, const char* look) {
    constexpr const char* kNames[SUIT_NONE] = {"Diamond", "Club", "Heart", "Spade"};
    return Velkor::Sprintf("Lua/CrossCommonResource/FlushFever/FlushFever_%s_%s.png", kNames[suit], look);
}

bool FlushFeverLogo::Init() {
    SetContentSize(DisplayFix::Points(Size{320, 46}));
    SetAnchor(0.5f, 0.5f);
    auto* logo = Sprite::Create("Lua/CrossCommonResource/FlushFever/FlushFever_Logo.png");
    logo->SetPosition(DisplayFix::Center(this));
    AddChild(logo);
    auto* line = Sprite::Create("Lua/CrossCommonResource/FlushFever/FlushFever_Line.png");
    line->SetAnchor(0.5f, 1);
    line->SetPosition(DisplayFix::Percent(this, {0.5f, 0}));
    AddChild(line);

    const auto addIcons = [this](Icons& icons, const char* look) {
        for (std::size_t suit = 0; suit < icons.size(); ++suit) {
            icons[suit] = Sprite::Create(FlushFeverPicture(static_cast<int>(suit), look));
            icons[suit]->SetPosition(DisplayFix::Percent(this, kPlaces[suit]));
            icons[suit]->SetVisible(false);
            AddChild(icons[suit]);
        }
    };
    addIcons(m_grey, "Gray");
    addIcons(m_normal, "Normal");
    addIcons(m_light, "Light");
    // `addIcons` leaves every picture hidden; this makes the grey ones visible.
    SetLogoLight(false);
    return true;
}

void FlushFeverLogo::SetLogoLight(bool on) {
    for (const auto& icon : m_grey) icon->SetVisible(!on);
    for (const auto& icon : m_normal) icon->SetVisible(on);
    if (!on) StopAllActions();
    // The jump and the sound belong to the change from off to on. Repeated calls with true only
    // set the pictures again.
    if (std::exchange(m_isLit, on) || !on) return;
    RunAction(Sequence({ScaleTo(0.2f, 1.2f), ScaleTo(0.15f, 1)}));
    PlaySound("Lua/CrossCommonResource/Sound/Sound_FlushFever_Logo.mp3");
}

// Suits that already shine stay lit, so several calls add up. Values outside the four suits, such
// as `SUIT_NONE`, change nothing.
void FlushFeverLogo::SetSuitLight(int suit) {
    if (suit < 0 || suit >= SUIT_NONE) return;
    for (const auto& icon : m_grey) icon->SetVisible(true);
    for (const auto& icon : m_normal) icon->SetVisible(false);
    Sprite& icon = *m_light[static_cast<std::size_t>(suit)];
    icon.SetVisible(true);
    ShowSuitAction(icon);
}

void FlushFeverLogo::ShowSuitAction(Sprite& icon) {
    // Without this, lighting the same suit again would run two endless loops on one picture.
    icon.StopAllActions();
    icon.RunAction(Forever(Sequence({ScaleTo(0.1f, 1.2f), ScaleTo(0.1f, 1), Delay(2)})));
}

void FlushFeverLogo::ResetLogo() {
    for (const auto& icon : m_light) {
        icon->StopAllActions();
        // Stopping can catch the picture in the middle of its growth, so the scale is put back by
        // hand.
        icon->SetScale(1);
        icon->SetVisible(false);
    }
    for (const auto& icon : m_grey) icon->SetVisible(false);
    for (const auto& icon : m_normal) icon->SetVisible(true);
}

}
