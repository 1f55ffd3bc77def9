#pragma once
#include "games/table/room/TableList.h"

namespace Zavir13 {

/// Thirteen-card poker's table list. If the player wants a certain stake, it only accepts tables that follow the room's rule about
/// exchanging three cards. Of these, it prefers those with the most players.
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
