#pragma once
#include <memory>

#include "core/time/TimedBool.h"
#include "engine/tree/Node.h"
#include "engine/widgets/Button.h"
#include "ui/View.h"

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

struct CommonLayerTabEntry {
    bool layerFlag = false;     // not used
    bool showUserInfo = false;  // shows the player's money and diamonds
    bool showMemo = false;
    std::shared_ptr<Pv2::IUserClient> userClient = {};
    engine::Slot onBack = {}, onTab = {}, onMemo = {};  // called with the pressed button; a tab's button has the tag of the tab
};

/// The bar at the top of a full-screen page: a back button, up to four tabs, the player's money, and a button for explanations (memo).
class CommonLayerTab : public engine::Node {
public:
    static CommonLayerTab* create(const CommonLayerTabEntry& entry, engine::Size /*not used: the scene file sets a tab's size*/ = {}) {
        return engine::Make<CommonLayerTab>(entry);
    }
    using Node::Init;
    bool Init(const CommonLayerTabEntry& entry);

    engine::Button* AddTab(const std::string& title, int tag);  // returns null if there are already four tabs
    void SelectButton(int tag);
    virtual int getSelectedTab() const { return m_selectedTab; }
    engine::Button* GetTabByTag(int tag) const;  // null if there is none

    void GetMaskVisible(bool visible) { m_view.Show("MaskLayer", visible); }  // shows or hides the shade over the screen below the bar
    float GetHeight() const { return m_root->ContentSize().height; }
    void UpdateUserInfo();  // updates the displayed money and diamonds, at most every five seconds

protected:
    void OnFrame(float) override { UpdateUserInfo(); }

private:
    CommonLayerTabEntry m_entry;
    ui::View m_view;
    engine::Strong<engine::Node> m_root;
    std::vector<engine::Strong<engine::Button>> m_tabs;
    int m_selectedTab = 0;
    Velkor::TimedBool m_refresh;
};

}
