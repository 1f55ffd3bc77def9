/*
 * Keeps a node's place, shape and look, and derives from them its matrix and its shown opacity and
 * colour. The setters of place and shape only store values and set `m_moved`; `ToParent` rebuilds
 * the matrix when it is next asked for, and `ToWorld` chains the matrices up to the root. Opacity
 * and colour go the other way: their setters call `UpdateLook` at once, which mixes in the
 * parent's shown values and hands the result down the tree.
 */
#include <cmath>
#include <numbers>

#include "engine/tree/Node.h"

// The part of `Node` that handles position, shape, visibility and colour.
namespace engine {
namespace {

float Radians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }

// Multiplies two values where 255 stands for 1. The 127 rounds to the nearest: 128 and 128 give
// 16511 / 255 = 64. A factor of 255 leaves the value unchanged.
std::uint8_t Share(std::uint8_t value, std::uint8_t factor) { return static_cast<std::uint8_t>((value * factor + 127) / 255); }

}

// Goes through the setters rather than the fields, so that overrides in derived classes take part
// and the matrix and look are updated.
void Node::TakeFrom(const Node& other) {
    SetName(other.m_name);
    SetTag(other.m_tag);
    if (!m_parent) SetLocalZ(other.m_z);
    SetAnchor(other.m_anchor);
    SetPlacedByAnchor(other.m_placedByAnchor);  // after the anchor, since a layer's `SetAnchor` turns this on
    SetContentSize(other.m_size);
    SetPosition(other.m_position);
    SetScale(other.m_scaleX, other.m_scaleY);
    SetRotationSkew(other.m_rotationX, other.m_rotationY);
    SetSkew(other.m_skewX, other.m_skewY);
    SetVisible(other.m_visible);
    SetOpacity(other.m_opacity);
    SetColour(other.m_colour);
    SetPassesOpacity(other.m_passesOpacity);
    SetPassesColour(other.m_passesColour);
    SetTakesOpacity(other.m_takesOpacity);
    SetTakesColour(other.m_takesColour);
}

void Node::SetPosition(Vec2 position) {
    m_position = position;
    m_moved = true;
}

void Node::SetAnchor(Vec2 anchor) {
    m_anchor = anchor;
    m_moved = true;
}

void Node::SetPlacedByAnchor(bool on) {
    m_placedByAnchor = on;
    m_moved = true;
}

void Node::SetContentSize(Size size) {
    m_size = size;
    m_moved = true;
}

void Node::SetScale(float x, float y) {
    m_scaleX = x;
    m_scaleY = y;
    m_moved = true;
}

void Node::SetRotation(float degrees) {
    m_rotationX = m_rotationY = degrees;
    m_moved = true;
}

void Node::SetRotationSkew(float x, float y) {
    m_rotationX = x;
    m_rotationY = y;
    m_moved = true;
}

void Node::SetSkew(float x, float y) {
    m_skewX = x;
    m_skewY = y;
    m_moved = true;
}

void Node::SetTurn(float factorX, float factorY) {
    m_turnX = factorX;
    m_turnY = factorY;
    m_moved = true;
}

const Affine& Node::ToParent() const {
    if (!m_moved) return m_toParent;
    m_moved = false;
    const float scaleX = m_scaleX * m_turnX, scaleY = m_scaleY * m_turnY;
    Affine t{scaleX, 0, 0, scaleY, 0, 0};
    if (m_rotationX != 0 || m_rotationY != 0) {
        // Clockwise; the two angles differ when the node is skewed by rotation.
        const float x = Radians(-m_rotationX), y = Radians(-m_rotationY);
        t = {std::cos(y) * scaleX, std::sin(y) * scaleX, -std::sin(x) * scaleY, std::cos(x) * scaleY, 0, 0};
    }
    if (m_skewX != 0 || m_skewY != 0) t = Affine{1, std::tan(Radians(m_skewY)), std::tan(Radians(m_skewX)), 1, 0, 0}.Then(t);

    // The anchor point must land on `place`, so the offset is `place` minus the transformed
    // anchor. With size 100 x 50, anchor (0.5, 0.5), position (200, 100) and scale 2, the anchor
    // is at (50, 25) and the offset is (100, 50). Placed by the corner instead, `place` is (250,
    // 125) and the offset (150, 75).
    const Vec2 anchor = m_size.At(m_anchor.x, m_anchor.y);
    const Vec2 place = m_placedByAnchor ? m_position : m_position + anchor;
    t.tx = place.x - t.a * anchor.x - t.c * anchor.y;
    t.ty = place.y - t.b * anchor.x - t.d * anchor.y;
    return m_toParent = t;
}

