/*
 * Converts C++ records to Lua tables by way of their field lists, and checks the result with
 * asserts inside scripts. ToLuaTable is given a record whose Fields() names each value, and lists
 * of records or numbers become tables that count from 1. Both tests set the global `t` before
 * their script reads it.
 */
#include <gtest/gtest.h>

#include "core/time/DateTime.h"
#include "engine/script/ScriptEngine.h"
#include "script/LuaFields.h"

namespace {

struct Seat {
    std::string name;
    std::uint8_t place = 0;
    void Fields(Velkor::FieldVisitor& v) {
        v.Text("name", name);
        // Valid places are 0 to 3.
        v.U8("place", place).Below(4);
    }
};

struct Table {
    std::int32_t money = 0;
    std::uint64_t id = 0;
    bool open = false;
    float rate = 0;
    std::wstring title;
    Velkor::DateTime start, end;
    std::vector<Seat> seats;
    std::vector<std::uint16_t> bets;
    void Fields(Velkor::FieldVisitor& v) {
        v.I32("money", money);
        v.U64("id", id);
        v.Bool("open", open);
        v.F32("rate", rate);
        v.WideText("title", title);
        v.Date("start", start);
        v.Date("end", end);
        v.List16("seats", seats);
        v.List16("bets", bets);
    }
};

}

TEST(LuaFields, AnEmptyListIsAnEmptyTable) {
    engine::ScriptEngine::SetGlobal("t", PvMobile::ToLuaTable(Table()));
    // `next(nil)` would raise an error, so this also fails if the key is left out.
    EXPECT_TRUE(engine::ScriptEngine::RunText("assert(next(t.seats) == nil)", "fields.lua"));
}

TEST(LuaFields, RecordsCrossToScripts) {
    // 1 << 40 needs more than 32 bits, so a shortened id would not equal 2^40. `end` stays unset
    // and must arrive as nil.
    Table table{-5, 1ull << 40, true, 0.5f, L"字", Velkor::DateTime::Parse("2016-03-05 07:04:09"), {}, {{"Amy", 1}, {"Bo", 3}}, {10, 20}};
    engine::ScriptEngine::SetGlobal("t", PvMobile::ToLuaTable(table));
    ASSERT_TRUE(engine::ScriptEngine::RunText(R"(
        assert(t.money == -5 and t.id == 2^40 and t.open == true and t.rate == 0.5 and t.title == "字")
        assert(t.start == "2016-03-05 07:04:09" and t["end"] == nil)
        assert(#t.seats == 2 and t.seats[2].name == "Bo" and t.seats[1].place == 1 and t.bets[2] == 20)
    )",
                                              "fields.lua"));
}
