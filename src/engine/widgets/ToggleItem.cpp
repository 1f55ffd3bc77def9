#include "engine/widgets/ToggleItem.h"

namespace engine {

ToggleItem* ToggleItem::Create(const std::vector<MenuItem*>& items, Slot onClick) {
    auto* toggle = Make<ToggleItem>();
    toggle->OnClick(std::move(onClick));
    for (MenuItem* item : items) {
        if (item) toggle->m_items.emplace_back(item);
    }
    toggle->SetIndex(0);
    return toggle;
}

MenuItem* ToggleItem::Shown() const { return m_index < m_items.size() ? m_items[m_index].Get() : nullptr; }

void ToggleItem::SetIndex(std::size_t index) {
    if (index >= m_items.size()) return;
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
    if (!m_items.empty()) SetIndex((m_index + 1) % m_items.size());
    MenuItem::Activate();
}

void ToggleItem::SetEnabled(bool on) {
    MenuItem::SetEnabled(on);
    for (const auto& item : m_items) item->SetEnabled(on);
}

}
