#pragma once
#include "lobby/finance/PrizeCellEntry.h"
#include "ui/View.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

/// A row of the list of prizes that the player can claim.
class FinanceCell : public BaseCell {
public:
    static constexpr unsigned kYearOfNoDeadline = 1900;

    static FinanceCell* Create(const FinanceCellEntry& entry) { return engine::Make<FinanceCell>(entry); }
    using BaseCell::Init;
    bool Init(const FinanceCellEntry& entry);

    engine::Size GetCellSize() override { return ContentSize(); }
    void UpdateInfo();  // writes the item's name as soon as `VitemManager` knows it

protected:
    void OnFrame(float) override;

private:
    void DoSendRequestGetPrizeItem() const;

    ui::View m_view;
    FinanceCellEntry m_entry;
    std::uint32_t m_vitemId = 0;
    bool m_isNamed = false;
};

}
