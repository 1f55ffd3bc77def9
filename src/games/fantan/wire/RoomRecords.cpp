#include "games/fantan/wire/RoomRecords.h"

#include "games/fantan/wire/Codes.h"

namespace Fantan {
namespace {

void TableFields(Velkor::FieldVisitor& v, Table::TableData& table) {
    table.HeadFields(v);
    v.Array("ids", table.ids);
    v.FixedText("name", table.name, 17, Velkor::Encoding::Big5);
    v.U8("special", table.special);
    v.Gap(2);
}

void DefaultsFields(Velkor::FieldVisitor& v, Table::TableDefaults& defaults) {
    v.Gap(20);
    v.U32("baseMask", defaults.baseMask);
    v.Gap(5);
    v.U8("special", defaults.special);
    v.Gap(1);
    v.U8("seconds", defaults.seconds);
    v.U8("rounds", defaults.rounds);
    v.Gap(3);
}

void CreationFields(Velkor::FieldVisitor& v, Table::TableCreate& creation) {
    v.U16("number", creation.number);
    v.Gap(2);
    v.U32("id", creation.id);
    v.FixedText("name", creation.name, 28, Velkor::Encoding::Big5);
    v.I32("base", creation.base);
    v.U8("seconds", creation.seconds);
    v.U8("rounds", creation.rounds);
    v.U8("special", creation.special);
    v.Gap(1);
}

}

constinit const Table::SeatingFormat kSeating = {
    .assignRequest = FT_CLIENT_GAME_AUTO_ASSIGN,
    .assignCancel = FT_CLIENT_GAME_AUTO_ASSIGN_CANCEL,
    .assignAnswer = FT_SERVER_GAME_AUTO_ASSIGN,
    .bases = {0, 1, 2, 3, 5, 10, 20, 30, 40, 50, 100, 150, 200, 250, 300, 500},
    .table = TableFields,
    .defaults = DefaultsFields,
    .creation = CreationFields,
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
