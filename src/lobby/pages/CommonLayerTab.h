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
    bool layerFlag = false;     // the bar doesn't read it
    bool showUserInfo = false;  // money and diamonds
    bool showMemo = false;
    std::shared_ptr<Pv2::IUserClient> userClient = {};
    engine::Slot onBack = {}, onTab = {}, onMemo = {};  // with the button; a tab's button has its tag
};

/// The bar at the top of a full-screen page: a way back, up to four tabs, the player's money, and a button for explanations.
class CommonLayerTab : public engine::Node {
public:
    static CommonLayerTab* create(const CommonLayerTabEntry& entry, engine::Size /*of a tab: its scene file decides*/ = {}) {
        return engine::Make<CommonLayerTab>(entry);
    }
    using Node::Init;
    bool Init(const CommonLayerTabEntry& entry);

    engine::Button* AddTab(const std::string& title, int tag);  // null: there are four already
    void SelectButton(int tag);
    virtual int getSelectedTab() const { return m_selectedTab; }
    engine::Button* GetTabByTag(int tag) const;  // null: there is none

    void GetMaskVisible(bool visible) { m_view.Show("MaskLayer", visible); }  // what darkens the screen below it
    float GetHeight() const { return m_root->ContentSize().height; }
    void UpdateUserInfo();  // at most every five seconds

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
