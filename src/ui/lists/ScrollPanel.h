#pragma once
#include "ui/layers/GestureLayer.h"
#include "ui/layout/RenderTextureMgr.h"

namespace engine {
class RenderTexture;
}

/// Shows nodes through one picture. A finger drags them inside their bounds, and a flick lets them run out. Placed by its lower left
/// corner.
class ScrollPanel : public engine::Layer, public GestureLayerCallbacks, public RenderTextureObject {
public:
    static ScrollPanel* CreateScrollPanel(int width, int height) { return engine::Make<ScrollPanel>(width, height); }  // rounded up to even
    /// A long text from a file, wrapped to the panel. Null when there is none. The font size is in pixels.
    static ScrollPanel* CreateTextPanelWithFile(const std::string& file, const std::string& fontName, int fontSize, engine::Rgb textColour,
                                                engine::Size view, engine::Rgba background);
    ScrollPanel();
    ~ScrollPanel() override;
    using Layer::Init;
    bool Init(int width, int height);

    void AddNodeOnPanel(engine::Node* node, const engine::Rect& place);  // and shows the top
    void ShowPanelContent(engine::Vec2 offset);
    engine::Vec2 ContentOffset() const { return m_offset; }
    void SetIsEnable(bool on) { m_enabled = on; }

    void OnGestureFlick(GESTURE_DIRECTION direction, float speed) override;
    void UpdateRenderTexture() override;

protected:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;

private:
    void ComputeTotalSize();
    void MoveTo(engine::Vec2 offset);  // inside the bounds, in whole points
    void StartAutoMove();

    engine::Strong<engine::Node> m_content;
    engine::Size m_contentSize;
    engine::Strong<engine::RenderTexture> m_picture;
    engine::Strong<engine::ColourLayer> m_barDown, m_barAcross;
    engine::Strong<GestureLayer> m_flicks;  // hears the panel's touches
    engine::Vec2 m_offset, m_touchStart, m_dragStart, m_speed;
    std::uint64_t m_lastMove = 0;
    bool m_enabled = true;
};
