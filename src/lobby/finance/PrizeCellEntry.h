#pragma once
#include <memory>

#include "core/time/DateTime.h"
#include "engine/tree/Node.h"
#include "models/items/IFinanceClient.h"

namespace PvMobile {

/// The data of one row in a list of prizes.
struct PrizeCellEntry {
    PrizeCellEntry() = default;
    PrizeCellEntry(const Pv2::PrizeItemContent& prize, const Velkor::DateTime& secondTime, std::shared_ptr<IFinanceClient> financeClient);

    static engine::Size RowSize();
    static std::string TimeText(const Velkor::DateTime& time) { return time.Format("%Y/%m/%d\n%H:%M"); }

    /// The columns that the lists of claimable and of claimed prizes have in common: the two times and the prize's source.
    struct Columns {
        float secondTimeX;         // centre of the second time's column, as a fraction of the row's width
        const char* widestSource;  // a text that is as wide as the column that says where a prize comes from
    };
    void AddColumns(engine::Node& row, const Columns& columns) const;

    std::uint32_t prizeId = 0;
    Velkor::DateTime timeGot = Velkor::DateTime::MinValue();
    Velkor::DateTime secondTime = Velkor::DateTime::MinValue();  // the deadline for claiming the prize, or when it was claimed
    std::uint32_t count = 0;
    std::string itemCode;
    std::string source;
    std::shared_ptr<IFinanceClient> financeClient;
    engine::Size m_cellSize = RowSize();
};

using FinanceCellEntry = PrizeCellEntry;
using AlreadyGotCellEntry = PrizeCellEntry;

}
