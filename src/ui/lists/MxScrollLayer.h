#pragma once
#include <vector>

#include "engine/tree/Layer.h"

namespace engine {
class Sprite;
}

/// Pages side by side. A drag by more than a third of the width turns the page. The owner must enable touches with
/// `SetTakesTouches`.
class MxScrollLayer : public engine::Layer {
public:
    static MxScrollLayer* layerWithLayers(const std::vector<engine::Layer*>& layers, int widthOffset) {
        return engine::Make<MxScrollLayer>(layers, widthOffset);
    }
    using Layer::Init;
    bool Init(const std::vector<engine::Layer*>& layers, int widthOffset);

    void moveToPage(int page);  // the first page is 1
    void moveToNextPage() { moveToPage(m_page + 1); }
    void moveToPreviousPage() { moveToPage(m_page - 1); }
    int CurrentPage() const { return m_page; }

    static inline bool m_disable = false;  // if true, all objects of this class ignore touches, until one of them leaves the scene

protected:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override;
    void OnExit() override;

private:
    int m_pageWidth = 0, m_page = 1, m_pages = 0, m_touchStart = 0;
};

/// A picture on a page of an `MxScrollLayer`, which can be clicked. It is visible only while a finger presses it. If the finger moves away,
/// that is a swipe and not a click.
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
