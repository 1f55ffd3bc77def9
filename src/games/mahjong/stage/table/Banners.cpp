/*
 * Creates the table's banner sprites on first use and afterwards only shows, hides and animates
 * them. ShowSeatDraw is the one function that builds them, the flower banner included, so the
 * others do nothing until it has run once.
 */
#include "games/mahjong/stage/table/Banners.h"

#include "engine/motion/Action.h"
#include "games/mahjong/data/Resources.h"
#include "ui/layout/DisplayFix.h"

namespace LumoMJ {

using namespace engine;
using PvMobile::DisplayFix;

void Banners::Build(Node& table) {
    const auto add = [&](const char* picture, Vec2 anchor, int z) {
        Sprite* sprite = Sprite::Create(picture);
        sprite->SetAnchor(anchor);
        table.AddChild(sprite, z);
        return sprite;
    };
    m_ground = add(Res::SEAT_DRAW_BANNER, {0.5f, 1}, 268);
    m_ground->SetScale(1.2f);
    m_ground->SetPosition(DisplayFix::Percent({0.5f, 0.84f}));
    for (int i = 0; i < 2; ++i) m_characters[i] = add(Res::SEAT_DRAW_CHARACTERS[i], {0.5f, 0}, 269 + i);
    m_flowers = add(Res::FLOWER_BANNER, {0.5f, 0.5f}, 279);
    m_flowers->SetPosition(DisplayFix::Center() + Vec2{0, -4});
    m_flowers->SetVisible(false);
}

void Banners::ShowSeatDraw(Node& table) {
    if (!m_ground) Build(table);
    m_ground->SetVisible(true);
    for (Sprite* character : m_characters) {
        const float side = character == m_characters.front() ? 1 : -1;  // the two characters circle in opposite directions
        // On a repeated call the endless circling from last time, or a fade, may still be running
        // and would compete with the new motion.
        character->StopAllActions();
        character->SetPosition(DisplayFix::Percent({0.5f - side * 0.15f, 0.68f}));
        character->SetVisible(true);
        // Needed because FadeSeatDraw leaves the characters at opacity 0.
        character->SetOpacity(255);
        const Vec2 p = character->Position() + Vec2{0, -20};
        // The path begins and ends at p, so the endless repetition shows no jump.
        character->RunAction(Forever(SplineTo(1, {p, p + Vec2{side * 10, 10}, p + Vec2{side * 20, 0}, p + Vec2{side * 10, -10}, p})));
    }
}

void Banners::FadeSeatDraw() {
    if (!m_ground) return;
    m_ground->SetVisible(false);
    // A faded character is still visible to the engine and still circling; HideSeatDraw stops
    // that.
    for (Sprite* character : m_characters) character->RunAction(FadeOut(0.1f));
}

void Banners::HideSeatDraw() {
    if (!m_ground) return;
    m_ground->SetVisible(false);
    for (Sprite* character : m_characters) {
        character->StopAllActions();
        character->SetVisible(false);
    }
}

void Banners::FlashFlowers() {
    if (!m_flowers) return;
    m_flowers->SetVisible(true);
    m_flowers->SetOpacity(0);
    // The flash lasts 0.2 + 0.5 + 0.1 = 0.8 seconds.
    m_flowers->RunAction(Sequence({FadeIn(0.2f), Delay(0.5f), FadeOut(0.1f)}));
}

void Banners::HideFlowers() {
    if (m_flowers) m_flowers->SetVisible(false);
}

}
