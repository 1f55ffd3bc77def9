#pragma once
#include <vector>

#include "engine/tree/Layer.h"

/// Claims every touch that reaches it while it shows, so that nothing behind a pop-up can be touched, and darkens the screen.
class MaskLayer : public engine::Layer {
public:
    static MaskLayer* CreateMaskLayer() { return CreateMaskLayer({0, 0, 0, 150}); }
    static MaskLayer* CreateMaskLayer(engine::Rgba colour) { return CreateMaskLayer(colour, {}); }
    static MaskLayer* CreateMaskLayer(engine::Rgba colour, engine::Size size);  // of the colour, in its middle; empty: the whole window
    using Layer::Init;
    bool Init(engine::Rgba colour, engine::Size size);

    void ShowMaskLayer(bool show);
    bool onlyColourArea = false;  // claims only what touches the colour

    // Touches in these areas of the world pass through.
    void AddNotBlockArea(const engine::Rect& area) { m_openAreas.push_back(area); }
    void AddNodeToNotBlockArea(const engine::Node& node);  // where it is now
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
    engine::Strong<engine::ColourLayer> m_fill;  // while shown
};
