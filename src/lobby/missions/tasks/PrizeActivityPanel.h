#pragma once
#include "lobby/missions/tasks/PrizeActivityPanelBase.h"

/// The list of tasks at a table. It has one heading, and sorts the tasks of all groups together. Events tell its `MissionLayer` whether
/// there are any tasks.
class PrizeActivityPanel : public PrizeActivityPanelBase {
public:
    static PrizeActivityPanel* create(std::shared_ptr<Pv2::PrizeActivityModel> model, engine::Size size, std::uint32_t themeId) {
        return engine::Make<PrizeActivityPanel>(size, std::move(model), themeId);
    }

    void OnRecvActivityNotify(const Pv2::PrizeActivityNotify& notice) override;

private:
    bool SortPriority(const PrizeActivityCellEntry& a, const PrizeActivityCellEntry& b) const override;
    PrizeActivityCellBase* CreateHeading(const Pv2::NewPrizeGroupData& group) override;
    PrizeActivityCellBase* CreateRow() override { return PrizeActivityCell::create(PrizeActivityCell::PRIZE_CELL_ACTIVITY); }
    void OnBuilt() override;
};
