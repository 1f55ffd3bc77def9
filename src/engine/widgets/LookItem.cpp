/*
 * Shows one of up to three inner nodes, chosen by the item's enabled and selected flags. The three
 * setters go through Exchange, which swaps and places the held node. The overrides that change a
 * flag let MenuItem store it first, because ShowLook reads it back to choose the node.
 */
#include "engine/widgets/LookItem.h"

#include "engine/pictures/Sprite.h"

namespace engine {

LookItem* LookItem::Create(Node* normal, Node* pressed, Node* disabled, Slot onClick) {
    return Make<LookItem>(normal, pressed, disabled, std::move(onClick));
}

LookItem* LookItem::CreateFromFiles(const std::string& normal, const std::string& pressed, const std::string& disabled, Slot onClick) {
    const auto look = [](const std::string& file) {
        Sprite* sprite = Sprite::Create(file);  // reports a missing file
        // A sprite without a texture becomes null, so ShowLook falls back to the normal look.
        return sprite->GetTexture() ? sprite : nullptr;
    };
    return Create(look(normal), look(pressed), look(disabled), std::move(onClick));
}

bool LookItem::Init(Node* normal, Node* pressed, Node* disabled, Slot onClick) {
    SetNormal(normal);
    SetPressed(pressed);
    SetDisabled(disabled);
    return MenuItem::Init(std::move(onClick));
}

void LookItem::Exchange(Strong<Node>& held, Node* look) {
    // Setting the same node again skips the swap but still places it, which helps after its size
    // or anchor has changed.
    if (held != look) {
        if (held) RemoveInner(held);
        held = look;
        if (look) AddInner(look, 0);
    }
    if (look) {
        // Puts the look's lower left corner at the item's origin: a 40 x 20 look with anchor (0.5,
        // 0.5) goes to (20, 10).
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

void LookItem::ShowLook() {
    Node* shown = m_normal;
    // A disabled item without a disabled look shows the normal one, even while it is selected.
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

}
