#pragma once
#include <vector>

#include "engine/tree/Layer.h"

/// Usually darkens the screen behind a panel, and claims every touch that reaches it, so that nothing behind the panel can be touched.
class MaskLayer : public engine::Layer {
public:
    static MaskLayer* CreateMaskLayer() { return CreateMaskLayer({0, 0, 0, 150}); }
    static MaskLayer* CreateMaskLayer(engine::Rgba colour) { return CreateMaskLayer(colour, {}); }
    /// `size` is that of the coloured area in the middle of the layer. If it is empty, the colour covers the design area.
    static MaskLayer* CreateMaskLayer(engine::Rgba colour, engine::Size size);
    using Layer::Init;
    bool Init(engine::Rgba colour, engine::Size size);

    void ShowMaskLayer(bool show);
    bool onlyColourArea = false;  // if true, claims only touches on the coloured area

    // Touches in these areas, which are in world coordinates, pass through.
    void AddNotBlockArea(const engine::Rect& area) { m_openAreas.push_back(area); }
    void AddNodeToNotBlockArea(const engine::Node& node);  // the area doesn't follow the node when it moves
    void CleanNotBlockArea() { m_openAreas.clear(); }
    bool IsTouchColorLayer(const engine::Touch& touch) const;

protected:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;

private:
    bool Blocks(engine::Vec2 world) const;
    bool IsOnColour(engine::Vec2 world) const;

    bool m_shown = false;
    engine::Size m_fillSize;
    engine::Rgba m_colour;
    std::vector<engine::Rect> m_openAreas;
    engine::Strong<engine::ColourLayer> m_fill;  // null after `ShowMaskLayer(false)`
};
