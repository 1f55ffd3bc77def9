/*
 * Shows one panel at a time with a title, scrolling text and a list of choices. `Show` builds the
 * nodes, adds the listeners and then enters the tree. A tap looks up its control in `m_controls`
 * and passes the number to the callback. Neither a choice nor the close button hides the sheet by
 * itself; that takes a call to `Hide` or another `Show`.
 */
#include "engine/system/Sheet.h"

#include <cmath>

#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "engine/system/Paper.h"
#include "engine/tree/ClippingNode.h"

namespace engine {
namespace {

constexpr int kPriority = -59000;  // claims touches after `NoticeBox` and before the program
constexpr float kBarHeight = 74, kTitleSize = 30, kEdge = 32, kGap = 16, kPicture = 150;
constexpr float kWheelStep = 60, kSlip = 10;  // `kSlip` is how far a finger may move during a tap

/// Makes a button for a text, or a sprite for the path of a picture.
Node* MakeChoice(const std::string& name, const std::string& choice) {
    if (!choice.starts_with('/')) return Paper::Button(name, choice);
    Sprite* const picture = Sprite::Create(Texture::Create(choice, {}));  // not from the cache, because the file may have changed
    const Size size = picture->ContentSize();
    picture->SetName(name);
    // Makes the longer side 150: a picture of 600 x 300 gets the scale 0.25. The 1 prevents a
    // division by zero for an empty picture.
    picture->SetScale(kPicture / std::max({size.width, size.height, 1.0f}));
    return picture;
}

Strong<Sheet>& TheOne() {
    static auto& sheet = *new Strong<Sheet>;
    return sheet;
}

}

void Sheet::Show(const Content& content, Callback<void(int)> chosen) {
    // The earlier sheet goes without a call to its callback.
    Hide();
    Sheet* const sheet = Make<Sheet>();
    sheet->m_chosen = std::move(chosen);
    sheet->Build(content);
    sheet->Listen();
    TheOne() = sheet;
    sheet->Enter();
}

Sheet* Sheet::Present() { return TheOne(); }

void Sheet::Hide() {
    // Empties the global first, so that `Present` already returns null during `Exit`. The local
    // reference keeps the sheet alive until the end of this method.
    const Strong<Sheet> sheet = std::exchange(TheOne(), nullptr);
    if (!sheet) return;
    Input::Remove(sheet->m_touches);
    Input::Remove(sheet->m_mouse);
    sheet->Exit();
    sheet->CleanUp();
}

bool Sheet::PressClose() {
    // Holds its own reference, because the callback may call `Hide`.
    const Strong<Sheet> sheet = TheOne();
    if (sheet) sheet->m_chosen(kClose);
    return sheet != nullptr;
}

void Sheet::Build(const Content& content) {
    const Size size = content.frame.size;
    SetContentSize(size);
    SetPosition(content.frame.origin);
    AddChild(ColourLayer::Create(Paper::kGround, size));
    auto* bar = ColourLayer::Create(Paper::kBar, {size.width, kBarHeight});
    bar->SetPosition(0, size.height - kBarHeight);
    AddChild(bar);
    auto* title = Paper::Text(content.title, kTitleSize);
    title->SetAnchor(0, 0.5f);
    title->SetPosition(kEdge, kBarHeight / 2);
    bar->AddChild(title);
    AddControl(*bar, Paper::Button("close", "關閉"), kClose, {1, 0.5f}, {size.width - kGap, kBarHeight / 2});

    // The choices are below the text. The text scrolls if there isn't enough room for all of it.
    const float width = size.width - 2 * kEdge, top = size.height - kBarHeight - kGap;
    Node* const choices = LayChoices(content.choices, width);
    auto* words = Paper::Text(content.words, Paper::kTextSize, width, AlignX::Left);
    const float height = words->ContentSize().height;
    // The text gets the room that the bar, the choices and the gaps leave. In a sheet 700 high,
    // `top` is 610. Choices 120 high leave 610 - 32 - 120 = 458, so text 600 high can scroll by
    // 142. If the choices need all the room, no text is shown.
    const float shown = std::clamp(top - 2 * kGap - choices->ContentSize().height, 0.0f, height);
    // The clipped area reaches down from the node's origin, so the text, anchored at its top left
    // corner, starts at y = 0 and moves up to show its later lines.
    auto* window = ClippingRectNode::Create({{0, -shown}, {width, shown}});
    window->SetPosition(kEdge, top);
    words->SetName("words");
    words->SetAnchor(0, 1);
    window->AddChild(words);
    AddChild(window);
    choices->SetPosition(kEdge, top - shown - kGap);
    AddChild(choices);
    m_words = words;
    m_mostScroll = height - shown;
}

/// Returns a node with the choices in rows. Its position is the top left corner of the first row.
Node* Sheet::LayChoices(const std::vector<std::string>& choices, float width) {
    auto* rows = Node::Create();
    Vec2 at;
    float rowHeight = 0;
    for (std::size_t i = 0; i < choices.size(); ++i) {
        Node* const choice = MakeChoice("choice" + std::to_string(i), choices[i]);
        const Size size = choice->ContentSize() * choice->Scale();
        // The first choice of a row stays there even if it is too wide, or else an empty row would
        // come before it. With a width of 700 and buttons 300 wide, the third would end at 632 +
        // 300 = 932, so it starts a new row.
        if (at.x > 0 && at.x + size.width > width) {
            at = {0, at.y - rowHeight - kGap};
            rowHeight = 0;
        }
        AddControl(*rows, choice, static_cast<int>(i), {0, 1}, at);
        at.x += size.width + kGap;
        rowHeight = std::max(rowHeight, size.height);
    }
    // `at.y` is 0 or negative, so subtracting it adds the rows above the last one. Two rows of
    // buttons give 58 + 74 = 132; no choices give 0.
    rows->SetContentSize({width, rowHeight - at.y});
    return rows;
}

void Sheet::AddControl(Node& parent, Node* control, int choice, Vec2 anchor, Vec2 position) {
    control->SetAnchor(anchor);
    control->SetPosition(position);
    parent.AddChild(control);
    m_controls.emplace_back(control, choice);
}

void Sheet::Listen() {
    const auto covers = [this](Vec2 world) { return Rect({}, ContentSize()).Contains(WorldToNode(world)); };
    m_touches = TouchListener::Create();
    m_touches->swallows = true;
    // Claims only touches that begin on the sheet. Others go on to the listeners after it.
    m_touches->began = {this, [covers](Touch& touch) { return covers(touch.location); }};
    m_touches->moved = {this, [this](Touch& touch) { Scroll(touch.Moved().y); }};
    m_touches->ended = {this, &Sheet::Press};
    Input::Add(m_touches, kPriority);
    m_mouse = MouseListener::Create();
    m_mouse->moved = {this, [covers](MouseEvent& event) { event.stop = covers(event.location); }};
    m_mouse->wheel = {this, [this, covers](MouseEvent& event) {
                          event.stop = covers(event.location);
                          if (event.stop) Scroll(event.wheel.y * kWheelStep);
                      }};
    Input::Add(m_mouse, kPriority);
}

void Sheet::Press(const Touch& touch) {
    const Vec2 slip = touch.location - touch.start;
    // Compares only where the touch began and ended. A slip of (6, 8) is exactly 10 and still a
    // tap; (8, 8) is about 11.3 and isn't.
    if (std::hypot(slip.x, slip.y) > kSlip) return;
    for (const auto& [control, choice] : m_controls) {
        // Returns straight after the callback, which may have hidden the sheet, so the loop
        // doesn't touch `m_controls` again.
        if (Rect({}, control->ContentSize()).Contains(touch.LocationIn(*control))) return m_chosen(choice);
    }
}

// At 0 the top of the text shows, at `m_mostScroll` its end. If that is 142, a wheel step of 60
// from 100 stops at 142. Text that fits has a limit of 0 and stays put.
void Sheet::Scroll(float distance) { m_words->SetY(std::clamp(m_words->Position().y + distance, 0.0f, m_mostScroll)); }

}
