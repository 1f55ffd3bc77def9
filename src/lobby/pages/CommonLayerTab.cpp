/*
 * Fills the bar's scene file with tabs and the player's money. `Init` loads the scene and connects
 * the fixed buttons, then `AddTab` takes the prepared tab items one after another. `SelectButton`
 * keeps the look of all tabs in step with `m_selectedTab`.
 */
#include "lobby/pages/CommonLayerTab.h"

#include "engine/Loop.h"
#include "engine/scenes/SceneFile.h"
#include "engine/widgets/Button.h"
#include "lobby/menus/Purse.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"

namespace PvMobile {

bool CommonLayerTab::Init(const CommonLayerTabEntry& entry) {
    m_entry = entry;
    m_root = engine::SceneFile::Load("CommonResource/CommonUI/Lobby/CommonTopView.csb");
    // An empty node stands in for a scene that can't be loaded, so that `GetHeight` still has a
    // node to ask.
    if (!m_root) m_root = Node::Create();
    m_root->SetContentSize({engine::Screen::VisibleSize().width, m_root->ContentSize().height});
    m_root->SetAnchor(ui::kLeftTop);
    m_root->SetPosition(DisplayFix::Percent(ui::kLeftTop));
    AddChild(m_root);

    m_view.Build(*m_root, {});
    m_view.OnClick("BtnBack", entry.onBack);
    m_view.OnClick("BtnMemo", entry.onMemo);
    m_view.Show("BtnMemo", entry.showMemo);
    m_view.Show("MoneyNode", entry.showUserInfo);
    if (!entry.showUserInfo) return true;
    // Makes the first update due at once, so the money doesn't wait five seconds. Frames are
    // requested only if the money is shown.
    m_refresh.Start(0);
    UpdateUserInfo();
    WantFrames();
    return true;
}

engine::Button* CommonLayerTab::AddTab(const std::string& title, int tag) {
    // Items are numbered from 1: with two tabs present, the next is "BtnItem3". If the scene has
    // no such item, the tab isn't added.
    Node* item = m_view.Find("BtnItem" + std::to_string(m_tabs.size() + 1));
    auto* button = item ? item->ChildOf<engine::Button>("BtnTouch") : nullptr;
    if (!button) return nullptr;
    item->SetVisible(true);
    WriteText(*item, "TextTitle", title);
    button->SetTag(tag);
    button->OnClick(m_entry.onTab);
    m_tabs.emplace_back(button);
    // Gives the new button its state. Since `m_selectedTab` starts at 0, a tab with the tag 0 is
    // selected as soon as it is added.
    SelectButton(m_selectedTab);
    return button;
}

void CommonLayerTab::SelectButton(int tag) {
    for (const auto& button : m_tabs) {
        const bool isSelected = button->Tag() == tag;
        // Assigned only on a match: an unknown tag unselects every button, but `getSelectedTab`
        // keeps its former value.
        if (isSelected) m_selectedTab = tag;
        // The selected tab can't be tapped again.
        button->SetEnabled(!isSelected);
        if (Node* light = button->Parent()->Child("Bg1")) light->SetVisible(isSelected);
    }
}

engine::Button* CommonLayerTab::GetTabByTag(int tag) const {
    for (const auto& button : m_tabs) {
        if (button->Tag() == tag) return button;
    }
    return nullptr;
}

void CommonLayerTab::UpdateUserInfo() {
    if (!m_refresh.IsDue() || !m_entry.userClient) return;
    m_refresh.Start(5000);
    WritePurse(*m_entry.userClient, m_view.Find("TextMoney"), m_view.Find("TextDiamond"));
}

}
