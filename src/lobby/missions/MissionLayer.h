#pragma once
#include <memory>

#include "lobby/missions/MissionShared.h"
#include "ui/View.h"
#include "ui/layers/SwitchLayer.h"

class BoxMissionDetailPanel;
class PrizeActivityPanel;
namespace Pv2 {
class BoxMissionModel;
class PrizeActivityModel;
}

namespace PvMobile {

class ActivityMenu;
class BoxMissionPanel;

/// The window with a game's missions, which opens over the table. It has a tab for the box missions, whose points open boxes with prizes,
/// and one for the tasks, each of which has a prize of its own. Add it once: it is hidden at first. Then `RunShow` slides it in, and `Show`
/// shows it without a slide. It closes itself.
class MissionLayer : public SwitchLayer {
public:
    /// With a room's id, the window only has that room's tasks; 0 sets no such limit. With ACTIVITY_TYPE_LOBBY, it stays empty.
    static MissionLayer* create(ActivityType type, std::uint32_t themeId = 0) { return engine::Make<MissionLayer>(type, themeId); }
    MissionLayer();
    ~MissionLayer() override;
    using SwitchLayer::Init;
    bool Init(ActivityType type, std::uint32_t themeId);

    void RunShow() override;
    /// True if a panel has missions or tasks. First creates missing panels whose models have received some meanwhile.
    bool IsShowMenu(bool withBoxMission);
    // Select a tab. Return false if the tab is hidden.
    bool ShowBoxMission() { return SelectTab(TAB_BOX_MISSION); }
    bool ShowPrizeActivity() { return SelectTab(TAB_PRIZE_ACTIVITY); }
    void ShowBoxMissionBtn(bool show);  // false hides the tab, even if new missions begin
    void ShowPrizeActivityBtn(bool show) { ShowTab(TAB_PRIZE_ACTIVITY, show); }
    void ShowBoxMissionPanel(bool show);
    void ShowPrizeActivityPanel(bool show);
    void UpdateActivityData();
    void OnBtnCloseClick();

    /// Does nothing: this window has the same page number as the lobby's mission page, and so gets the back key's event that is meant for
    /// that page.
    void KeyBackClicked(engine::Object*) override {}

protected:
    void Create() override;
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch&) override { LetGo(); }

private:
    enum Tab { TAB_BOX_MISSION = 0, TAB_PRIZE_ACTIVITY = 1 };
    enum class Pressed { Nothing, Detail, Outside };

    void InitMenu();
    void CheckBoxMissionPanel();
    void CheckPrizeActivityPanel();
    void AddList(engine::Node& panel);
    void ShowTab(Tab tab, bool show);
    bool SelectTab(Tab tab);
    void OnBtnMenuClick(engine::Object* item);
    void ShowDetailEffect(bool show);
    void LetGo();

    ActivityType m_activityType = ACTIVITY_TYPE_GAME;
    std::uint32_t m_activityValue = 0;
    bool m_showsBoxes = true;
    bool m_firstShow = true;  // until the window has slid in once, it closes without a slide
    Pressed m_pressed = Pressed::Nothing;
    std::shared_ptr<Pv2::BoxMissionModel> m_boxModel;
    std::shared_ptr<Pv2::PrizeActivityModel> m_prizeModel;
    ui::View m_view;
    engine::Strong<MaskLayer> m_shade;
    engine::Strong<ActivityMenu> m_tabs;  // null with ACTIVITY_TYPE_LOBBY
    // Each of these panels is null until its model has missions or tasks.
    engine::Strong<BoxMissionPanel> m_boxPanel;
    engine::Strong<BoxMissionDetailPanel> m_detailPanel;
    engine::Strong<PrizeActivityPanel> m_prizePanel;
    std::vector<engine::Subscription> m_events;
};

}
