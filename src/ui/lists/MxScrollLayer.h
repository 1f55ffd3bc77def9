#pragma once
#include <vector>

#include "engine/tree/Layer.h"

namespace engine {
class Sprite;
}

/// Layers beside each other, turned by a drag of a third of the width. Its owner turns its touches on.
class MxScrollLayer : public engine::Layer {
public:
    static MxScrollLayer* layerWithLayers(const std::vector<engine::Layer*>& layers, int widthOffset) {
        return engine::Make<MxScrollLayer>(layers, widthOffset);
    }
    using Layer::Init;
    bool Init(const std::vector<engine::Layer*>& layers, int widthOffset);

    void moveToPage(int page);  // the first is 1
    void moveToNextPage() { moveToPage(m_page + 1); }
    void moveToPreviousPage() { moveToPage(m_page - 1); }
    int CurrentPage() const { return m_page; }

    static inline bool m_disable = false;  // all of them, until one leaves the scene

protected:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override;
    void OnExit() override;

private:
    int m_pageWidth = 0, m_page = 1, m_pages = 0, m_touchStart = 0;
};

/// A picture on a page of such layers. It shows while a finger rests on it; a press that becomes a swipe is no click.
class MxScrollLayerButton : public engine::Layer {
public:
    static MxScrollLayerButton* buttonWithFile(const std::string& frameOrFile, engine::Slot onClick) {
        return engine::Make<MxScrollLayerButton>(frameOrFile, std::move(onClick));
    }
    MxScrollLayerButton();
    ~MxScrollLayerButton() override;
    using Layer::Init;
    bool Init(const std::string& frameOrFile, engine::Slot onClick);

protected:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override;

private:
    engine::Strong<engine::Sprite> m_sprite;
    engine::Slot m_onClick;
    bool m_pressed = false;
};
