/*
 * Implements the items of a menu: a plain one, one that switches between looks, and one that steps
 * through several items. The base class keeps the selected and enabled flags and calls the
 * handler. The others let it change the flags first and then bring their inner nodes into line, so
 * what is shown follows from the flags.
 */
#include "engine/Menu.h"

namespace engine {

MenuItem* MenuItem::Create(Slot onClick) { return Make<MenuItem>(std::move(onClick)); }

MenuItem::MenuItem() {
    SetAnchor(0.5f, 0.5f);
    SetPassesOpacity(true);
    SetPassesColour(true);
}

bool MenuItem::Init(Slot onClick) {
    m_onClick = std::move(onClick);
    return true;
}

void MenuItem::Activate() {
    if (!m_enabled) return;
    // The handler may remove the item from its menu. Without this reference, the item and the
    // handler in it could be destroyed during the call.
    const Strong<MenuItem> keep(this);
    m_onClick(this);
}

// --- Looks

LookItem* LookItem::Create(Node* normal, Node* pressed, Node* disabled, Slot onClick) {
    return Make<LookItem>(normal, pressed, disabled, std::move(onClick));
}

LookItem* LookItem::CreateFromFiles(const std::string& normal, const std::string& pressed, const std::string& disabled, Slot onClick) {
    const auto look = [](const std::string& file) { return file.empty() ? nullptr : Sprite::Create(file); };
    return Create(look(normal), look(pressed), look(disabled), std::move(onClick));
}

bool LookItem::Init(Node* normal, Node* pressed, Node* disabled, Slot onClick) {
    SetNormal(normal);
    SetPressed(pressed);
    SetDisabled(disabled);
    return MenuItem::Init(std::move(onClick));
}

void LookItem::Exchange(Strong<Node>& held, Node* look) {
    if (held != look) {
        if (held) RemoveInner(held);
        held = look;
        if (look) AddInner(look, 0);
    }
    if (look) {
        // A look placed by its anchor has to be moved by that much to cover the item from its
        // origin: one of 100 x 40 with its anchor in the middle goes to (50, 20).
        look->SetPosition(look->IsPlacedByAnchor() ? look->ContentSize().At(look->Anchor().x, look->Anchor().y) : Vec2{});
    }
    ShowLook();
}

void LookItem::SetNormal(Node* look) {
    Exchange(m_normal, look);
    if (look) SetContentSize(look->ContentSize());
}

void LookItem::SetPressed(Node* look) { Exchange(m_pressed, look); }
void LookItem::SetDisabled(Node* look) { Exchange(m_disabled, look); }

// Being disabled outranks being selected: a disabled item shows its disabled look or else the
// normal one, but not the pressed one.
void LookItem::ShowLook() {
    Node* shown = m_normal;
    if (!IsEnabled() && m_disabled) {
        shown = m_disabled;
    } else if (IsEnabled() && IsSelected() && m_pressed) {
        shown = m_pressed;
    }
    for (Node* look : {m_normal.Get(), m_pressed.Get(), m_disabled.Get()}) {
        if (look) look->SetVisible(look == shown);
    }
}

void LookItem::Selected() {
    MenuItem::Selected();
    ShowLook();
}

void LookItem::Unselected() {
    MenuItem::Unselected();
    ShowLook();
}

void LookItem::SetEnabled(bool on) {
    MenuItem::SetEnabled(on);
    ShowLook();
}

// --- Toggles

ToggleItem* ToggleItem::Create(const std::vector<MenuItem*>& items, Slot onClick) {
    auto* toggle = Make<ToggleItem>();
    toggle->OnClick(std::move(onClick));
    for (MenuItem* item : items) {
        // Null entries are dropped, so indices count only the real items.
        if (item) toggle->m_items.emplace_back(item);
    }
    toggle->SetIndex(0);
    return toggle;
}

MenuItem* ToggleItem::Shown() const { return m_index < m_items.size() ? m_items[m_index].Get() : nullptr; }

void ToggleItem::SetIndex(std::size_t index) {
    if (index >= m_items.size()) return;
    // The item taken out stays alive, since `m_items` still holds it.
    if (MenuItem* before = Shown()) RemoveInner(before);
    m_index = index;
    MenuItem* now = Shown();
    AddInner(now, 0);
    now->SetPosition(now->ContentSize().At(now->Anchor().x, now->Anchor().y));
    SetContentSize(now->ContentSize());
}

void ToggleItem::Selected() {
    MenuItem::Selected();
    if (MenuItem* shown = Shown()) shown->Selected();
}

void ToggleItem::Unselected() {
    MenuItem::Unselected();
    if (MenuItem* shown = Shown()) shown->Unselected();
}

void ToggleItem::Activate() {
    if (!IsEnabled()) return;
    // Moves on before the handler runs, so the handler sees the new index. With three items, index
    // 2 is followed by (2 + 1) % 3 = 0. The handlers of the inner items aren't called.
    if (!m_items.empty()) SetIndex((m_index + 1) % m_items.size());
    MenuItem::Activate();
}

void ToggleItem::SetEnabled(bool on) {
    MenuItem::SetEnabled(on);
    // Goes to the hidden items as well, or they would appear in an outdated state when their turn
    // comes.
    for (const auto& item : m_items) item->SetEnabled(on);
}

}
