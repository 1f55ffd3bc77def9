#pragma once
#include "engine/tree/Node.h"

namespace PvMobile {

/// Places at fractions of the visible screen, or of a node's size. No node (null) means the screen.
class DisplayFix {
public:
    static engine::Vec2 Percent(engine::Vec2 f) { return Percent(nullptr, f); }
    static engine::Vec2 Percent(const engine::Node* n, engine::Vec2 f);
    static engine::Vec2 Center(const engine::Node* n = nullptr) { return Percent(n, {0.5f, 0.5f}); }
    static engine::Vec2 Top(const engine::Node* n = nullptr) { return Percent(n, {0.5f, 1}); }
    static engine::Vec2 Right(const engine::Node* n = nullptr) { return Percent(n, {1, 0.5f}); }
    static engine::Vec2 RightTop(const engine::Node* n = nullptr) { return Percent(n, {1, 1}); }
    static engine::Size GetParentSize(const engine::Node* n);

    /// A place laid out in a parent of one size, moved into the size that the parent has now.
    static engine::Vec2 GetChildByParentOrginalSize(const engine::Node* n, engine::Size laidOut, engine::Vec2 p);
    /// From the layout of web pages, with its origin at the top left, to the frame of the native web view.
    static engine::Rect FixWebViewRect(const engine::Rect& r);

    // A length, size or place given in design pixels, in points. Font sizes: `engine::Screen::Points`.
    static engine::Vec2 Points(engine::Vec2 pixels);
    static engine::Size Points(engine::Size pixels);
};

}
