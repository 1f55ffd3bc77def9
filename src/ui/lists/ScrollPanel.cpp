/*
 * Scrolls content that is larger than the panel by drawing it, shifted by `m_offset`, into one
 * picture. `m_content` isn't a child of the panel, so a change to its nodes shows only after the
 * next `ShowPanelContent`, through which scrolling, new nodes and a new picture all pass. Drags go
 * through `MoveTo`, which keeps the offset within bounds. The touches are also handed to
 * `m_flicks`, and a flick comes back as `OnGestureFlick`, which starts a timer that scrolls on and
 * slows down.
 */
#include "ui/lists/ScrollPanel.h"

#include <cmath>

#include "core/Singleton.h"
#include "core/text/Format.h"
#include "core/time/TickClock.h"
#include "engine/Loop.h"
#include "engine/tree/RenderTexture.h"
#include "ui/texts/TxtReader.h"

using engine::Rect;
using engine::Size;
using engine::Vec2;

namespace {

constexpr char kAutoMove[] = "AutoMove";
constexpr engine::Rgba kBarColour{100, 100, 100};
constexpr float kBarWidth = 5;

RenderTextureMgr* Mgr() { return Velkor::Singleton<RenderTextureMgr>::Instance(); }

}

ScrollPanel* ScrollPanel::CreateTextPanelWithFile(const std::string& file, const std::string& fontName, int fontSize,
                                                  engine::Rgb textColour, Size view, engine::Rgba background) {
    constexpr int kBarRoom = 5;
    const int width = static_cast<int>(view.width);
    engine::Node* text = TxtReader::CreateTextWithTxt(file, fontName, fontSize, textColour, width - kBarRoom, background);
    if (!text) return nullptr;
    ScrollPanel* panel = CreateScrollPanel(width, static_cast<int>(view.height));
    // The panel is created only after the text has loaded, so a failure leaves nothing to clean
    // up.
    panel->AddNodeOnPanel(text, {{}, text->ContentSize()});
    return panel;
}

ScrollPanel::ScrollPanel() { Mgr()->AddRenderToMgr(this); }

ScrollPanel::~ScrollPanel() {
    if (Mgr()) Mgr()->RemoveRenderFromMgr(this);  // `Mgr()` is null at the program's end
}

bool ScrollPanel::Init(int width, int height) {
    if (!Layer::Init()) return false;
    // Odd sizes grow by one, for example 101 to 102. Later code must use `ContentSize()`, not the
    // arguments.
    SetContentSize({static_cast<float>(width + width % 2), static_cast<float>(height + height % 2)});
    m_content = engine::Node::Create();
    m_flicks = GestureLayer::CreateGestureLayer(this);
    // Needs the content size and `m_content` from above, because it creates the picture and draws
    // the content into it at once.
    UpdateRenderTexture();
    SetTakesTouches(true);
    return true;
}

// --- Content

void ScrollPanel::AddNodeOnPanel(engine::Node* node, const Rect& place) {
    node->SetAnchor(0, 0);
    node->SetPosition(place.origin);
    m_content->AddChild(node);
    // The content size only grows. Fractions are cut off, which keeps the bounds in `MoveTo` whole
    // numbers.
    m_contentSize = {std::max(m_contentSize.width, std::trunc(place.MaxX())), std::max(m_contentSize.height, std::trunc(place.MaxY()))};
    ComputeTotalSize();
    // This offset puts the content's upper edge at the panel's. With a panel 200 high and content
    // 800 high, it is -600.
    ShowPanelContent({0, ContentSize().height - m_contentSize.height});
}

// Replaces the bar of a direction in which the content is larger than the panel. With a panel 200
// high and content 800 high, the bar is 200 * 200 / 800 = 50 long. New bars have no position until
// `ShowPanelContent` runs.
void ScrollPanel::ComputeTotalSize() {
    const Size panel = ContentSize();
    const auto renew = [this](engine::Strong<engine::ColourLayer>& bar, Size size) {
        if (bar) bar->RemoveFromParent();
        bar = engine::ColourLayer::Create(kBarColour, size);
        AddChild(bar, 1);
    };
    if (m_contentSize.height > panel.height) renew(m_barDown, {kBarWidth, panel.height * panel.height / m_contentSize.height});
    if (m_contentSize.width > panel.width) renew(m_barAcross, {panel.width * panel.width / m_contentSize.width, kBarWidth});
}