// The result isn't cached, because a move of an ancestor only marks that ancestor's own matrix.
Affine Node::ToWorld() const {
    Affine world = ToParent();
    for (const Node* above = m_parent; above; above = above->m_parent) world = world.Then(above->ToParent());
    return world;
}

Rect Node::BoundingBox() const { return ToParent().Apply(Rect({}, m_size)); }

Vec2 Node::WorldToNode(Vec2 world) const { return ToWorld().Inverse().Apply(world); }

Vec2 Node::NodeToWorld(Vec2 point) const { return ToWorld().Apply(point); }

Vec2 Node::NodeToWorldFromAnchor(Vec2 point) const { return NodeToWorld(point + m_size.At(m_anchor.x, m_anchor.y)); }

void Node::SetVisible(bool visible) { m_visible = visible; }

bool Node::IsWholeChainVisible() const {
    for (const Node* node = this; node; node = node->m_parent) {
        if (!node->IsVisible()) return false;
    }
    return true;
}

bool Node::IsClippedAt(Vec2 world) const {
    // Starts at the parent, since `ShowsChildrenAt` speaks only about a node's children, not about
    // the node itself.
    for (const Node* above = m_parent; above; above = above->m_parent) {
        if (!above->ShowsChildrenAt(world)) return true;
    }
    return false;
}

void Node::SetOpacity(int opacity) {
    // Clamped before the cast, which would turn 256 into 0.
    m_opacity = static_cast<std::uint8_t>(std::clamp(opacity, 0, 255));
    UpdateLook();
}

void Node::SetColour(Rgb colour) {
    m_colour = colour;
    UpdateLook();
}

void Node::SetPassesOpacity(bool on) {
    m_passesOpacity = on;
    // This node's own look doesn't change, so `UpdateLook` on it would return early and never
    // reach the children.
    EachPart([](Node& child) { child.UpdateLook(); });
}

void Node::SetPassesColour(bool on) {
    m_passesColour = on;
    EachPart([](Node& child) { child.UpdateLook(); });
}

void Node::SetTakesOpacity(bool on) {
    m_takesOpacity = on;
    UpdateLook();
}

void Node::SetTakesColour(bool on) {
    m_takesColour = on;
    UpdateLook();
}

void Node::UpdateLook() {
    std::uint8_t opacity = m_opacity;
    Rgb colour = m_colour;
    if (m_parent && m_parent->m_passesOpacity && m_takesOpacity) opacity = Share(opacity, m_parent->m_shownOpacity);
    if (m_parent && m_parent->m_passesColour && m_takesColour) {
        const Rgb above = m_parent->m_shownColour;
        colour = {Share(colour.r, above.r), Share(colour.g, above.g), Share(colour.b, above.b)};
    }
    // Nothing below can have changed either, so an unchanged look ends the walk here.
    if (opacity == m_shownOpacity && colour == m_shownColour) return;
    // Stored before the children are updated, since they read these fields from their parent.
    m_shownOpacity = opacity;
    m_shownColour = colour;
    OnLookChanged();
    if (m_passesOpacity || m_passesColour) EachPart([](Node& child) { child.UpdateLook(); });
}

}
