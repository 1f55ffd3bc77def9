#pragma once
#include "engine/widgets/MenuItem.h"

namespace engine {

/// Several items in one place; a tap shows the next and then calls the handler with the toggle.
class ToggleItem : public MenuItem {
public:
    static ToggleItem* Create(const std::vector<MenuItem*>& items, Slot onClick = {});
    std::size_t Index() const { return m_index; }
    void SetIndex(std::size_t index);  // calls nothing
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
