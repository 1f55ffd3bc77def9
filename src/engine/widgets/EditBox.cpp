/*
 * Holds the text as UTF-32 characters with a cursor index, and lets taps, keys, typed text and
 * unfinished input-method text change it. `Replace` makes the player's changes, and `ShowText`
 * then draws the whole state inside a clipping rectangle and tells the view where the text is. At
 * most one box is edited at a time: `BeginEditing` first ends the editing of the previous box,
 * then adds a key and a touch listener, which `EndEditing` removes again.
 */
#include "engine/widgets/EditBox.h"

#include <algorithm>
#include <cmath>

#include "core/text/Unicode.h"
#include "engine/input/Keys.h"
#include "engine/pictures/NineSlice.h"
#include "engine/system/View.h"
#include "engine/text/Label.h"
#include "engine/text/TextLayout.h"
#include "engine/tree/ClippingNode.h"
#include "engine/tree/Layer.h"

namespace engine {

namespace {

constexpr float kEdge = 6, kBlinkTime = 0.5f;
constexpr int kHintOpacity = 160;       // opacity of the placeholder, which has the text's colour
constexpr int kBeforeAll = -1'000'000;  // touch priority before all other listeners

// The box that is being edited, or null. The reference is weak, so it doesn't keep a box alive.
Weak<EditBox>& Edited() {
    static auto& box = *new Weak<EditBox>;  // never destroyed, because nodes may be destroyed later
    return box;
}

std::string Utf8(std::u32string_view characters) { return Velkor::NarrowString(std::wstring(characters.begin(), characters.end())); }

}

EditBox* EditBox::Create(Size size, const std::string& ground) { return Make<EditBox>(size, ground); }

EditBox::EditBox()
    : m_ground(NineSlice::Create(nullptr)),
      m_room(ClippingRectNode::Create({})),
      m_label(Label::Create({}, {}, 20)),
      m_hint(Label::Create({}, {}, 20)),
      m_cursor(ColourLayer::Create({255, 255, 255}, {2, 20})),
      m_underline(ColourLayer::Create({255, 255, 255}, {1, 1})) {
    AddInner(m_ground, 0);
    AddInner(m_room, 0);
    m_room->SetPassesOpacity(true);
    // The casts give the braced list one element type, `Node*`, which the loop needs.
    for (Node* part : {static_cast<Node*>(m_hint.Get()), static_cast<Node*>(m_label.Get()), m_underline.Get(), m_cursor.Get()}) {
        m_room->AddChild(part);
        part->SetAnchor(0, 0.5f);
    }
    m_hint->SetOpacity(kHintOpacity);
    m_cursor->SetVisible(false);
    m_underline->SetVisible(false);
}

EditBox::~EditBox() {
    // This listener was added with a priority instead of a node, and its callback holds a plain
    // `this`, so it must not outlive the box.
    if (m_beside) Input::Remove(m_beside);
}

bool EditBox::Init(Size size, const std::string& ground) {
    if (!ground.empty()) m_ground->SetPicture(ground);
    SetIgnoresContentSize(false);
    SetContentSize(size);
    SetTouchEnabled(true);
    return Widget::Init();
}

// --- Text and look

void EditBox::SetText(const std::string& text) {
    m_characters = Characters(text);
    // With a limit of 3, "hello" becomes "hel" and the cursor goes to 3. `m_text` is made from the
    // shortened characters, so `Text()` agrees with what is shown.
    if (m_maxLength > 0 && m_characters.size() > static_cast<std::size_t>(m_maxLength))
        m_characters.resize(static_cast<std::size_t>(m_maxLength));
    m_text = Utf8(m_characters);
    m_composed.clear();
    m_at = m_characters.size();
    ShowText();
}

void EditBox::SetMaxLength(int characters) {
    // A negative limit counts as 0. Setting the text again shortens it at once, but also drops
    // unfinished text and moves the cursor to the end.
    m_maxLength = std::max(0, characters);
    SetText(m_text);
}

void EditBox::SetFont(const std::string& font, float size) {
    // From now on `OnSizeChanged` no longer chooses the font sizes. The placeholder follows the
    // size given here, but not the font, until it gets a font of its own.
    m_hasFont = true;
    m_label->SetFont(font);
    m_label->SetFontSize(size);
    if (!m_hasHintFont) m_hint->SetFontSize(size);
    ShowText();
}

void EditBox::SetTextColour(Rgb colour) {
    m_label->SetTextColour(colour);
    m_hint->SetTextColour(colour);
    m_cursor->SetColour(colour);
    m_underline->SetColour(colour);
}

void EditBox::SetPlaceholder(const std::string& text) { m_hint->SetText(text); }

void EditBox::SetPlaceholderFont(const std::string& font, float size) {
    m_hasHintFont = true;
    m_hint->SetFont(font);
    m_hint->SetFontSize(size);
}

void EditBox::SetMasked(bool on) {
    m_masked = on;
    ShowText();
}

void EditBox::OnSizeChanged() {
    const Size size = ContentSize();
    m_ground->SetContentSize(size);
    m_ground->SetPosition(size.At(0.5f, 0.5f));
    m_room->SetPosition(kEdge, 0);
    // A box 200 wide leaves 188 for the text. A box narrower than both edges gets a width of 0,
    // not a negative one.
    m_room->SetContentSize({std::max(0.0f, size.width - 2 * kEdge), size.height});
    // Half the height, within limits: a height of 40 gives size 20, a height of 100 gives 30, and
    // a height of 20 gives 12.
    const float fontSize = std::clamp(size.height / 2, 12.0f, 30.0f);
    if (!m_hasFont) m_label->SetFontSize(fontSize);
    if (!m_hasFont && !m_hasHintFont) m_hint->SetFontSize(fontSize);
    ShowText();
}

// A masked text has one dot for each character, so cursor indexes stay valid. `WidthOf` measures
// the dots too, which keeps the cursor in line with what is drawn.
std::string EditBox::Shown(std::u32string_view characters) const {
    return Utf8(m_masked ? std::u32string(characters.size(), U'•') : std::u32string(characters));
}

float EditBox::WidthOf(std::u32string_view characters) const {
    return characters.empty() ? 0 : Label::Measure(Shown(characters), m_label->Font(), m_label->FontSize()).width;
}

// Must run after each change of the characters, the unfinished text, the cursor or the size. It
// needs `m_at` to be at most the number of characters, because `insert` and `substr` throw beyond
// that.
void EditBox::ShowText() {
    std::u32string all = m_characters;
    all.insert(m_at, m_composed);
    m_label->SetText(Shown(all));
    m_hint->SetVisible(all.empty());

    // During editing, a long text moves so that the cursor stays visible. Otherwise, the start of the text is shown.
    const Size room = m_room->ContentSize();
    // The unfinished text starts at `before`, and the cursor stands behind it, at `cursor`.
    const float before = WidthOf(std::u32string_view(all).substr(0, m_at)), composed = WidthOf(m_composed), cursor = before + composed;
    float left = 0;
    if (IsEditing()) {
        const float end = room.width - m_cursor->ContentSize().width;
        // Keeps the present shift, but leaves no needless gap at the right. In a room 100 wide
        // with a cursor 2 wide, `end` is 98, so a label 150 wide can move left to -52 at most.
        // `min` keeps the bounds in order for a short text.
        left = std::clamp(m_label->Position().x, std::min(0.0f, end - m_label->ContentSize().width), 0.0f);
        // Now the cursor must fit. If the shift is -52 and the cursor is at 30 in the text, the
        // bounds are -30 and 68, so the shift becomes -30 and the cursor stands at the left edge.
        // `max` keeps the bounds in order if the room is narrower than the cursor.
        left = std::clamp(left, -cursor, std::max(-cursor, end - cursor));
    }
    m_label->SetPosition(left, room.height / 2);
    m_hint->SetPosition(0, room.height / 2);
    const float line = m_label->FontSize() * 1.2f;
    m_cursor->SetContentSize({2, line});
    m_cursor->SetPosition(left + cursor, room.height / 2);
    m_underline->SetVisible(!m_composed.empty());
    m_underline->SetContentSize({composed, 1});
    m_underline->SetPosition(left + before, (room.height - line) / 2);

    if (!IsEditing()) return;
    // Restarts the blinking, so that the cursor is visible right after each key or tap.
    m_blink = 0;
    m_cursor->SetVisible(true);
    // Also starts the text input when editing begins, as `BeginEditing` calls this method. The
    // area starts at the unfinished text, but never left of the room, and its extra 2 are the
    // cursor's width.
    View::StartText(m_room->ToWorld().Apply(Rect{{std::max(0.0f, left + before), (room.height - line) / 2}, {composed + 2, line}}));
}

void EditBox::OnFrame(float dt) {
    // One period lasts 1 second, and the cursor shows in its first half. From 0.9, a frame of 0.3
    // leads to 0.2, so the cursor is visible.
    m_blink = std::fmod(m_blink + dt, 2 * kBlinkTime);
    m_cursor->SetVisible(IsEditing() && m_blink < kBlinkTime);
}

// --- Editing

void EditBox::Released() {
    // The first tap only starts the editing, with the cursor at the end. While there is unfinished
    // text, a tap leaves the cursor alone.
    if (!IsEditing()) {
        BeginEditing();
    } else if (m_composed.empty()) {
        // The cursor goes to the gap between two characters that is nearest to the finger, or to the start or end of the text.
        const float x = m_label->WorldToNode(TouchEnd()).x;
        m_at = 0;
        float before = 0;
        // With characters 10 wide and a tap at 14, the first middle, 5, is passed and the second,
        // 15, is not, so the cursor goes to 1. Whole beginnings of the text are measured, as in
        // `ShowText`.
        while (m_at < m_characters.size()) {
            const float after = WidthOf(std::u32string_view(m_characters).substr(0, m_at + 1));
            if (x < (before + after) / 2) break;
            before = after;
            ++m_at;
        }
        ShowText();
        View::ShowKeyboard();
    }
    Widget::Released();
}

void EditBox::BeginEditing() {
    if (IsEditing() || !IsEnabled() || !IsEntered()) return;
    // The strong references keep both boxes alive while listeners run, even if a listener removes
    // them from the tree.
    const Strong<EditBox> keep(this), other(Edited().Get());
    // Must come before `Edited()` is set, because `EndEditing` clears it and also ends the view's
    // text input.
    if (other) other->EndEditing();
    Edited() = this;
    // From here on `IsEditing()` is true, which `ShowText` below depends on.
    m_keys = KeyListener::Create();
    m_keys->pressed = {this, &EditBox::Press};
    m_keys->typed = {this, &EditBox::Type};
    m_keys->composing = {this, &EditBox::Compose};
    Input::Add(m_keys, this);
    m_beside = TouchListener::Create();
    // Returning false doesn't claim the touch, so that a tap beside the box can still reach what
    // lies there.
    m_beside->began = {this, [this](Touch& touch) {
                           if (!HitTest(touch.location)) EndEditing();
                           return false;
                       }};
    Input::Add(m_beside, kBeforeAll);
    m_at = m_characters.size();
    // The record belongs to the keys of one editing session. Old entries would make Backspace skip
    // deletions.
    m_taken.clear();
    WantFrames();
    ShowText();
    // Called last, when the state is complete, so the listener can call `SetText`.
    if (m_editListener) m_editListener->OnEditBegan(this);
}

void EditBox::EndEditing() {
    // Lets callers such as `SetVisible` and `OnExit` call this at any time. The listener hears of
    // each end only once.
    if (!IsEditing()) return;
    const Strong<EditBox> keep(this);
    Input::Remove(m_keys);
    Input::Remove(m_beside);
    // Must be null before `ShowText`, which otherwise would start the text input again. With
    // editing over, it shows the start of the text.
    m_keys = nullptr;
    m_beside = nullptr;
    Edited() = nullptr;
    View::EndText();
    WantFrames(false);
    m_composed.clear();
    m_cursor->SetVisible(false);
    ShowText();
    if (m_editListener) m_editListener->OnEditEnded(this);
}

void EditBox::SetEnabled(bool on) {
    if (!on) EndEditing();
    Widget::SetEnabled(on);
}

void EditBox::SetVisible(bool visible) {
    if (!visible) EndEditing();
    Widget::SetVisible(visible);
}

void EditBox::OnExit() {
    EndEditing();
    Widget::OnExit();
}

// --- Keys

void EditBox::Press(int key) {
    if (!m_composed.empty()) return;  // the key is for the input method
    switch (key) {
        case Key::Backspace:
            // An on-screen keyboard types unfinished words, too. When the player chooses a word, the keyboard first deletes the unfinished
            // one with Backspace, once for each character. For a character that the field has refused, there is nothing to delete.
            if (!m_taken.empty() && View::HasScreenKeyboard()) {
                // If "1a" is typed into a `Decimal` field, the record is true, false. The first
                // Backspace takes the false and deletes nothing, the second takes the true and
                // deletes the "1".
                const bool stands = m_taken.back();
                m_taken.pop_back();
                if (!stands) return;
            }
            if (m_at > 0) Replace(m_at - 1, 1, {});
            return;
        case Key::Delete:
            if (m_at < m_characters.size()) Replace(m_at, 1, {});
            return;
        case Key::Return:
        case Key::PadEnter:
            EndEditing();
            if (m_editListener) m_editListener->OnEditReturn(this);
            return;
        case Key::Escape:
            return EndEditing();
        case Key::Tab:
            return EditNext();
        case Key::Left:
            // The comparison counts as 0 or 1, so the unsigned index can't fall below 0. The Right
            // key stops at the end in the same way.
            m_at -= m_at > 0;
            break;
        case Key::Right:
            m_at += m_at < m_characters.size();
            break;
        case Key::Home:
            m_at = 0;
            break;
        case Key::End:
            m_at = m_characters.size();
            break;
        default:
            return;
    }
    ShowText();
}

// Moves to the next field in reading order, and from the last one to the first. Searches the smallest part of the node tree that has other
// fields, so that Tab stays inside a form that has several fields.
void EditBox::EditNext() {
    std::vector<EditBox*> fields;
    const std::function<void(Node&)> collect = [&](Node& node) {
        // A hidden node also hides the fields below it, so the search skips them all.
        if (!node.IsVisible()) return;
        if (auto* field = dynamic_cast<EditBox*>(&node); field && field->IsWholeChainEnabled()) fields.push_back(field);
        for (const auto& child : node.Children()) collect(*child);
    };
    // Climbs one ancestor at a time and collects afresh, until a subtree holds at least two usable
    // fields or the root is reached.
    for (Node* above = Parent(); above && fields.size() < 2; above = above->Parent()) {
        fields.clear();
        collect(*above);
    }
    std::ranges::stable_sort(fields, {}, [](const EditBox* field) {
        const Vec2 corner = field->NodeToWorld({});
        // World y grows upwards, so its negative puts higher fields first. Fields at exactly the
        // same height go from left to right.
        return std::pair(-corner.y, corner.x);
    });
    const auto own = std::ranges::find(fields, this);
    if (fields.size() < 2 || own == fields.end()) return;
    // Strong, because the listener called by `EndEditing` may remove the next field.
    const Strong<EditBox> next(own + 1 == fields.end() ? fields.front() : own[1]);
    EndEditing();
    next->BeginEditing();
}

void EditBox::Type(const std::string& utf8) {
    m_composed.clear();
    std::u32string typed;
    for (const char32_t character : Characters(utf8)) {
        // Counts the characters accepted in this call, too. With a limit of 5 and 4 characters
        // present, typing "ab" accepts "a" and refuses "b".
        const bool isFull = m_maxLength > 0 && m_characters.size() + typed.size() >= static_cast<std::size_t>(m_maxLength);
        const bool isDecimal = character == U'.' || (character >= U'0' && character <= U'9');
        // Records refused characters as well, since `Press` needs one entry for each. Kinds other
        // than `Decimal` refuse only control characters below the space, and characters beyond the
        // limit.
        m_taken.push_back(!isFull && (m_kind == Kind::Decimal ? isDecimal : character >= U' '));
        if (m_taken.back()) typed += character;
    }
    // The unfinished text is gone even if nothing was accepted, so the field must be drawn again.
    // The listener isn't called.
    if (typed.empty()) return ShowText();
    Replace(m_at, 0, typed);
}

void EditBox::Compose(const std::string& utf8) {
    // Each call replaces the whole unfinished text. It stays out of `m_characters`, so neither
    // `Text()` nor the length limit counts it.
    m_composed = Characters(utf8);
    ShowText();
}

void EditBox::Replace(std::size_t from, std::size_t count, std::u32string_view with) {
    m_characters.replace(from, count, with);
    // Backspace at 3 calls this with `from` 2 and leaves the cursor at 2. Delete at 2 also passes
    // 2, so the cursor stays.
    m_at = from + with.size();
    m_text = Utf8(m_characters);
    ShowText();
    // The listener gets a copy, which stays unchanged if it calls `SetText`.
    if (m_editListener) m_editListener->OnEditChanged(this, std::string(m_text));
}

}
