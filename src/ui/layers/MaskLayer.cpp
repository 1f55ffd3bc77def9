/*
 * Lays a coloured area over a layer and decides which touches stop there. Init registers Blocks
 * for the wheel and for covers, and OnTouchBegan asks the same method, so all three agree on which
 * points are covered. ShowMaskLayer creates or drops the coloured child, on which the test for
 * onlyColourArea relies.
 */
#include "ui/layers/MaskLayer.h"

#include <algorithm>

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/input/Covers.h"
#include "ui/buttons/MouseSense.h"

using engine::Size;
using engine::Touch;

MaskLayer* MaskLayer::CreateMaskLayer(engine::Rgba colour, Size size) { return engine::Make<MaskLayer>(colour, size); }

bool MaskLayer::Init(engine::Rgba colour, Size size) {
    if (!Layer::Init()) return false;
    m_colour = colour;
    m_fillSize = size;
    PvMobile::StopWheel(*this, {this, &MaskLayer::Blocks});
    engine::Covers::Add(*this, {this, &MaskLayer::Blocks});
    SetTakesTouches(true);
    ShowMaskLayer(true);
    return true;
}

void MaskLayer::ShowMaskLayer(bool show) {
    SetVisible(show);
    m_shown = show;
    // The fill already matches `show`, so a repeated call neither adds a second fill nor removes
    // one that is null.
    if (show == (m_fill != nullptr)) return;
    if (show) {
        const bool whole = m_fillSize == Size();
        m_fill = engine::ColourLayer::Create(m_colour, whole ? engine::Screen::WindowSize() : m_fillSize);
        if (!whole) {
            m_fill->SetPlacedByAnchor(true);
            m_fill->SetAnchor(0.5f, 0.5f);
            m_fill->SetPosition(ContentSize().At(0.5f, 0.5f));
        }
        AddChild(m_fill);
    } else {
        m_fill->RemoveFromParent();
        m_fill = nullptr;
    }
}

void MaskLayer::AddNodeToNotBlockArea(const engine::Node& node) {
    AddNotBlockArea(node.ToWorld().Apply(engine::Rect({}, node.ContentSize())));
}

bool MaskLayer::IsTouchColorLayer(const Touch& touch) const { return IsOnColour(touch.location); }

// The bounding box of a child is in the coordinates of its parent, so the point is first converted
// into this layer's space.
bool MaskLayer::IsOnColour(engine::Vec2 world) const { return m_fill && m_fill->BoundingBox().Contains(WorldToNode(world)); }

bool MaskLayer::OnTouchBegan(Touch& touch) { return Blocks(touch.location); }

bool MaskLayer::Blocks(engine::Vec2 world) const {
    // A mask on a hidden page blocks nothing.
    if (!m_shown || !IsWholeChainVisible()) return false;
    if (onlyColourArea && !IsOnColour(world)) return false;
    // An open area wins even where it overlaps the coloured area.
    return std::none_of(m_openAreas.begin(), m_openAreas.end(), [&](const auto& area) { return area.Contains(world); });
}

void MaskLayer::OnTouchMoved(Touch& touch) {
    if (!m_openAreas.empty() && m_openAreas[0].Contains(touch.location))
        Velkor::Trace::WriteInfo("x:%0.0f, y:%0.0f", touch.location.x, touch.location.y);
}
