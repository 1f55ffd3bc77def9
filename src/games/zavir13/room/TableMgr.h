#pragma once
#include "games/table/room/TableList.h"

namespace Zavir13 {

/// The table list, which here also minds the exchange of three cards and prefers the fullest table.
class TableMgr : public Table::TableList {
public:
    static TableMgr* Create(engine::Strong<Table::SeatingManager> manager);

private:
    using TableList::TableList;

    bool HasWantedRules(const Table::TableEntry& table) const override;
    const Table::TableEntry& Pick(std::span<const Table::TableEntry> open) const override;
    std::uint8_t GetNewTableRules() const override;
    const char* DescribeRules(const Table::TableEntry& table) const override;

    bool WantsExchange() const;
};

}
