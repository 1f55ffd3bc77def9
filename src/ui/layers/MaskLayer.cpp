#include "ui/layers/MaskLayer.h"

#include <algorithm>

#include "core/trace/Trace.h"
#include "engine/Loop.h"

using engine::Size;
using engine::Touch;

MaskLayer* MaskLayer::CreateMaskLayer(engine::Rgba colour, Size size) { return engine::Make<MaskLayer>(colour, size); }

bool MaskLayer::Init(engine::Rgba colour, Size size) {
    if (!Layer::Init()) return false;
    m_colour = colour;
    SetContentSize(size == Size() ? engine::Screen::WindowSize() : size);
    SetTakesTouches(true);
    ShowMaskLayer(true);
    return true;
}

void MaskLayer::ShowMaskLayer(bool show) {
    SetVisible(show);
    m_shown = show;
    if (show == (m_fill != nullptr)) return;
    if (show) {
        m_fill = engine::ColourLayer::Create(m_colour, ContentSize());
        AddChild(m_fill);
    } else {
        m_fill->RemoveFromParent();
        m_fill = nullptr;
    }
}

void MaskLayer::AddNodeToNotBlockArea(const engine::Node& node) {
    AddNotBlockArea(node.ToWorld().Apply(engine::Rect({}, node.ContentSize())));
}

bool MaskLayer::IsTouchColorLayer(const Touch& touch) const { return m_fill && m_fill->BoundingBox().Contains(touch.LocationIn(*this)); }

bool MaskLayer::OnTouchBegan(Touch& touch) {
    // What stands on a hidden page blocks nothing.
    if (!m_shown || !IsWholeChainVisible()) return false;
    if (onlyColourArea && !IsTouchColorLayer(touch)) return false;
    return std::none_of(m_openAreas.begin(), m_openAreas.end(), [&](const auto& area) { return area.Contains(touch.location); });
}

void MaskLayer::OnTouchMoved(Touch& touch) {
    if (!m_openAreas.empty() && m_openAreas[0].Contains(touch.location))
        Velkor::Trace::WriteInfo("x:%0.0f, y:%0.0f", touch.location.x, touch.location.y);
}
