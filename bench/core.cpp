/*
 * Times two ways of moving a record of twenty fields to and from bytes, and two ways of formatting
 * a line of text. Each pair does the same job through the Velkor helpers and through plain code,
 * so that their difference shows what the helpers cost. Both readers get bytes that WriteByHand
 * made, so the field list and the handwritten functions must agree on the order and width of the
 * fields.
 */
#include <benchmark/benchmark.h>

#include <cstdio>

#include "core/records/Serialization.h"
#include "core/text/Format.h"

namespace {

using namespace Velkor;

// A record of twenty fields. The measurements read and write it through its field list and, for comparison, with code written by hand.
struct Twenty {
    std::uint32_t a = 1, b = 2, c = 3, d = 4;
    std::uint16_t e = 5, f = 6, g = 7, h = 8;
    std::uint8_t i = 9, j = 10, k = 11, l = 12;
    std::uint64_t m = 13, n = 14;
    std::int32_t o = -15, p = -16;
    bool q = true;
    float r = 18;
    std::string s = "nineteen";
    std::vector<std::uint8_t> t{1, 2, 3, 4, 5};

    // The order of these calls is the order of the bytes. A field that is added or moved here
    // needs the same change in ReadByHand and WriteByHand.
    void Fields(FieldVisitor& v) {
        v.U32("a", a), v.U32("b", b), v.U32("c", c), v.U32("d", d);
        v.U16("e", e), v.U16("f", f), v.U16("g", g), v.U16("h", h);
        // The limit on l has no counterpart in ReadByHand. The default value 12 keeps within it.
        v.U8("i", i), v.U8("j", j), v.U8("k", k), v.U8("l", l).Below(100);
        v.U64("m", m), v.U64("n", n);
        v.I32("o", o), v.I32("p", p);
        v.Bool("q", q);
        v.F32("r", r);
        v.Text("s", s);
        v.List16("t", t);
    }
};

void ReadByHand(MemoryReader& reader, Twenty& x) {
    for (std::uint32_t* field : {&x.a, &x.b, &x.c, &x.d}) *field = reader.ReadUint32();
    for (std::uint16_t* field : {&x.e, &x.f, &x.g, &x.h}) *field = reader.ReadUint16();
    for (std::uint8_t* field : {&x.i, &x.j, &x.k, &x.l}) *field = reader.ReadUint8();
    x.m = reader.ReadUint64();
    x.n = reader.ReadUint64();
    x.o = static_cast<std::int32_t>(reader.ReadUint32());
    x.p = static_cast<std::int32_t>(reader.ReadUint32());
    x.q = reader.ReadUint8() != 0;
    x.r = reader.ReadFloat();
    x.s = reader.ReadString();
    // The 16-bit count comes before the items. Here it is 5, the size that the vector already has,
    // so no pass has to allocate.
    x.t.resize(reader.ReadUint16());
    for (std::uint8_t& item : x.t) item = reader.ReadUint8();
}

void WriteByHand(MemoryWriter& writer, const Twenty& x) {
    for (const std::uint32_t field : {x.a, x.b, x.c, x.d}) writer.WriteUint32(field);
    for (const std::uint16_t field : {x.e, x.f, x.g, x.h}) writer.WriteUint16(field);
    for (const std::uint8_t field : {x.i, x.j, x.k, x.l}) writer.WriteUint8(field);
    writer.WriteUint64(x.m);
    writer.WriteUint64(x.n);
    writer.WriteUint32(static_cast<std::uint32_t>(x.o));
    writer.WriteUint32(static_cast<std::uint32_t>(x.p));
    writer.WriteBool(x.q);
    writer.WriteFloat(x.r);
    writer.WriteString(x.s);
    writer.WriteUint16(static_cast<std::uint16_t>(x.t.size()));
    for (const std::uint8_t item : x.t) writer.WriteUint8(item);
}

// The function is a template argument, so each measurement gets its own loop with the call fixed
// at compile time.
template <auto Read>
void ReadRecord(benchmark::State& state) {
    std::uint8_t bytes[200];
    MemoryWriter writer(bytes, sizeof bytes);
    WriteByHand(writer, Twenty());
    Twenty record;
    for (auto _ : state) {
        // A new reader in each pass starts again at the first byte. Writing the sample happens
        // once, before the timed loop.
        MemoryReader reader(bytes, writer.Written());
        Read(reader, record);
        benchmark::DoNotOptimize(record);
    }
}

template <auto Write>
void WriteRecord(benchmark::State& state) {
    std::uint8_t bytes[200];
    const Twenty record;
    for (auto _ : state) {
        // A new writer in each pass starts at the beginning, so the 200 bytes don't fill up over
        // the passes.
        MemoryWriter writer(bytes, sizeof bytes);
        Write(writer, record);
        benchmark::DoNotOptimize(bytes);
    }
}

void ReadByList(MemoryReader& reader, Twenty& record) { Deserialize(reader, record); }
void WriteByList(MemoryWriter& writer, const Twenty& record) { Serialize(writer, record); }

BENCHMARK(ReadRecord<ReadByList>)->Name("record of 20 fields, read: field list");
BENCHMARK(ReadRecord<ReadByHand>)->Name("record of 20 fields, read: by hand");
BENCHMARK(WriteRecord<WriteByList>)->Name("record of 20 fields, written: field list");
BENCHMARK(WriteRecord<WriteByHand>)->Name("record of 20 fields, written: by hand");

void FormatLine(benchmark::State& state) {
    const std::string name = "player";
    for (auto _ : state) benchmark::DoNotOptimize(Sprintf("%s has %u of %d, %02d:%02d", name, 123456u, -5, 7, 30));
}

void PrintLine(benchmark::State& state) {
    const std::string name = "player";
    for (auto _ : state) {
        char text[200];
        // The result is "player has 123456 of -5, 07:30", so size is 30, without the closing null.
        const int size = std::snprintf(text, sizeof text, "%s has %u of %d, %02d:%02d", name.c_str(), 123456u, -5, 7, 30);
        benchmark::DoNotOptimize(std::string(text, static_cast<std::size_t>(size)));
    }
}

BENCHMARK(FormatLine)->Name("text of 5 arguments: Sprintf");
BENCHMARK(PrintLine)->Name("text of 5 arguments: snprintf");

}
