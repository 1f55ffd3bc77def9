#pragma once
#include <array>

#include "games/mahjong/views/Scene.h"

namespace LumoMJ {

/// The discards of the four players, the arrow over the last discard, and the lights around a winning one.
class SeaCard : public engine::Node {
public:
    static constexpr int kSeaSlots = 24;

    bool Init() override;
    void setUpHuLightNode(engine::Node* parent);  // makes the upper light, one of two around a winning discard, a child of `parent`
    engine::Node* GetArrowNode() const { return &*m_arrow; }

    // Return null if there is no such place for a discard.
    engine::Node* GetMJSprite(std::string_view name) const { return m_root->Find(name); }
    engine::Node* GetMJSprite(int view, int slot) const;

    void PlayArrow(engine::Vec2 position, bool ready);
    void CloseArrow() { m_arrow.HideAndRest(); }
    void PlayeLightHuEffect(int view, engine::Vec2 position);

private:
    void PlayLight(const Animated& light, engine::Vec2 position);

    engine::Strong<engine::Node> m_root;
    std::array<std::array<engine::Strong<engine::Node>, kSeaSlots>, 4> m_tiles;
    Animated m_arrow, m_upLight, m_downLight;
};

}
