/*
 * Connects a tab bar with the contents of its tabs. `CreateCommonTab` builds the bar and remembers
 * the entries by tag. A tap, or `SelectTab`, ends in `OnMenuTabClick`, which makes the content if
 * needed, shows it alone, and then calls `SelectItem`.
 */
#include "lobby/pages/CommonLayer.h"

#include "engine/Loop.h"
#include "engine/widgets/Button.h"
#include "ui/Sounds.h"

namespace PvMobile {

bool CommonLayer::Init() {
    if (!SwitchLayer::Init()) return false;
    AddChild(engine::ColourLayer::Create({0, 0, 0, 75}), -1);
    m_content = engine::Node::Create();
    m_content->SetContentSize(engine::Screen::VisibleSize());
    GetDynamicLayer()->AddChild(m_content, 1);  // in front of the tab bar, whose shade may cover the screen below it
    return true;
}

void CommonLayer::CreateCommonTab(const std::vector<TabEntry>& tabs, std::shared_ptr<Pv2::IUserClient> userClient, bool showUserInfo,
                                  bool layerFlag, engine::Size tabSize, bool showMemo) {
    m_tabs.clear();
    // A second call replaces the old bar instead of stacking another on it.
    if (m_tabBar) m_tabBar->RemoveFromParent();
    m_tabBar = CommonLayerTab::create({layerFlag,
                                       showUserInfo,
                                       showMemo,
                                       std::move(userClient),
                                       {this, &CommonLayer::OnCloseClick},
                                       {this, &CommonLayer::OnMenuTabClick},
                                       {this, &CommonLayer::OnMemoClick}},
                                      tabSize);
    for (const TabEntry& tab : tabs) {
        // If two entries share a tag, the first one's `makeContent` counts.
        m_tabs.try_emplace(tab.tag, tab);
        m_tabBar->AddTab(tab.title, tab.tag);
    }
    addChildDynamicLayer(m_tabBar);
    const engine::Size visible = engine::Screen::VisibleSize();
    // The content gets what the bar leaves: with a screen height of 720 and a bar of 100, it is
    // 620 high.
    m_content->SetContentSize({visible.width, visible.height - m_tabBar->GetHeight()});
}

void CommonLayer::SelectTab(int tag) {
    // Does nothing before the bar exists or if no tab has this tag.
    if (engine::Button* button = m_tabBar ? m_tabBar->GetTabByTag(tag) : nullptr) OnMenuTabClick(button);
}

void CommonLayer::OnMenuTabClick(engine::Object* sender) {
    const auto* button = dynamic_cast<engine::Button*>(sender);
    if (!button) return;
    PlaySound("Lua/LumoMjResource/Sound/sound_06.mp3");
    const int tag = button->Tag();
    const auto tab = m_tabs.find(tag);
    if (!m_contents.contains(tag) && tab != m_tabs.end() && tab->second.makeContent) {
        // A null result isn't stored, so the loop below never meets a null node, and the next tap
        // tries again.
        if (engine::Node* content = tab->second.makeContent()) m_content->AddChild(m_contents[tag] = content);
    }
    // If the tapped tab has no content here, this hides all the others, and the page shows its own
    // views in `SelectItem`.
    for (const auto& [its, content] : m_contents) content->SetVisible(its == tag);
    // Comes last, so that an override finds the tab's content already made and visible.
    SelectItem(tag);
}

void CommonLayer::OpenWebPage(const std::string& url) {
    m_webPage.Open(url, m_tabBar ? m_tabBar->GetHeight() : 0, WebPage::kTabBarOverlap);
}

}
