/*
 * Gives the shared table records this game's names and adds the records that need something of
 * their own. A single table is tied to `kSeating` when it is constructed, while the other two
 * structs describe their layout in Fields.
 */
#pragma once
#include "games/table/wire/Seating.h"

namespace Fantan {

// Without `extern`, a const at namespace scope would have internal linkage, and other source files
// couldn't refer to the one definition.
extern const Table::SeatingFormat kSeating;

using tagFT_REQUEST = Table::Request;
using tagFT_SERVER_VALIDATE = Table::Validate;
using tagFT_PLAYER_LIST_DATA = Table::PlayerData;
using tagAFT_ALL_PLAYER_INFO = Table::AllPlayerInfo;
using tagFT_SERVER_UPDATE_PLAYER = Table::UpdatePlayer;
using tagFT_SERVER_TABLE_STATUS_CHANGE = Table::TableStatusChange;
using tagFT_NEXT_EMPTY_TABLE = Table::TableAnswer;
using tagFT_AUTO_TABLE = Table::AutoTable;
using tagFT_SERVER_TABLE = Table::TableAnswer;

// Records about tables. Their format depends on `kSeating`.
using tagFT_TABLE_LIST_DATA = Table::TableData;
using tagFT_ALL_TABLE_INFO = Table::AllTableInfo;
using tagFT_SERVER_UPDATE_TABLE = Table::UpdateTable;
using tagFT_TABLE_SET_DEFAULT = Table::TableSetDefault;
using tagFT_CLIENT_TABLE_CREATE = Table::ClientTableCreate;

struct tagFT_SERVER_INFO_SINGLE_TABLE : Table::SingleTable {
    // Whether it is created empty or converted from table data, the record gets this game's
    // format.
    tagFT_SERVER_INFO_SINGLE_TABLE(const tagFT_TABLE_LIST_DATA& data = {}) : SingleTable{kSeating, data} {}
};

struct tagFT_SINGLE_TABLE_PLAYER_INFO {
    std::array<tagFT_PLAYER_LIST_DATA, Table::kSeats> players;
    // On the wire, 192 bytes that belong to no member lie between the players and these ids.
    std::array<std::uint32_t, Table::kSeats> accountIds{};

    void Fields(Velkor::FieldVisitor& v);
};

/// The player's career: statistics from the platform. The app stores the record, but doesn't use it.
struct tagFT_MERIT_DETAIL_DEPOSIT {
    std::uint8_t level = 0;
    std::uint16_t value1 = 0;
    std::uint8_t value2 = 0;
    std::array<std::uint16_t, 2> values3{};
    std::uint32_t score = 0;
    std::array<std::uint32_t, 7> counts{};
    std::array<std::uint8_t, 192> details{};

    void Fields(Velkor::FieldVisitor& v);
};

}
