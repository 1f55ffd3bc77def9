#pragma once
#include "games/table/room/TableList.h"

namespace Zavir13 {

/// Thirteen-card poker's table list. If the player has chosen a stake, it looks for a table with this stake that also follows the room's
/// rule about exchanging three cards, and prefers the one with the most players. Otherwise it takes any table that the player can afford.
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
