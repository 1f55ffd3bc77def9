#pragma once
#include <functional>
#include <map>

#include "app/names/LobbyLayerType.h"
#include "lobby/pages/CommonLayerTab.h"
#include "lobby/pages/WebPage.h"
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

/// Base of pages with a tab bar over a darkened lobby. A page calls `CreateCommonTab` in its `Create`, and puts what it shows into the
/// content node. It hears of a tapped tab in `SelectItem`.
class CommonLayer : public SwitchLayer {
public:
    struct TabEntry {
        std::string title;
        int tag = 0;
        std::function<engine::Node*()> makeContent = {};  // when the tab is first chosen
    };

    CommonLayer(std::string name, LOBBY_LAYER_TYPE type) : SwitchLayer(std::move(name), type) {}
    bool Init() override;

    void SelectTab(int tag);  // as a tap on it does

protected:
    void CreateCommonTab(const std::vector<TabEntry>& tabs, std::shared_ptr<Pv2::IUserClient> userClient, bool showUserInfo, bool layerFlag,
                         engine::Size tabSize, bool showMemo);
    CommonLayerTab* GetTabBar() const { return m_tabBar; }      // null before `CreateCommonTab`
    engine::Node* GetContentNode() const { return m_content; }  // the screen below the bar
    void OpenWebPage(const std::string& url);                   // there

    virtual void OnCloseClick(engine::Object* sender) = 0;
    virtual void OnMenuTabClick(engine::Object* sender);
    virtual void SelectItem(int tab) { m_tabBar->SelectButton(tab); }  // a page that overrides it marks the tab itself
    virtual void OnMemoClick(engine::Object* sender) = 0;

    WebPage::Own m_webPage;

private:
    engine::Strong<CommonLayerTab> m_tabBar;
    engine::Strong<engine::Node> m_content;
    std::map<int, TabEntry> m_tabs;
    std::map<int, engine::Strong<engine::Node>> m_contents;
};

}