// Uses the offset as it is; the limits are applied in `MoveTo`.
void ScrollPanel::ShowPanelContent(Vec2 offset) {
    m_offset = offset;
    m_content->SetPosition(offset);
    m_picture->BeginWithClear({0, 0, 0, 0});
    m_picture->DrawNode(m_content);
    m_picture->End();

    const Size panel = ContentSize();
    // A bar exists only if the content is larger than the panel in its direction, so the divisor
    // here and below can't be 0.
    if (m_barAcross) {
        const float room = panel.width - m_barAcross->ContentSize().width;
        m_barAcross->SetPosition(room * offset.x / (panel.width - m_contentSize.width), 2);
    }
    if (m_barDown) {
        // With a panel of 200, content of 800 and a bar of 50, the room is 150. Offset -600 (the
        // top) gives 150 * -600 / -600 = 150, and offset 0 (the bottom) gives 0.
        const float room = panel.height - m_barDown->ContentSize().height;
        m_barDown->SetPosition(panel.width - 7, room * offset.y / (panel.height - m_contentSize.height));
    }
}

// Can run repeatedly: the old picture is removed first, and the content is drawn again at the same
// offset.
void ScrollPanel::UpdateRenderTexture() {
    if (m_picture) m_picture->RemoveFromParent();
    const Size panel = ContentSize();
    m_picture = engine::RenderTexture::Create(static_cast<int>(panel.width), static_cast<int>(panel.height));
    m_picture->SetPosition(panel.At(0.5f, 0.5f));
    AddChild(m_picture);
    ShowPanelContent(m_offset);
}

void ScrollPanel::MoveTo(Vec2 offset) {
    const Size panel = ContentSize();
    const float left = panel.width - m_contentSize.width, top = panel.height - m_contentSize.height;
    // Content narrower than the panel stays at the left. The test also keeps `std::clamp` from
    // getting a lower limit above the upper one.
    const float x = left > 0 ? 0 : std::clamp(offset.x, left, 0.0f);
    // Content lower than the panel sticks to the top: a panel of 100 and content of 60 give y =
    // 40. Content of 300 can move between -200 and 0.
    const float y = top > 0 ? top : std::clamp(offset.y, top, 0.0f);
    ShowPanelContent({std::trunc(x), std::trunc(y)});
}

// --- Touches

bool ScrollPanel::OnTouchBegan(engine::Touch& touch) {
    m_touchStart = touch.LocationIn(*this);
    if (!m_enabled || !IsWholeChainVisible() || !Rect({}, ContentSize()).Contains(m_touchStart)) return false;
    m_dragStart = m_offset;
    m_speed = {};
    // A new touch halts a scroll that still runs from the last flick.
    EndTimer(kAutoMove);
    m_flicks->OpenGestureFlick(ToWorld().Apply(Rect({}, ContentSize())));
    m_flicks->OnTouchBegan(touch);
    return true;
}

void ScrollPanel::OnTouchMoved(engine::Touch& touch) {
    const Vec2 at = touch.LocationIn(*this);
    // Outside the panel the content stands still and `m_lastMove` isn't renewed, so a finger that
    // stays outside for over 100 ms doesn't flick either.
    if (!Rect({}, ContentSize()).Contains(at)) return;
    // Counts from the start of the drag, not from the last move, so the rounding in `MoveTo`
    // doesn't add up.
    MoveTo(m_dragStart + at - m_touchStart);
    m_flicks->OnTouchMoved(touch);
    m_lastMove = Velkor::TickClock::Now();
}

void ScrollPanel::OnTouchEnded(engine::Touch& touch) {
    constexpr std::uint64_t kRest = 100;  // milliseconds; a finger that has rested for longer doesn't flick
    if (Velkor::TickClock::Now() - m_lastMove <= kRest) m_flicks->OnTouchEnded(touch);
}

void ScrollPanel::OnGestureFlick(GESTURE_DIRECTION direction, float speed) {
    constexpr const char* kNames[] = {"左", "右", "上", "下"};
    constexpr float kStep = 30;  // points of the first step for a speed of one point per millisecond
    const bool across = direction == GESTURE_LEFT || direction == GESTURE_RIGHT;
    if (across ? m_contentSize.width < ContentSize().width : m_contentSize.height < ContentSize().height) return;
    // The offset grows to the right and upwards. A speed of 2 to the left gives a first step of
    // -60 points.
    const bool forward = direction == GESTURE_RIGHT || direction == GESTURE_UP;
    (across ? m_speed.x : m_speed.y) = speed * (forward ? kStep : -kStep);
    engine::Log(Velkor::Sprintf("Flick:%s, speed:%0.2f", kNames[direction], speed));
    Every(kAutoMove, 0.01f, {this, &ScrollPanel::StartAutoMove});
}

void ScrollPanel::StartAutoMove() {
    const Vec2 step{std::trunc(m_speed.x), std::trunc(m_speed.y)};
    // Ends once both parts are below one point. A first step of 30 shrinks by a tenth each time
    // and falls below 1 after 33 moves, about a third of a second.
    if (step == Vec2{}) return EndTimer(kAutoMove);
    MoveTo(m_offset + step);
    m_speed = m_speed * 0.9f;
}
