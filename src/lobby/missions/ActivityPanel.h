#pragma once
#include <memory>

#include "engine/tree/Layer.h"
#include "lobby/missions/MissionShared.h"
#include "ui/View.h"
#include "ui/layout/BasePanel.h"

namespace Pv2 {
class BoxMissionModel;
}

namespace PvMobile {

class MissionLayer;

/// The mission button of a table, and the `MissionLayer` that it opens. On the button, a present bounces while the player can claim a box
/// that the points of box missions have opened. The button is hidden until there are missions or tasks. Add the panel in front of
/// everything that the mission layer must cover.
class ActivityPanel : public engine::Layer, public BasePanel {
public:
    static ActivityPanel* create(ActivityType type, std::uint32_t themeId = 0) { return engine::Make<ActivityPanel>(type, themeId); }
    ActivityPanel();
    ~ActivityPanel() override;
    using Layer::Init;
    bool Init(ActivityType type, std::uint32_t themeId);

    void SetIconPosition(engine::Vec2 position) { m_view.Node("activityButton").SetPosition(position); }
    bool getIsShowIcon() const { return m_isShowIcon; }
    void setIsShowIcon(bool show) { m_isShowIcon = show; }
    void ShowBoxMissionBtn(bool show);

    bool IsShowMenu();
    void ShowIcon(bool show);
    void ShowObject();  // shows the mission layer
    void HideObject();
    void UpdateActivityData();

protected:
    void OnFrame(float) override;
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch&) override { OnBtnIconClick(false); }

private:
    void InitIcon(std::uint32_t themeId);
    void ShowGetBoxBtn(bool show);
    void OnBtnGetBoxClick();
    void OnBtnIconClick(bool pressed);
    bool IsOnIcon(const engine::Touch& touch) { return IsTouched(&m_view.Node("activityButton"), touch.location); }

    ActivityType m_activityType = ACTIVITY_TYPE_GAME;
    bool m_isShowIcon = true, m_showBoxMissionBtn = true, m_showsPresent = false;
    ui::View m_view;
    engine::Vec2 m_presentPlace;
    engine::Strong<MissionLayer> m_missionLayer;
    std::shared_ptr<Pv2::BoxMissionModel> m_boxModel;
};

}
