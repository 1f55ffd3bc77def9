/*
 * Declares a reusable table row for one deposit mission together with the data it shows. The row
 * keeps a copy of that data, because a later click needs its group and activity ids for the claim.
 */
#pragma once
#include <memory>

#include "models/missions/DepositActivityModel.h"
#include "ui/View.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

struct DepositActivityCellEntry {
    std::uint32_t groupId = 0;
    Pv2::DepositActivity mission;
    // True once the player's deposits are at least mission.target.
    bool isReached = false;
    bool isClaimed = false;
};

/// A row of `DepositActivityPanel`: an amount to deposit, its first prize, and the button that claims all its prizes.
class DepositActivityCell : public BaseCell {
public:
    static DepositActivityCell* CreateMission(const DepositActivityCellEntry& entry, std::shared_ptr<Pv2::DepositActivityModel> model,
                                              float width) {
        return engine::Make<DepositActivityCell>(entry, std::move(model), width);
    }
    using BaseCell::Init;
    bool Init(const DepositActivityCellEntry& entry, std::shared_ptr<Pv2::DepositActivityModel> model, float width);

    using BaseCell::UpdateData;
    void UpdateData(const DepositActivityCellEntry& entry);
    // Includes the gap that Init adds to the height.
    engine::Size GetCellSize() override { return ContentSize(); }

private:
    void ShowPrize(const Pv2::DepositActivityPrize& prize);
    void OnBtnClickGetAward() const;

    ui::View m_view;
    DepositActivityCellEntry m_entry;
    std::shared_ptr<Pv2::DepositActivityModel> m_model;
};

}
