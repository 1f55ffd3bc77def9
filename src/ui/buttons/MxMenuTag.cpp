/*
 * Runs a row of tabs in which selecting one deselects the others. A touched tab tells its menu,
 * which deselects the other tabs and stores the new tag, and then the tab calls its `onClick`.
 * `Step` takes the same path for moves from code. Neighbours are found by tag, whereas the layout
 * follows the order of the children.
 */
#include "ui/buttons/MxMenuTag.h"

#include "engine/pictures/Sprite.h"

MxMenuItemImageTag* MxMenuItemImageTag::Create(const std::string& normalImage, const std::string& selectedImage, int tag,
                                               engine::Slot onClick) {
    return Create(engine::Sprite::Create(normalImage), engine::Sprite::Create(selectedImage), tag, std::move(onClick));
}

MxMenuItemImageTag* MxMenuItemImageTag::Create(engine::Node* normal, engine::Node* selected, int tag, engine::Slot onClick) {
    auto* item = engine::Make<MxMenuItemImageTag>(normal, selected, nullptr, std::move(onClick));
    if (item) item->SetTag(tag);
    return item;
}

void MxMenuItemImageTag::setMenu(MxMenuTag* menu) { m_menu = menu; }

void MxMenuItemImageTag::Selected() {
    // The menu comes first, so `getTagIndex` already returns this tab's tag when `Activate` calls
    // `onClick`.
    if (m_menu) m_menu->OnSelectedItem(this);
    Activate();
    LookItem::Selected();
}

void MxMenuItemImageTag::Deselect() {
    if (m_menu) m_menu->OnUnSelectedItem(this);
    // Calls the base class directly, because this class's own `Unselected` does nothing.
    LookItem::Unselected();
}

void MxMenuItemImageTag::SetVisible(bool visible) {
    LookItem::SetVisible(visible);
    // Closes or opens the gap, using the spacing of the last alignment, which is 0 before the
    // first one.
    if (m_menu) m_menu->AlignItems();
}

// --- The row

bool MxMenuTag::Init(const std::vector<MxMenuItemImageTag*>& items) {
    if (items.empty() || !Menu::Init({items.begin(), items.end()})) return false;
    for (MxMenuItemImageTag* item : items) item->setMenu(this);
    return true;
}

std::vector<MxMenuItemImageTag*> MxMenuTag::Tabs(bool onlyVisible) const {
    std::vector<MxMenuItemImageTag*> tabs;
    for (const auto& child : Children()) {
        auto* tab = dynamic_cast<MxMenuItemImageTag*>(child.Get());
        if (tab && (tab->IsVisible() || !onlyVisible)) tabs.push_back(tab);
    }
    return tabs;
}

MxMenuItemImageTag* MxMenuTag::VisibleTab(int tag) const {
    auto* tab = ChildOf<MxMenuItemImageTag>(tag);
    return tab && tab->IsVisible() ? tab : nullptr;
}

void MxMenuTag::alignItemsHorizontallyWithPadding(float spacing) {
    m_spacing = spacing;
    if (Anchor().x == 0.5f) return AlignInRow(spacing);
    float x = 0;
    for (MxMenuItemImageTag* tab : Tabs(true)) {
        tab->SetPosition(x, 0);
        // With tabs 100 wide, a spacing of 10 and the second tab hidden, the first is at 0 and the
        // third at 110.
        x += tab->ContentSize().width * tab->ScaleX() + spacing;
    }
}

void MxMenuTag::OnSelectedItem(MxMenuItemImageTag* item) {
    for (MxMenuItemImageTag* tab : Tabs(false)) {
        // This reaches hidden tabs and tabs that weren't selected, too, so `UnSelectEffect` must
        // cope with those.
        if (tab != item) tab->Deselect();
    }
    m_tagIndex = item->Tag();
    SelectEffect(item);
}

// --- Steps

int MxMenuTag::GetVisibleCount() const { return static_cast<int>(Tabs(true).size()); }

int MxMenuTag::GetFirstIndex() const {
    const auto tabs = Tabs(true);
    return tabs.empty() ? 0 : tabs.front()->Tag();
}

int MxMenuTag::GetLastIndex() const {
    const auto tabs = Tabs(true);
    return tabs.empty() ? 0 : tabs.back()->Tag();
}

int MxMenuTag::GetNextIndex(int tag) const {
    const int count = static_cast<int>(ChildCount());
    int best = -1;
    if (m_loops) {
        // With tabs 0 to 2 and a highlight, `count` is 4: from 2, the loop tries 3, which no tab
        // has, and then 0. The last round tries `tag` itself, so a single visible tab follows
        // itself.
        for (int i = 1; i <= count; ++i) {
            if (VisibleTab((tag + i) % count)) return (tag + i) % count;
        }
        return best;
    }
    for (const MxMenuItemImageTag* tab : Tabs(true)) {
        // Finds the smallest greater tag, whatever the order of the children. With tags 0, 2 and
        // 5, 2 leads to 5, and 5 to -1.
        if (tab->Tag() > tag && (best < 0 || tab->Tag() < best)) best = tab->Tag();
    }
    return best;
}

int MxMenuTag::GetPrevIndex(int tag) const {
    int best = -1;
    if (m_loops) {
        for (std::size_t i = 0; i < ChildCount(); ++i) {
            // The menu is expected to have one child that isn't a tab: the highlight behind the selected tab. So the greatest tag is the
            // number of children - 2.
            tag = tag > 0 ? tag - 1 : static_cast<int>(ChildCount()) - 2;
            if (VisibleTab(tag)) return tag;
        }
        return best;
    }
    for (const MxMenuItemImageTag* tab : Tabs(true)) {
        if (tab->Tag() < tag) best = std::max(best, tab->Tag());
    }
    return best;
}

MxMenuItemImageTag* MxMenuTag::Step(int tag) {
    MxMenuItemImageTag* item = tag < 0 ? nullptr : VisibleTab(tag);
    if (!item) return nullptr;
    m_tagIndex = tag;
    // `onClick` may remove the tab from the menu, but the tab is still needed for `Selected` and
    // as the result.
    const engine::Strong<MxMenuItemImageTag> keep(item);
    item->Activate();
    item->Selected();
    return item;
}
