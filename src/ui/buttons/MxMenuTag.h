#pragma once
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"

class MxMenuTag;

/// A tab: it stays selected until another one is. Its tag says which it is. Its handler runs on the touch and again on the release.
class MxMenuItemImageTag : public engine::LookItem {
public:
    static MxMenuItemImageTag* Create(const std::string& normalImage, const std::string& selectedImage, int tag, engine::Slot onClick);
    static MxMenuItemImageTag* Create(engine::Node* normal, engine::Node* selected, int tag,
                                      engine::Slot onClick);  // selected: may be null

    MxMenuTag* getMenu() const { return m_menu; }
    void setMenu(MxMenuTag* menu);

    void Selected() override;
    void Unselected() override {}  // the finger left it
    void Deselect();               // another tab was selected
    void SetVisible(bool visible) override;

private:
    engine::Weak<MxMenuTag> m_menu;
};

/// A row of tabs of which one is selected.
class MxMenuTag : public engine::Menu {
public:
    static MxMenuTag* Create(const std::vector<MxMenuItemImageTag*>& items) {
        return engine::Make<MxMenuTag>(items);
    }  // null without items
    using Menu::Init;
    bool Init(const std::vector<MxMenuItemImageTag*>& items);

    /// Unless the menu's anchor x is 0.5, hidden tabs take no room.
    void alignItemsHorizontallyWithPadding(float spacing);
    void AlignItems() { alignItemsHorizontallyWithPadding(m_spacing); }

    int getTagIndex() const { return m_tagIndex; }  // of the selected tab
    /// Selects the next tab that shows and calls its handler. Null: there is none, and nothing changes.
    MxMenuItemImageTag* NextItem() { return Step(GetNextIndex(m_tagIndex)); }
    MxMenuItemImageTag* PrevItem() { return Step(GetPrevIndex(m_tagIndex)); }
    bool getIsLoopMenu() const { return m_loops; }
    void setIsLoopMenu(bool on) { m_loops = on; }  // the first comes after the last

    int GetVisibleCount() const;
    int GetFirstIndex() const;  // 0 when none shows
    int GetLastIndex() const;
    int GetNextIndex(int tag) const;  // -1: there is none
    int GetPrevIndex(int tag) const;

    // The tabs call these.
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

/// The engine's menu can take its touches ahead of everything below it: `SetTouchPriority`, which holds whenever it is in the scene.
using MenuPriority = engine::Menu;
