/*
 * Supplies the thirteen-card choices for the shared table list: which tables suit the player,
 * which of them to take, and which rules a new table gets. They turn on one flag,
 * SPECIAL_EXCHANGE_THREE, which is compared with the server setting that WantsExchange reads
 * afresh on each call.
 */
#include "games/zavir13/room/TableMgr.h"

#include "games/zavir13/wire/Codes.h"
#include "lobby/pages/LayerFacade.h"

namespace Zavir13 {
namespace {

bool Exchanges(std::uint8_t rules) { return rules & SPECIAL_EXCHANGE_THREE; }

}

TableMgr* TableMgr::Create(engine::Strong<Table::SeatingManager> manager) { return PvMobile::MakePage<TableMgr>(std::move(manager)); }

bool TableMgr::WantsExchange() const {
    const std::uint32_t mode = m_commandMgr->GetServerSetting().changeThree;
    return mode == 1 || mode == 3;
}

bool TableMgr::HasWantedRules(const Table::TableEntry& table) const { return Exchanges(table.specialFlags) == WantsExchange(); }

// Returns the first table that needs only one more player. If there is none, returns the one with the most players; of several, the last.
const Table::TableEntry& TableMgr::Pick(std::span<const Table::TableEntry> open) const {
    // The list must not be empty, because front() is read at once. Player counts of 1, 2, 2 give
    // the third table; 2, 3, 1 give the second without looking further.
    const Table::TableEntry* best = &open.front();
    for (const Table::TableEntry& table : open) {
        if (table.playerCount == Table::kSeats - 1) return table;
        if (table.playerCount >= best->playerCount) best = &table;
    }
    return *best;
}

std::uint8_t TableMgr::GetNewTableRules() const {
    const Table::TableDefaults& defaults = m_commandMgr->m_tableDefaults;
    // Without the flag in optionalSpecial the room offers no choice, and its fixed rules apply
    // whatever the setting says. Otherwise just this flag varies, and the other optional rules
    // stay.
    if (!Exchanges(defaults.optionalSpecial)) return defaults.special;
    return WantsExchange() ? defaults.optionalSpecial : defaults.optionalSpecial & ~SPECIAL_EXCHANGE_THREE;
}

const char* TableMgr::DescribeRules(const Table::TableEntry& table) const { return Exchanges(table.specialFlags) ? "換三張" : "不換三張"; }

}
