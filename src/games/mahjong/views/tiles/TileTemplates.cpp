/*
 * Loads a scene of sample tiles, hides their container and finds single tiles in it by a name
 * built from seat and number. `Load` must run first, because it sets the container that `Template`
 * searches.
 */
#include "games/mahjong/views/tiles/TileTemplates.h"

#include "core/text/Format.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Scene.h"
#include "games/mahjong/wire/Tile.h"

namespace LumoMJ {

bool TileTemplates::Load(const char* file, const char* container) {
    m_container = NodeIn(AddScreenScene(*this, file), container);
    m_container->SetVisible(false);
    return true;
}

engine::Node* TileTemplates::Template(const char* pattern, int view, int number) const {
    return m_container->Find(Velkor::Sprintf(pattern, view, number));
}

bool StandCard::Init() { return Load(Res::STAND_SCENE, "Station"); }
bool OpenCard::Init() { return Load(Res::OPEN_SCENE, "Center"); }
bool BackCard::Init() { return Load(Res::COVER_SCENE, "Cover"); }

void StandCard::SaveTotalMjCardPosition(std::span<engine::Vec2> positions) const {
    constexpr int kSlots = 13;
    // Seats follow one another in blocks of 13: index 27 is seat 2, slot 1. A shorter span ends
    // the loop early.
    for (int i = 0; i < Mj::kSeats * kSlots && i < std::ssize(positions); ++i) {
        const Node* tile = Template(kPattern, i / kSlots, i % kSlots);
        if (!tile) return;
        positions[i] = tile->Position();
    }
}

}
