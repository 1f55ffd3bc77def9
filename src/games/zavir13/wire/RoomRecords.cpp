/*
 * Supplies the seating format that binds the shared table records to this game, and the wire
 * fields of two player records.
 */
#include "games/zavir13/wire/RoomRecords.h"

#include "games/zavir13/wire/Codes.h"

namespace Zavir13 {

// `constinit` sets the values at compile time, so static objects in other files can use them
// during their own construction.
constinit const Table::SeatingFormat kSeating = {
    .assignRequest = PK13_CLIENT_GAME_AUTO_ASSIGN,
    .assignCancel = PK13_CLIENT_GAME_AUTO_ASSIGN_CANCEL,
    .assignAnswer = PK13_SERVER_GAME_AUTO_ASSIGN,
    .bases = {0, 5, 10, 15, 20, 30, 50, 100, 200, 300, 500, 1000, 1200, 1500, 2000, 3000},
    .hasMultiples = true,
};

void tagPK13_SINGLE_TABLE_PLAYER_INFO::Fields(Velkor::FieldVisitor& v) {
    v.Array("players", players);
    v.Array("accountIds", accountIds);
}

void CareerRecord::Fields(Velkor::FieldVisitor& v) {
    v.U8("level", level);
    v.I16("value1", value1);
    v.U32("score", score);
    v.I16("value2", value2);
    v.I16("value3", value3);
    v.Array("counts", counts);
}

}
