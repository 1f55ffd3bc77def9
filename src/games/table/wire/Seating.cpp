#include "games/table/wire/Seating.h"

namespace Table {

void TableData::HeadFields(Velkor::FieldVisitor& v) {
    v.U16("number", number);
    auto bits = static_cast<std::uint8_t>(hasPassword | allowsWatchers << 1 | seconds << 2);
    v.U8("settings", bits);
    if (v.Reads()) {
        hasPassword = bits & 1;
        allowsWatchers = bits & 2;
        seconds = bits >> 2;
    }
    v.U8("rounds", rounds);
    v.I32("base", base);
}

void AllTableInfo::Fields(Velkor::FieldVisitor& v) { v.Array("tables", tables, format.table); }

void UpdateTable::Fields(Velkor::FieldVisitor& v) {
    v.Gap(4);
    format.table(v, table);
}

void SingleTable::Fields(Velkor::FieldVisitor& v) {
    format.table(v, table);
    v.Gap(kUnread);
}

void Validate::Fields(Velkor::FieldVisitor& v) { v.U32("id", id); }

void TableStatusChange::Fields(Velkor::FieldVisitor& v) {
    v.Gap(2);
    v.U16("number", number);
    v.Array("ids", ids);
}

void TableAnswer::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.Gap(1);
    v.U16("number", number);
}

void AutoTable::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.Gap(15);
}

void EmptyTableRequest::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.Gap(1);
    v.U16("from", from);
}

void TableRequest::Fields(Velkor::FieldVisitor& v) {
    v.U16("number", number);
    v.Gap(2);
    v.U32("id", id);
    v.Gap(12);
}

}
