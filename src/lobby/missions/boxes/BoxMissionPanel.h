#pragma once
#include "lobby/missions/boxes/BoxMissionPanelBase.h"

namespace PvMobile {

/// A season at a table: a tap takes a mission or gives it up.
class BoxMissionPanel : public BoxMissionPanelBase {
public:
    static BoxMissionPanel* create(engine::Size size, std::shared_ptr<Pv2::BoxMissionModel> model) {
        return engine::Make<BoxMissionPanel>(size, std::move(model));
    }

    void SetDetailPanel(engine::Node* panel) { m_detailPanel = panel; }  // no mission can be tapped while it shows

private:
    BoxMissionCellBase* CreateProgressCell(const Pv2::NewBoxSetting& season) override;
    BoxMissionCellBase* CreateMissionCell(const BoxMissionCellEntry& entry) override;
    void OnCellClick(BaseCell* cell);
    void DoOnClickSelectMission(std::size_t index);
    void AbortMission();

    engine::Weak<engine::Node> m_detailPanel;
    Pv2::BoxMissionRequestItem m_giveUp;  // while the player is asked
};

/// A season in the lobby: it tells what a box has brought.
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
