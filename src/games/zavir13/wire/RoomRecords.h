/*
 * Gives the shared table records the names that this game uses, and adds a few records of its own.
 * The aliases are the same types as their `Table` counterparts, so a change there reaches this
 * game too. Records that depend on a seating format need `kSeating`; the single-table record
 * passes it to its base by itself.
 */
#pragma once
#include "games/table/wire/Seating.h"

namespace Zavir13 {

extern const Table::SeatingFormat kSeating;

using tagPK13_REQUEST = Table::Request;
using tagPK13_SERVER_VALIDATE = Table::Validate;
using tagPK13_PLAYER_LIST_DATA = Table::PlayerData;
using tagAPK13_ALL_PLAYER_INFO = Table::AllPlayerInfo;
using tagPK13_SERVER_UPDATE_PLAYER = Table::UpdatePlayer;
using tagPK13_SERVER_TABLE_STATUS_CHANGE = Table::TableStatusChange;
using tagPK13_NEXT_EMPTY_TABLE = Table::TableAnswer;
using tagPK13_AUTO_TABLE = Table::AutoTable;
using tagPK13_SERVER_TABLE = Table::TableAnswer;

// Create these records with `kSeating` as their format.
using tagPK13_ALL_TABLE_INFO = Table::AllTableInfo;
using tagPK13_SERVER_UPDATE_TABLE = Table::UpdateTable;
using tagPK13_TABLE_SET_DEFAULT = Table::TableSetDefault;
using tagPK13_CLIENT_TABLE_CREATE = Table::ClientTableCreate;

struct tagPK13_SERVER_INFO_SINGLE_TABLE : Table::SingleTable {
    // Not `explicit`, so a `Table::TableData` converts to this record. Without an argument, the
    // record starts from default table data.
    tagPK13_SERVER_INFO_SINGLE_TABLE(const Table::TableData& data = {}) : SingleTable{kSeating, data} {}
};

struct tagPK13_SINGLE_TABLE_PLAYER_INFO {
    std::array<tagPK13_PLAYER_LIST_DATA, Table::kSeats> players;
    std::array<std::uint32_t, Table::kSeats> accountIds{};

    void Fields(Velkor::FieldVisitor& v);
};

/// The player's career, as the platform counts it. Nothing displays it.
struct CareerRecord {
    std::uint8_t level = 0;
    std::int16_t value1 = 0;
    std::uint32_t score = 0;
    std::int16_t value2 = 0;
    std::int16_t value3 = 0;
    std::array<std::uint32_t, 29> counts{};

    void Fields(Velkor::FieldVisitor& v);
};

}
