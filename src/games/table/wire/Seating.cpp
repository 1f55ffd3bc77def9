/*
 * Lays out the commands about tables and seats. Where a record carries a SeatingFormat,
 * hasMultiples decides which fields are on the wire, so the format must be the right one before
 * the record is read or written. The record holds just a reference to it, so the format has to
 * outlive the record.
 */
#include "games/table/wire/Seating.h"

namespace Table {
namespace {

void TableFields(Velkor::FieldVisitor& v, TableData& table, const SeatingFormat& format) {
    v.U16("number", table.number);
    // Three settings share a byte: bit 0 is the password, bit 1 the watchers, and the upper six
    // bits the seconds, so at most 63 fit. A password, no watchers and 20 seconds give 1 + 80 =
    // 81, and 81 >> 2 is 20 again.
    auto bits = static_cast<std::uint8_t>(table.hasPassword | table.allowsWatchers << 1 | table.seconds << 2);
    v.U8("settings", bits);
    // When reading, U8 has just replaced the bits, so they are unpacked here; when writing, the
    // members already hold the values.
    if (v.Reads()) {
        table.hasPassword = bits & 1;
        table.allowsWatchers = bits & 2;
        table.seconds = bits >> 2;
    }
    v.U8("rounds", table.rounds);
    v.I32("base", table.base);
    if (format.hasMultiples) v.I32("entryValue", table.entryValue);
    v.Array("ids", table.ids);
    v.FixedText("name", table.name, 17, Velkor::Encoding::Big5);
    v.U8("special", table.special);
    v.Gap(2);
}

}

void AllTableInfo::Fields(Velkor::FieldVisitor& v) {
    v.Array("tables", tables, [this](Velkor::FieldVisitor& each, TableData& table) { TableFields(each, table, format); });
}

void UpdateTable::Fields(Velkor::FieldVisitor& v) {
    v.Gap(4);
    TableFields(v, table, format);
}

void SingleTable::Fields(Velkor::FieldVisitor& v) {
    TableFields(v, table, format);
    v.Gap(80);
}

void TableSetDefault::Fields(Velkor::FieldVisitor& v) {
    v.Gap(20);
    v.U32("baseMask", defaults.baseMask);
    if (format.hasMultiples) {
        v.Gap(4);
        v.U32("multipleMask", defaults.multipleMask);
    }
    v.Gap(5);
    v.U8("special", defaults.special);
    v.Gap(1);
    v.U8("seconds", defaults.seconds);
    v.U8("rounds", defaults.rounds);
    if (format.hasMultiples) v.U8("optionalSpecial", defaults.optionalSpecial);
    // The tail is three bytes in both formats, as optionalSpecial takes one of them. With
    // multiples the record is 44 bytes long, otherwise 36.
    v.Gap(format.hasMultiples ? 2 : 3);
}

void ClientTableCreate::Fields(Velkor::FieldVisitor& v) {
    v.U16("number", creation.number);
    v.Gap(2);
    v.U32("id", creation.id);
    v.FixedText("name", creation.name, 28, Velkor::Encoding::Big5);
    v.I32("base", creation.base);
    if (format.hasMultiples) v.I32("multiple", creation.multiple);
    v.U8("seconds", creation.seconds);
    v.U8("rounds", creation.rounds);
    v.U8("special", creation.special);
    v.Gap(1);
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
