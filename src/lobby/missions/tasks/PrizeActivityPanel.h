#pragma once
#include "lobby/missions/tasks/PrizeActivityPanelBase.h"

/// The tasks at a table: one heading, and all groups sorted together. It tells its layer whether there are any.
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
