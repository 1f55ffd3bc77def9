/*
 * Keeps the places of the discards, which start hidden, and moves the arrow and the two lights to
 * the positions it is given. `Init` looks the places up once, so that later calls can find them by
 * view and slot.
 */
#include "games/mahjong/views/tiles/SeaCard.h"

#include "core/text/Format.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"

namespace LumoMJ {

using engine::Vec2;

bool SeaCard::Init() {
    m_root = &AddCentredScene(*this, Res::SEA_SCENE);
    for (const auto& tile : NodeIn(*m_root, "Center")->Children()) tile->SetVisible(false);
    for (int view = 0; view < std::ssize(m_tiles); ++view) {
        // Slot 5 of view 0 is the node "Player0MjSea05".
        for (int slot = 0; slot < kSeaSlots; ++slot) m_tiles[view][slot] = GetMJSprite(Velkor::Sprintf("Player%dMjSea%02d", view, slot));
    }
    m_arrow = Animated(*m_root, "ArrowNode", GameFile("Csd/Play/Arrow/Arrow.csb"));
    m_upLight = Animated(*m_root, "UpLight", GameFile("Csd/Play/HuEffect/Fan_Cha_Mahjong_up.csb"));
    m_downLight = Animated(*m_root, "DownLight", GameFile("Csd/Play/HuEffect/Fan_Cha_Mahjong_down.csb"));
    for (const Animated* part : {&m_arrow, &m_upLight, &m_downLight}) part->HideAndRest();
    return true;
}

void SeaCard::setUpHuLightNode(Node* parent) { parent->AddChild(&*m_upLight); }

engine::Node* SeaCard::GetMJSprite(int view, int slot) const {
    // A slot outside the range gives null, which `ShowCardRunSea` takes to mean that there is no
    // room for the discard. A bad view throws instead.
    return slot >= 0 && slot < kSeaSlots ? m_tiles.at(view)[slot].Get() : nullptr;
}

void SeaCard::PlayArrow(Vec2 position, bool ready) {
    m_arrow->SetPosition(position);
    m_arrow->SetVisible(true);
    m_arrow.PlayClip(ready ? "tinArrow" : "normalArrow", true);
}

void SeaCard::PlayeLightHuEffect(int view, Vec2 position) {
    const float shift = view == 2 ? -5 : -2;
    PlayLight(m_upLight, position + Vec2{shift, -10});
    PlayLight(m_downLight, position + Vec2{shift, -5});
    PlaySound(Res::Sound("sound_62.mp3"));
}

void SeaCard::PlayLight(const Animated& light, Vec2 position) {
    light->SetPosition(position);
    light.ShowAndPlay();
    // The light stays for one more second after its last frame. The callbacks keep a reference to
    // `light`, so it must be a member and not a temporary.
    light.OnLastFrame({this, [this, &light] { RunLater(*this, 1, {this, [&light] { light->SetVisible(false); }}); }});
}

}
