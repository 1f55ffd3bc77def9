#pragma once
#include <functional>
#include <map>

#include "app/names/LobbyLayerType.h"
#include "lobby/pages/CommonLayerTab.h"
#include "lobby/pages/WebPage.h"
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

/// Base of pages that have a tab bar at the top. A derived page calls `CreateCommonTab`, and adds its views to the content node.
/// `SelectItem` is called when the player taps a tab.
class CommonLayer : public SwitchLayer {
public:
    struct TabEntry {
        std::string title;
        int tag = 0;
        std::function<engine::Node*()> makeContent = {};  // called at the first tap on the tab; may be empty
    };

    CommonLayer(std::string name, LOBBY_LAYER_TYPE type) : SwitchLayer(std::move(name), type) {}
    bool Init() override;

    void SelectTab(int tag);  // does the same as a tap on the tab

protected:
    void CreateCommonTab(const std::vector<TabEntry>& tabs, std::shared_ptr<Pv2::IUserClient> userClient, bool showUserInfo, bool layerFlag,
                         engine::Size tabSize, bool showMemo);
    CommonLayerTab* GetTabBar() const { return m_tabBar; }      // null before `CreateCommonTab`
    engine::Node* GetContentNode() const { return m_content; }  // covers the screen below the tab bar
    void OpenWebPage(const std::string& url);                   // opens the web page below the tab bar

    virtual void OnCloseClick(engine::Object* sender) = 0;
    virtual void OnMenuTabClick(engine::Object* sender);
    virtual void SelectItem(int tab) { m_tabBar->SelectButton(tab); }  // an override must call `SelectButton`, too
    virtual void OnMemoClick(engine::Object* sender) = 0;

    WebPage::Own m_webPage;

private:
    engine::Strong<CommonLayerTab> m_tabBar;
    engine::Strong<engine::Node> m_content;
    std::map<int, TabEntry> m_tabs;
    std::map<int, engine::Strong<engine::Node>> m_contents;
};

}
