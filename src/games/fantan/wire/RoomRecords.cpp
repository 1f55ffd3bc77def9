/*
 * Defines the game's seating format and the wire layout of two room records. The format serves the
 * table records; the two Fields methods here don't use it.
 */
#include "games/fantan/wire/RoomRecords.h"

#include "games/fantan/wire/Codes.h"

namespace Fantan {

// `constinit` ensures that the value is set before any dynamic initialisation, so other static
// objects can rely on it.
constinit const Table::SeatingFormat kSeating = {
    .assignRequest = FT_CLIENT_GAME_AUTO_ASSIGN,
    .assignCancel = FT_CLIENT_GAME_AUTO_ASSIGN_CANCEL,
    .assignAnswer = FT_SERVER_GAME_AUTO_ASSIGN,
    .bases = {0, 1, 2, 3, 5, 10, 20, 30, 40, 50, 100, 150, 200, 250, 300, 500},
    .hasMultiples = false,
};

void tagFT_SINGLE_TABLE_PLAYER_INFO::Fields(Velkor::FieldVisitor& v) {
    v.Array("players", players);
    v.Gap(192);
    v.Array("accountIds", accountIds);
}

void tagFT_MERIT_DETAIL_DEPOSIT::Fields(Velkor::FieldVisitor& v) {
    v.U8("level", level);
    v.U16("value1", value1);
    v.U8("value2", value2);
    v.Array("values3", values3);
    v.U32("score", score);
    v.Array("counts", counts);
    v.Bytes("details", details);
}

}
