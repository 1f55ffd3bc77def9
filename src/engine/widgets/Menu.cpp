/*
 * Arranges items and turns the touch of one finger into a press, a release and a click. Touches
 * come either through the layer or through a listener with a fixed priority, and both routes end
 * in the same OnTouch methods. The first touch on an item claims m_finger, and later events of
 * other touches are ignored until it is free again. Press is the one place that changes m_pressed,
 * so the old item is released before the new one is selected.
 */
#include "engine/widgets/Menu.h"

namespace engine {

Menu* Menu::Create(const std::vector<MenuItem*>& items) { return Make<Menu>(items); }

Menu::Menu() {
    SetPassesOpacity(true);
    SetPassesColour(true);
    SetClaimsSeveralTouches(true);  // otherwise, a finger on one item would block other fingers everywhere behind the menu
}
Menu::~Menu() = default;

bool Menu::Init() { return Init({}); }

bool Menu::Init(const std::vector<MenuItem*>& items) {
    if (!Layer::Init()) return false;
    for (MenuItem* item : items) {
        if (item) AddChild(item);
    }
    SetTakesTouches(true);
    return true;
}

void Menu::SetAnchor(Vec2 anchor) { Node::SetAnchor(anchor); }

// --- Rows

void Menu::AlignInRow(float padding) {
    float x = 0;
    // The sum has one padding too many, which is taken off again. Widths 40 and 60 with padding 5
    // give 110, so the row starts at (5 - 110) / 2 = -52.5 and is 105 long.
    if (Anchor().x == 0.5f) {
        for (const auto& item : Children()) x += item->ContentSize().width * item->ScaleX() + padding;
        x = (padding - x) / 2;
    }
    for (const auto& item : Children()) {
        const float width = item->ContentSize().width * item->ScaleX();
        item->SetPosition(x + width * item->Anchor().x, 0);
        x += width + padding;
    }
}

void Menu::AlignInColumn(float padding) {
    float y = 0;
    for (const auto& item : Children()) y += item->ContentSize().height * item->ScaleY() + padding;
    // From here on, y is the top edge of the next item. Heights 20 and 30 with padding 10 give y =
    // 30, so the items span 30 to 10 and 0 to -30.
    y = (y - padding) / 2;
    for (const auto& item : Children()) {
        const float height = item->ContentSize().height * item->ScaleY();
        item->SetPosition(0, y - height * (1 - item->Anchor().y));
        y -= height + padding;
    }
}

// --- Touches

MenuItem* Menu::ItemAt(Vec2 world) const {
    if (IsClippedAt(world)) return nullptr;
    const auto& children = Children();
    MenuItem* near = nullptr;
    for (auto child = children.rbegin(); child != children.rend(); ++child) {  // front first
        auto* item = dynamic_cast<MenuItem*>(child->Get());
        if (!item || !item->IsVisible() || !item->IsEnabled()) continue;
        const Vec2 place = item->WorldToNode(world);
        if (Rect({}, item->ContentSize()).Contains(place)) return item;
        // An enlarged touch area only counts if no item contains the point itself, so the search
        // goes on. The first match is the one in front.
        if (!near && item->TouchArea().Contains(place)) near = item;
    }
    return near;
}

void Menu::Press(MenuItem* item) {
    // Selected and Unselected are virtual and may drop an item, so both are held until the calls
    // are over.
    const Strong<MenuItem> before(m_pressed.Get()), now(item);
    if (before == now) return;
    m_pressed = item;
    if (before) before->Unselected();
    if (now) now->Selected();
}

bool Menu::OnTouchBegan(Touch& touch) {
    if (!m_enabled || !IsWholeChainVisible()) return false;
    MenuItem* item = ItemAt(touch.location);
    if (!item) return false;
    if (m_finger) return true;  // a second finger presses nothing
    m_finger = touch.id;
    Press(item);
    return true;
}

void Menu::OnTouchMoved(Touch& touch) {
    if (m_finger == touch.id) Press(ItemAt(touch.location));
}

void Menu::OnTouchEnded(Touch& touch) {
    if (m_finger != touch.id) return;
    m_finger.reset();
    const Strong<MenuItem> item(m_pressed.Get());
    // Tested before the release, which may change the item. An item that was disabled or hidden
    // during the press isn't found, and so isn't clicked.
    const bool inside = item && IsWholeChainVisible() && ItemAt(touch.location) == item;
    Press(nullptr);
    // Comes last, when the finger and the press are already cleared, because the callback may
    // change the menu or start another press.
    if (inside) item->Activate();
}

void Menu::OnTouchCancelled(Touch& touch) {
    if (m_finger != touch.id) return;
    m_finger.reset();
    Press(nullptr);
}

void Menu::SetTouchPriority(int priority) {
    if (priority == m_priority) return;
    m_priority = priority;
    if (m_first) Input::Remove(m_first);
    m_first = nullptr;
    // The layer's own touches are off while the listener exists, so that no touch arrives twice.
    SetTakesTouches(priority == 0);
    if (priority == 0) return;
    m_first = TouchListener::Create();
    m_first->swallows = m_first->claimsSeveral = true;
    m_first->began = {this, &Menu::OnTouchBegan};
    m_first->moved = {this, &Menu::OnTouchMoved};
    m_first->ended = {this, &Menu::OnTouchEnded};
    m_first->cancelled = {this, &Menu::OnTouchCancelled};
    // A menu that hasn't entered yet adds its listener in OnEnter.
    if (IsEntered()) Input::Add(m_first, priority);
}

void Menu::OnEnter() {
    Layer::OnEnter();
    if (m_first) Input::Add(m_first, m_priority);
}

void Menu::OnExit() {
    if (m_first) Input::Remove(m_first);
    Press(nullptr);
    Layer::OnExit();
}

}
