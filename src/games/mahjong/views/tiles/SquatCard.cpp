/*
 * Shows, hides and marks the wall's tiles, which are found by name in two groups of nodes,
 * `m_center` and `m_top`. `SetTailSquatMJ` darkens a tile and `ShowSquatMJ` removes the mark
 * again, whether it shows or hides the tile.
 */
#include "games/mahjong/views/tiles/SquatCard.h"

#include "core/trace/Trace.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Scene.h"
#include "games/mahjong/views/tiles/SpriteWithHue.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"

namespace LumoMJ {

using engine::Node;

// Tile 7 is "squatMj007".
std::string SquatCard::NameOf(int index) { return Velkor::Sprintf("squatMj%03d", index); }

bool SquatCard::Init(int gameType) {
    m_bySeat = gameType == 1;
    Node& scene = AddCentredScene(*this, Res::WALL_SCENE);
    m_center = NodeIn(scene, "Center");
    m_top = NodeIn(scene, "TopSquat");
    for (const Node* wall : {m_center.Get(), m_top.Get()}) {
        for (const auto& tile : wall->Children()) tile->SetVisible(false);
    }
    PlayDataMgr::Instance()->setHue(1.5f);
    return true;
}

void SquatCard::setTopSquatNode(Node* parent) {
    // The world position must be read before the wall changes parents. Converted to the new
    // parent's coordinates, it keeps the wall where it was on the screen.
    const engine::Vec2 place = m_top->NodeToWorldFromAnchor({});
    parent->AddChild(m_top);
    m_top->SetPosition(parent->WorldToNode(place));
}

Node* SquatCard::GetSquatMJ(std::string_view name) const {
    Node* tile = m_center->Find(name);
    return tile ? tile : m_top->Find(name);
}

/// In the thirteen-tile game, the walls have two lengths. Which nodes show them depends on the local player's place in the seat draw.
Node* SquatCard::FindBySeat(std::string_view name) const {
    const int seat = ReplacementPlayerIndex(GameID);
    // An odd place in the draw selects `m_center`, an even one `m_top`. If the place is unknown or
    // the group lacks the tile, the search covers both groups.
    Node* tile = seat < 0 ? nullptr : (seat % 2 == 1 ? m_center : m_top)->Find(name);
    return tile ? tile : GetSquatMJ(name);
}

bool SquatCard::ShowSquatMJ(std::string_view name, bool show) {
    Node* tile = m_bySeat ? FindBySeat(name) : GetSquatMJ(name);
    if (!tile) return false;
    const bool wasVisible = tile->IsVisible();
    tile->SetVisible(show);
    // A mark is either a tint or a hue, so both are reset. The alpha comes before the hue because
    // it takes effect only with the next change.
    tile->SetColour(engine::kWhite);
    if (auto* marked = dynamic_cast<SpriteWithHue*>(tile)) {
        marked->setAlpha(255);
        marked->setHue(0);
    }
    return show || wasVisible;
}

void SquatCard::SetTailSquatMJ(std::string_view name) {
    Node* tile = GetSquatMJ(name);
    if (!tile) return;
    auto* marked = dynamic_cast<SpriteWithHue*>(tile);
    // A plain sprite is replaced the first time it is marked; afterwards the cast above succeeds
    // and the same sprite is used again. A node without a picture can't be replaced and is tinted
    // instead.
    if (const auto* sprite = dynamic_cast<engine::Sprite*>(tile); !marked && sprite && sprite->Frame())
        marked = PvMobile::PutInPlaceOf(tile, SpriteWithHue::Create(sprite->Frame()));
    if (!marked) {
        tile->SetColour({120, 120, 120});
        return Velkor::Trace::WriteInfo("[%s]", "SetTailSquatMJ");
    }
    marked->SetColour(engine::kWhite);
    marked->setAlpha(PlayDataMgr::Instance()->getHueAlpha());
    marked->setHue(PlayDataMgr::Instance()->getHue());
}

}
