#pragma once
#include "ui/layers/GestureLayer.h"
#include "ui/layout/RenderTextureMgr.h"

namespace engine {
class RenderTexture;
}

/// A panel whose content can be scrolled in both directions, by drags and flicks. It draws the nodes of the content into one picture. Its
/// position is that of its lower left corner.
class ScrollPanel : public engine::Layer, public GestureLayerCallbacks, public RenderTextureObject {
public:
    /// The size is rounded up to even numbers.
    static ScrollPanel* CreateScrollPanel(int width, int height) { return engine::Make<ScrollPanel>(width, height); }
    /// Creates a panel with the text of a file, wrapped to its width. Null if the file is missing or empty. The font size is in pixels.
    static ScrollPanel* CreateTextPanelWithFile(const std::string& file, const std::string& fontName, int fontSize, engine::Rgb textColour,
                                                engine::Size view, engine::Rgba background);
    ScrollPanel();
    ~ScrollPanel() override;
    using Layer::Init;
    bool Init(int width, int height);

    void AddNodeOnPanel(engine::Node* node, const engine::Rect& place);  // also scrolls to the top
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
    void MoveTo(engine::Vec2 offset);  // rounds to whole points and stays within the bounds
    void StartAutoMove();

    engine::Strong<engine::Node> m_content;
    engine::Size m_contentSize;
    engine::Strong<engine::RenderTexture> m_picture;
    engine::Strong<engine::ColourLayer> m_barDown, m_barAcross;
    engine::Strong<GestureLayer> m_flicks;  // gets the panel's touches
    engine::Vec2 m_offset, m_touchStart, m_dragStart, m_speed;
    std::uint64_t m_lastMove = 0;
    bool m_enabled = true;
};
