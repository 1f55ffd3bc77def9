/*
 * Puts pages side by side in a layer and moves the whole layer to show one of them. Page p is in
 * view when the layer's x is (1 - p) * `m_pageWidth`; drags and turns both start from that rule.
 * They also set y to 0, so any other offset must come from a parent. The buttons follow the same
 * finger and drop their click once it becomes a swipe.
 */
#include "ui/lists/MxScrollLayer.h"

#include <cmath>

#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"

namespace {

constexpr int kTurn = 1;  // tag of the action that turns the page

}

bool MxScrollLayer::Init(const std::vector<engine::Layer*>& layers, int widthOffset) {
    if (!Layer::Init()) return false;
    m_pageWidth = static_cast<int>(engine::Screen::WindowSize().width) - widthOffset;
    for (engine::Layer* layer : layers) {
        layer->SetAnchor(0, 0);
        // `m_pages` is the index here and the number of pages afterwards. With a width of 800, the
        // pages start at 0, 800 and 1600.
        layer->SetPosition(static_cast<float>(m_pages++ * m_pageWidth), 0);
        AddChild(layer);
    }
    return true;
}

void MxScrollLayer::moveToPage(int page) {
    // The number isn't checked here. Only `OnTouchEnded` keeps to the existing pages, so other
    // callers must do so themselves.
    m_page = page;
    StopActionByTag(kTurn);
    RunAction(engine::BounceIn(engine::MoveTo(0.3f, {static_cast<float>((1 - page) * m_pageWidth), 0})), kTurn);
}

bool MxScrollLayer::OnTouchBegan(engine::Touch& touch) {
    if (m_disable) return true;
    StopActionByTag(kTurn);  // or it would move the page against the finger
    m_touchStart = static_cast<int>(touch.location.x);
    return true;
}

void MxScrollLayer::OnTouchMoved(engine::Touch& touch) {
    if (m_disable) return;
    const float moved = touch.location.x - static_cast<float>(m_touchStart);
    // Computed from the resting place and the whole movement, so that rounding doesn't add up.
    SetPosition(std::trunc(static_cast<float>((1 - m_page) * m_pageWidth) + moved), 0);
}

void MxScrollLayer::OnTouchEnded(engine::Touch& touch) {
    if (m_disable) return;
    const int moved = static_cast<int>(touch.location.x) - m_touchStart;
    // With a width of 800, the limit is -266, so 267 points to the left turn the page. On the last
    // page, the layer springs back instead.
    if (moved < m_pageWidth / -3 && m_page < m_pages) {
        moveToNextPage();
    } else if (moved > m_pageWidth / 3 && m_page > 1) {
        moveToPreviousPage();
    } else {
        moveToPage(m_page);
    }
}

void MxScrollLayer::OnTouchCancelled(engine::Touch&) {
    if (!m_disable) moveToPage(m_page);
}

void MxScrollLayer::OnExit() {
    // The flag is shared, so if it stayed set, layers created later would ignore touches, too.
    m_disable = false;
    Layer::OnExit();
}

// --- Buttons

MxScrollLayerButton::MxScrollLayerButton() = default;
MxScrollLayerButton::~MxScrollLayerButton() = default;

bool MxScrollLayerButton::Init(const std::string& frameOrFile, engine::Slot onClick) {
    engine::SpriteFrame* frame = engine::SpriteFrames::FrameOrFile(frameOrFile);
    if (!frame || !Layer::Init()) return false;
    m_sprite = engine::Sprite::Create(frame);
    AddChild(m_sprite);
    m_onClick = std::move(onClick);
    SetVisible(false);
    SetSwallowsTouches(false);  // so that the same finger can also drag the pages
    SetTakesTouches(true);
    return true;
}

bool MxScrollLayerButton::OnTouchBegan(engine::Touch& touch) {
    m_pressed = engine::Rect({}, m_sprite->ContentSize()).Contains(touch.LocationIn(*m_sprite));
    SetVisible(m_pressed);
    return m_pressed;
}

void MxScrollLayerButton::OnTouchMoved(engine::Touch& touch) {
    constexpr float kPress = 10;
    SetVisible(false);
    // Once lost, the click doesn't come back, even if the finger returns to where it started.
    if (touch.start.Distance(touch.location) > kPress) m_pressed = false;
}

void MxScrollLayerButton::OnTouchEnded(engine::Touch&) {
    SetVisible(false);
    // `m_pressed` is cleared before the handler runs, so one press gives at most one click.
    if (std::exchange(m_pressed, false)) m_onClick(this);
}

void MxScrollLayerButton::OnTouchCancelled(engine::Touch&) {
    SetVisible(false);
    m_pressed = false;
}
