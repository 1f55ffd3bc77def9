#pragma once
#include "lobby/missions/boxes/BoxMissionPanelBase.h"

namespace PvMobile {

/// The list of box missions at a table. With a tap, players take a mission or give it up.
class BoxMissionPanel : public BoxMissionPanelBase {
public:
    static BoxMissionPanel* create(engine::Size size, std::shared_ptr<Pv2::BoxMissionModel> model) {
        return engine::Make<BoxMissionPanel>(size, std::move(model));
    }

    void SetDetailPanel(engine::Node* panel) { m_detailPanel = panel; }  // no mission can be tapped while this panel shows

private:
    BoxMissionCellBase* CreateProgressCell(const Pv2::NewBoxSetting& season) override;
    BoxMissionCellBase* CreateMissionCell(const BoxMissionCellEntry& entry) override;
    void OnCellClick(BaseCell* cell);
    void DoOnClickSelectMission(std::size_t index);
    void AbortMission();

    engine::Weak<engine::Node> m_detailPanel;
    Pv2::BoxMissionRequestItem m_giveUp;  // the mission to give up if the player confirms it
};

/// The list of box missions in the lobby. When the player has claimed a box, a message box shows the prize.
class BoxMissionPanelV2 : public BoxMissionPanelBase {
public:
    static BoxMissionPanelV2* create(engine::Size size, std::shared_ptr<Pv2::BoxMissionModel> model) {
        return engine::Make<BoxMissionPanelV2>(size, std::move(model));
    }

private:
    BoxMissionCellBase* CreateProgressCell(const Pv2::NewBoxSetting& season) override;
    BoxMissionCellBase* CreateMissionCell(const BoxMissionCellEntry& entry) override;
    void OnBoxClaimed(const Pv2::NewBoxAwardData& award, const Pv2::BoxMissionAwardResult& result) override;
};

}
