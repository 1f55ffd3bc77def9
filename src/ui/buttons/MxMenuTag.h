#pragma once
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"

class MxMenuTag;

/// A tab of an `MxMenuTag`, identified by its tag. It stays selected until another tab is selected. `onClick` is called twice for a tap:
/// when the finger touches the tab, and again when it is lifted.
class MxMenuItemImageTag : public engine::LookItem {
public:
    static MxMenuItemImageTag* Create(const std::string& normalImage, const std::string& selectedImage, int tag, engine::Slot onClick);
    /// `selected` may be null.
    static MxMenuItemImageTag* Create(engine::Node* normal, engine::Node* selected, int tag, engine::Slot onClick);

    MxMenuTag* getMenu() const { return m_menu; }
    void setMenu(MxMenuTag* menu);

    void Selected() override;
    void Unselected() override {}  // called when the finger leaves the tab or is lifted; the tab stays selected
    void Deselect();               // called when another tab is selected
    void SetVisible(bool visible) override;

private:
    engine::Weak<MxMenuTag> m_menu;
};

/// A row of tabs of which one is selected.
class MxMenuTag : public engine::Menu {
public:
    /// Null if there are no items.
    static MxMenuTag* Create(const std::vector<MxMenuItemImageTag*>& items) { return engine::Make<MxMenuTag>(items); }
    using Menu::Init;
    bool Init(const std::vector<MxMenuItemImageTag*>& items);

    /// If the menu's anchor x is 0.5, the row is centred at the menu's position, and hidden tabs keep their places. Otherwise, the row
    /// begins at the menu's position if the tabs' own anchor x is 0, and hidden tabs take no room.
    void alignItemsHorizontallyWithPadding(float spacing);
    void AlignItems() { alignItemsHorizontallyWithPadding(m_spacing); }

    int getTagIndex() const { return m_tagIndex; }  // tag of the selected tab; 0 before the first selection
    /// Selects the next visible tab and calls its `onClick` twice, as a tap does. If there is none, does nothing and returns null.
    MxMenuItemImageTag* NextItem() { return Step(GetNextIndex(m_tagIndex)); }
    MxMenuItemImageTag* PrevItem() { return Step(GetPrevIndex(m_tagIndex)); }
    bool getIsLoopMenu() const { return m_loops; }
    void setIsLoopMenu(bool on) { m_loops = on; }  // if true, the first tab follows the last one

    int GetVisibleCount() const;
    int GetFirstIndex() const;  // tag of the first visible tab; 0 if there is none
    int GetLastIndex() const;
    int GetNextIndex(int tag) const;  // tag of the next visible tab; -1 if there is none
    int GetPrevIndex(int tag) const;

    // Functions that the menu's tabs call.
    void OnSelectedItem(MxMenuItemImageTag* item);
    void OnUnSelectedItem(MxMenuItemImageTag* item) { UnSelectEffect(item); }

protected:
    virtual void SelectEffect(MxMenuItemImageTag*) {}
    virtual void UnSelectEffect(MxMenuItemImageTag*) {}

private:
    std::vector<MxMenuItemImageTag*> Tabs(bool onlyVisible) const;
    MxMenuItemImageTag* VisibleTab(int tag) const;
    MxMenuItemImageTag* Step(int tag);

    int m_tagIndex = 0;
    float m_spacing = 0;
    bool m_loops = false;
};

/// Another name of `engine::Menu`. Nothing uses it.
using MenuPriority = engine::Menu;
