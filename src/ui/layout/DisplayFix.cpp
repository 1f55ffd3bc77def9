#include "ui/layout/DisplayFix.h"

#include "engine/Loop.h"

namespace PvMobile {

using engine::Node;
using engine::Rect;
using engine::Screen;
using engine::Size;
using engine::Vec2;

Size DisplayFix::GetParentSize(const Node* n) { return n ? n->ContentSize() : Screen::VisibleSize(); }

Vec2 DisplayFix::Percent(const Node* n, Vec2 f) { return (n ? Vec2() : Screen::VisibleOrigin()) + GetParentSize(n).At(f.x, f.y); }

Vec2 DisplayFix::GetChildByParentOrginalSize(const Node* n, Size laidOut, Vec2 p) {
    return GetParentSize(n).At(laidOut.width ? p.x / laidOut.width : 0, laidOut.height ? p.y / laidOut.height : 0);
}

Rect DisplayFix::FixWebViewRect(const Rect& r) {
    const float scaleX = Screen::ViewScaleX(), scaleY = Screen::ViewScaleY();
    const Vec2 visible = Screen::VisibleOrigin();
    return {visible.x + r.origin.x * scaleX, visible.y + (Screen::WindowSize().height - r.size.height - r.origin.y) * scaleY,
            r.size.width * scaleX, r.size.height * scaleY};
}

Vec2 DisplayFix::Points(Vec2 pixels) { return {Screen::ExactPoints(pixels.x), Screen::ExactPoints(pixels.y)}; }
Size DisplayFix::Points(Size pixels) { return {Screen::Points(pixels.width), Screen::Points(pixels.height)}; }

}
