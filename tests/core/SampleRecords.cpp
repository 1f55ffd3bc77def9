/*
 * Names the records' fields to a visitor, one call after another. The order, widths and limits
 * given here define the wire format, so moving a call changes the bytes.
 */
#include "core/SampleRecords.h"

namespace sample {

void Seat::Fields(Velkor::FieldVisitor& v) {
    v.U8("place", place).Below(4);
    v.Text("name", name);
}

void Everything::Fields(Velkor::FieldVisitor& v) {
    v.U8("u8", u8);
    v.I16("i16", i16);
    v.U32("u32", u32);
    v.I64("i64", i64);
    v.F32("f32", f32);
    v.F64("f64", f64);
    v.Bool("flag", flag);
    v.U8("suit", suit).Below(4);
    v.Text("text", text);
    v.WideText("wide", wide);
    v.FixedText("nickname", nickname, 6, Velkor::Encoding::Big5);
    v.Date("date", date);
    v.Gap(2);
    v.Buffer("buffer", buffer);
    v.Array("pair", pair);
    v.Bytes("raw", raw);
    v.List16("cards", cards).Below(52);
    // The function sets width and limit per element, so a suit takes one byte here too.
    v.List16("suits", suits, [](auto& v, auto& suit) { v.U8("", suit).Below(4); });
    v.List16("texts", texts);
    v.List16("seats", seats);
    v.Record("dealer", dealer);
}

}
