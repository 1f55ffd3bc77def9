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

/// The window of missions over a table, with a tab for the game's box missions and one for its tasks. Its host adds it once and shows
/// it many times: `RunShow` slides, `Show` doesn't. It begins hidden, and closes itself.
class MissionLayer : public SwitchLayer {
public:
    /// A room's id keeps the tasks to that room's; 0 doesn't. One for the lobby stays empty.
    static MissionLayer* create(ActivityType type, std::uint32_t themeId = 0) { return engine::Make<MissionLayer>(type, themeId); }
    MissionLayer();
    ~MissionLayer() override;
    using SwitchLayer::Init;
    bool Init(ActivityType type, std::uint32_t themeId);

    void RunShow() override;
    /// Is there anything to show? It first makes the panels whose models have got something meanwhile.
    bool IsShowMenu(bool withBoxMission);
    // Select a tab. False: it doesn't show.
    bool ShowBoxMission() { return SelectTab(TAB_BOX_MISSION); }
    bool ShowPrizeActivity() { return SelectTab(TAB_PRIZE_ACTIVITY); }
    void ShowBoxMissionBtn(bool show);  // false: whatever boxes there are, and begin anew
    void ShowPrizeActivityBtn(bool show) { ShowTab(TAB_PRIZE_ACTIVITY, show); }
    void ShowBoxMissionPanel(bool show);
    void ShowPrizeActivityPanel(bool show);
    void UpdateActivityData();
    void OnBtnCloseClick();

    void KeyBackClicked(engine::Object*) override {}  // meant for the lobby's page of the same type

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
    bool m_firstShow = true;  // until it has slid in once, it goes without sliding too
    Pressed m_pressed = Pressed::Nothing;
    std::shared_ptr<Pv2::BoxMissionModel> m_boxModel;
    std::shared_ptr<Pv2::PrizeActivityModel> m_prizeModel;
    ui::View m_view;
    engine::Strong<MaskLayer> m_shade;
    engine::Strong<ActivityMenu> m_tabs;  // null in one for the lobby
    // Null until their model has something.
    engine::Strong<BoxMissionPanel> m_boxPanel;
    engine::Strong<BoxMissionDetailPanel> m_detailPanel;
    engine::Strong<PrizeActivityPanel> m_prizePanel;
    std::vector<engine::Subscription> m_events;
};

}
