#include "games/zavir13/wire/RoomRecords.h"

#include "games/zavir13/wire/Codes.h"

namespace Zavir13 {
namespace {

void TableFields(Velkor::FieldVisitor& v, Table::TableData& table) {
    table.HeadFields(v);
    v.I32("entryValue", table.entryValue);
    v.Array("ids", table.ids);
    v.FixedText("name", table.name, 17, Velkor::Encoding::Big5);
    v.U8("special", table.special);
    v.Gap(2);
}

void DefaultsFields(Velkor::FieldVisitor& v, Table::TableDefaults& defaults) {
    v.Gap(20);
    v.U32("baseMask", defaults.baseMask);
    v.Gap(4);
    v.U32("multipleMask", defaults.multipleMask);
    v.Gap(5);
    v.U8("special", defaults.special);
    v.Gap(1);
    v.U8("seconds", defaults.seconds);
    v.U8("rounds", defaults.rounds);
    v.U8("optionalSpecial", defaults.optionalSpecial);
    v.Gap(2);
}

void CreationFields(Velkor::FieldVisitor& v, Table::TableCreate& creation) {
    v.U16("number", creation.number);
    v.Gap(2);
    v.U32("id", creation.id);
    v.FixedText("name", creation.name, 28, Velkor::Encoding::Big5);
    v.I32("base", creation.base);
    v.I32("multiple", creation.multiple);
    v.U8("seconds", creation.seconds);
    v.U8("rounds", creation.rounds);
    v.U8("special", creation.special);
    v.Gap(1);
}

}

constinit const Table::SeatingFormat kSeating = {
    .assignRequest = PK13_CLIENT_GAME_AUTO_ASSIGN,
    .assignCancel = PK13_CLIENT_GAME_AUTO_ASSIGN_CANCEL,
    .assignAnswer = PK13_SERVER_GAME_AUTO_ASSIGN,
    .bases = {0, 5, 10, 15, 20, 30, 50, 100, 200, 300, 500, 1000, 1200, 1500, 2000, 3000},
    .table = TableFields,
    .defaults = DefaultsFields,
    .creation = CreationFields,
};

void tagPK13_SERVER_INFO_SINGLE_TABLE::Fields(Velkor::FieldVisitor& v) {
    TableFields(v, table);
    v.Gap(Table::SingleTable::kUnread);
}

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
