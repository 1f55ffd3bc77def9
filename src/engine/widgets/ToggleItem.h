#pragma once
#include "engine/widgets/MenuItem.h"

namespace engine {

/// A menu item that shows one of several items. A tap shows the next one, and then calls the callback with the `ToggleItem`.
class ToggleItem : public MenuItem {
public:
    static ToggleItem* Create(const std::vector<MenuItem*>& items, Slot onClick = {});
    std::size_t Index() const { return m_index; }
    void SetIndex(std::size_t index);  // doesn't call the callback
    MenuItem* Shown() const;
    void Selected() override;
    void Unselected() override;
    void Activate() override;
    void SetEnabled(bool on) override;

private:
    std::vector<Strong<MenuItem>> m_items;
    std::size_t m_index = 0;
};

}
