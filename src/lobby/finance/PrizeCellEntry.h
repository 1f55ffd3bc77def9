#pragma once
#include <memory>

#include "core/time/DateTime.h"
#include "engine/tree/Node.h"
#include "models/items/IFinanceClient.h"

namespace PvMobile {

/// What a row shows of one prize.
struct PrizeCellEntry {
    PrizeCellEntry() = default;
    PrizeCellEntry(const Pv2::PrizeItemContent& prize, const Velkor::DateTime& secondTime, std::shared_ptr<IFinanceClient> financeClient);

    static engine::Size RowSize();
    static std::string TimeText(const Velkor::DateTime& time) { return time.Format("%Y/%m/%d\n%H:%M"); }

    /// What both kinds of row have: a line, both times and the source.
    struct Columns {
        float secondTimeX;         // a fraction of the row
        const char* widestSource;  // a text as wide as that column
    };
    void AddColumns(engine::Node& row, const Columns& columns) const;

    std::uint32_t prizeId = 0;
    Velkor::DateTime timeGot = Velkor::DateTime::MinValue();
    Velkor::DateTime secondTime = Velkor::DateTime::MinValue();  // until when it can be claimed, or when it was
    std::uint32_t count = 0;
    std::string itemCode;
    std::string source;
    std::shared_ptr<IFinanceClient> financeClient;
    engine::Size m_cellSize = RowSize();
};

using FinanceCellEntry = PrizeCellEntry;
using AlreadyGotCellEntry = PrizeCellEntry;

}
