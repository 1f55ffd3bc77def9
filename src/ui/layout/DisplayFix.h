#pragma once
#include "engine/tree/Node.h"

namespace PvMobile {

/// Calculates positions, for example at fractions of a node's size. Null instead of a node means the visible screen.
class DisplayFix {
public:
    static engine::Vec2 Percent(engine::Vec2 f) { return Percent(nullptr, f); }
    static engine::Vec2 Percent(const engine::Node* n, engine::Vec2 f);
    static engine::Vec2 Center(const engine::Node* n = nullptr) { return Percent(n, {0.5f, 0.5f}); }
    static engine::Vec2 Top(const engine::Node* n = nullptr) { return Percent(n, {0.5f, 1}); }
    static engine::Vec2 Right(const engine::Node* n = nullptr) { return Percent(n, {1, 0.5f}); }
    static engine::Vec2 RightTop(const engine::Node* n = nullptr) { return Percent(n, {1, 1}); }
    static engine::Size GetParentSize(const engine::Node* n);

    /// Converts a position that was designed for a parent of the size `laidOut` to the parent's present size.
    static engine::Vec2 GetChildByParentOrginalSize(const engine::Node* n, engine::Size laidOut, engine::Vec2 p);
    /// Converts a rectangle in points, counted from the lower left, to the web view's device pixels, counted from the upper left.
    static engine::Rect FixWebViewRect(const engine::Rect& r);

    // Convert pixels to points. For font sizes, use `engine::Screen::Points`.
    static engine::Vec2 Points(engine::Vec2 pixels);
    static engine::Size Points(engine::Size pixels);
};

}
