/*
 * Declares the page of unclaimed prizes, which keeps its entries beside the table that shows them.
 */
#pragma once
#include "lobby/finance/FinanceCell.h"
#include "ui/lists/ExtBaseTableView.h"

namespace PvMobile {

/// The tab with the items that the player has won but not claimed yet.
class ClaimPage : public engine::Node {
public:
    static ClaimPage* Create(engine::Size size, std::shared_ptr<IFinanceClient> finance) {
        return engine::Make<ClaimPage>(size, std::move(finance));
    }
    using Node::Init;
    bool Init(engine::Size size, std::shared_ptr<IFinanceClient> finance);

    void RebuildAllFinanceCellEntries();
    // `prizeId` tells which entry goes after a success; other results leave the list as it is.
    void GetItemCallBack(std::uint8_t result, std::uint32_t prizeId);

private:
    using Table = ExtBaseTableView<FinanceCell, FinanceCellEntry>;

    std::shared_ptr<IFinanceClient> m_finance;
    engine::Strong<Table> m_table;
    // After a change, these must be given to `m_table` again with `SetEntries`.
    std::vector<FinanceCellEntry> m_entries;
};

}
