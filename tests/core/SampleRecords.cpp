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
    v.List16("suits", suits, [](auto& v, auto& suit) { v.U8("", suit).Below(4); });
    v.List16("texts", texts);
    v.List16("seats", seats);
    v.Record("dealer", dealer);
}

void Twenty::Fields(Velkor::FieldVisitor& v) {
    v.U32("a", a);
    v.U32("b", b);
    v.U32("c", c);
    v.U32("d", d);
    v.U16("e", e);
    v.U16("f", f);
    v.U16("g", g);
    v.U16("h", h);
    v.U8("i", i);
    v.U8("j", j);
    v.U8("k", k);
    v.U8("l", l).Below(100);
    v.U64("m", m);
    v.U64("n", n);
    v.I32("o", o);
    v.I32("p", p);
    v.Bool("q", q);
    v.F32("r", r);
    v.Text("s", s);
    v.List16("t", t);
}

}
