/*
 * Checks how game commands pass between Lua tables and bytes, in both directions. Model loads a
 * script that declares command 1 of game 5; what is sent ends up in `sent` and `sentFor`, and what
 * is received in the Lua global `heard`. The rows of `kCases` serve two tests: the first sends and
 * receives them whole, the second receives them cut short at every length. The other tests cover
 * content that cannot be read or written, and the three functions by which a script sends.
 */
#include <gtest/gtest.h>

#include "core/text/Format.h"
#include "engine/script/ScriptEngine.h"
#include "net/Command.h"
#include "script/LuaConnecter.h"
#include "script/commands/LuaCommandModel.h"
#include "tests/support/Headless.h"
#include "tests/support/Resources.h"
#include "tests/support/TraceLines.h"

using namespace PvMobile;
using engine::ScriptEngine;
using Pv2::Command;

namespace {

// Reads words up to the first that is not a hexadecimal number, so "FE FF" gives 254 and 255, and
// a text without words gives no bytes.
std::vector<std::uint8_t> FromHex(const std::string& hex) {
    std::vector<std::uint8_t> bytes;
    std::istringstream words(hex);
    for (unsigned byte; words >> std::hex >> byte;) bytes.push_back(static_cast<std::uint8_t>(byte));
    return bytes;
}

/// The model of game 5, whose command 1 has the members that a test lists with `Members`.
struct Model {
    // Members builds the structure and the model anew and clears `heard`, so a test can call it
    // again for each case. SendRaw passes a member code and a value straight to the connecter,
    // without a Struct, which allows values that do not fit their code.
    Model() {
        Run(R"(Commands, ToJson = require "Lua.Connecter.Commands", require "Define.Json"
               Struct, List, Array = Commands.Struct, Commands.List, Commands.Array
               Connecter = PvMobile.LuaConnecter.GetInstance()
               function LuaModel:GetGameModelName() return "Model" end
               Pair = Struct("Pair", {{"a", "u8"}, {"b", "i16"}})
               function Members(members)
                   local struct = Struct("Content", members)
                   Model = Commands.Model({id = 5, model = "Model"}, {sends = {It = {1, struct}}, receives = {It = {1, struct}, Bare = {2}}})
                   function Model:OnIt(content) heard = content end
                   heard = nil
               end
               function SendRaw(code, value)
                   local command = {type = 9, commandType = 1, memberList = {memberList = {{memberType = code, member = value}}}}
                   Connecter:OnLuaFunction("LuaCommandModel::SendLuaCommand_1_5", command)
               end)");
    }

    // A failed Lua `assert` also ends up here as a failure. ASSERT_TRUE leaves only this function,
    // so the test itself runs on.
    void Run(const std::string& script) { ASSERT_TRUE(ScriptEngine::RunText(script, "test")) << script; }
    // Hands the bytes to the model as command 1, without a connection. `json` tells it to read
    // them as JSON text.
    void Receive(const std::vector<std::uint8_t>& bytes, bool json = false) {
        model.ProcessLuaGameCommand(Command(1, bytes.data(), bytes.size()), json);
    }
    bool HasHeard() const { return !ScriptEngine::Global("heard").IsNil(); }

    Headless app;
    Resources resources;
    std::vector<std::vector<std::uint8_t>> sent;
    int sentFor = 0;
    // Declared last because its callback writes to `sent` and `sentFor`, which must exist before
    // it and outlive it.
    LuaCommandModel model{5,
                          [this](std::uint8_t type, const Command& command) {
                              sentFor = type;
                              sent.emplace_back(command.Content().begin(), command.Content().end());
                          },
                          ModelType::Game};
};

// `kind` and `content` are Lua source, and `bytes` is the expected encoding in hexadecimal.
// Numbers have their lowest byte first, so -2 as 'i16' is FE FF. A List starts with a two-byte
// count, an Array has none. 'text' is preceded by its length in bytes, 'wide' by its length in
// UTF-16 units: 'é😀' counts 3, as the emoji takes two.
struct Case {
    const char* kind;
    const char* content;
    const char* bytes;
};

// clang-format off
const Case kCases[] = {
    {"'bool'",   "{v = true}",                  "01"},
    {"'i16'",    "{v = -2}",                    "FE FF"},
    {"'i32'",    "{v = -5}",                    "FB FF FF FF"},
    {"'u32'",    "{v = 4000000000}",            "00 28 6B EE"},
    {"'u8'",     "{v = 200}",                   "C8"},
    {"'u16'",    "{v = 65000}",                 "E8 FD"},
    {"'double'", "{v = -2.5}",                  "00 00 00 00 00 00 04 C0"},
    {"'float'",  "{v = 1.5}",                   "00 00 C0 3F"},
    {"'text'",   "{v = 'a\\0b'}",               "03 00 61 00 62"},
    {"'wide'",   "{v = 'é😀'}",                 "03 00 E9 00 3D D8 00 DE"},
    {"'time'",   "{v = '2014-03-05 07:08:09'}", "DE 07 03 05 07 08 09"},
    {"{code = 11, pack = tonumber}", "{v = 4000000000}", "00 28 6B EE"},
    {"{code = 12, pack = tonumber}", "{v = 200}",        "C8"},
    {"Pair",     "{v = {a = 7, b = -1}}",       "07 FF FF"},

    {"List(Pair)",     "{v = {{a = 7, b = 1}, {a = 8, b = 2}}}", "02 00 07 01 00 08 02 00"},
    {"List(Pair)",     "{v = {}}",            "00 00"},
    {"List('bool')",   "{v = {false, true}}", "02 00 00 01"},
    {"List('i16')",    "{v = {-2, 3}}",       "02 00 FE FF 03 00"},
    {"List('i32')",    "{v = {-5}}",          "01 00 FB FF FF FF"},
    {"List('u32')",    "{v = {4000000000}}",  "01 00 00 28 6B EE"},
    {"List('u8')",     "{v = {200, 1}}",      "02 00 C8 01"},
    {"List('u16')",    "{v = {65000}}",       "01 00 E8 FD"},
    {"List('double')", "{v = {-2.5}}",        "01 00 00 00 00 00 00 00 04 C0"},
    {"List('float')",  "{v = {1.5}}",         "01 00 00 00 C0 3F"},
    {"List('text')",   "{v = {'ab', ''}}",    "02 00 02 00 61 62 00 00"},
    {"List('wide')",   "{v = {'é'}}",         "01 00 01 00 E9 00"},

    {"Array(Pair, 1)",     "{v = {{a = 7, b = 1}}}", "07 01 00"},
    {"Array('bool', 2)",   "{v = {false, true}}",    "00 01"},
    {"Array('i16', 2)",    "{v = {-2, 3}}",          "FE FF 03 00"},
    {"Array('i32', 1)",    "{v = {-5}}",             "FB FF FF FF"},
    {"Array('u32', 1)",    "{v = {4000000000}}",     "00 28 6B EE"},
    {"Array('u8', 3)",     "{v = {1, 2, 200}}",      "01 02 C8"},
    {"Array('u16', 1)",    "{v = {65000}}",          "E8 FD"},
    {"Array('double', 1)", "{v = {-2.5}}",           "00 00 00 00 00 00 04 C0"},
    {"Array('float', 1)",  "{v = {1.5}}",            "00 00 C0 3F"},
    {"Array('text', 2)",   "{v = {'ab', ''}}",       "02 00 61 62 00 00"},

    {"Commands.Embedded{[4] = Pair}", "{commandType = 4, content = {a = 1, b = 258}}", "04 03 00 01 02 01"},
    {"Commands.Sequence(Pair, Pair)", "{header = {serialNumber = 7, ended = false, itemCount = 1}, items = {{a = 1, b = 2}}}",
                                      "07 00 00 00 00 01 00 01 02 00"},
    {"Commands.Sequence(Pair, Pair)", "{header = {serialNumber = 7, ended = true, itemCount = 0}, items = {}, extends = {a = 3, b = 4}}",
                                      "07 00 00 00 01 00 00 03 04 00"},
};
// clang-format on

}

TEST(LuaCommands, EveryKindOfMemberIsSentAndReceived) {
    Model model;
    for (const Case& row : kCases) {
        SCOPED_TRACE(row.kind);
        model.sent.clear();
        model.Run(Velkor::Sprintf("Members{{'v', %s}}; content = %s; Model:Send('It', content)", row.kind, row.content));
        // A vector of one element, so the content must also have been sent exactly once.
        EXPECT_EQ(model.sent, std::vector(1, FromHex(row.bytes)));
        model.Receive(FromHex(row.bytes));
        // Lua compares tables by identity, so the two are compared as JSON text.
        model.Run("assert(ToJson(heard) == ToJson(content), ToJson(heard))");
    }

    // Kept out of `kCases` because the elements arrive as userdata and not as strings; `tostring`
    // gives their text.
    model.Run("Members{{'v', Array('wide', 1)}}");
    model.Receive(FromHex("01 00 E9 00"));
    model.Run("assert(type(heard.v[1]) == 'userdata' and tostring(heard.v[1]) == 'é')");
}

TEST(LuaCommands, TruncatedCommandIsDroppedAndTraced) {
    Model model;
    for (const Case& row : kCases) {
        model.Run(Velkor::Sprintf("Members{{'v', %s}}", row.kind));
        // Removes one byte before each try, so the whole command is never received but the empty
        // one is: four bytes are tried with lengths 3, 2, 1 and 0.
        for (auto bytes = FromHex(row.bytes); !bytes.empty();) {
            bytes.pop_back();
            // New for each try, so the count of 1 belongs to this command alone.
            TraceLines lines;
            model.Receive(bytes);
            EXPECT_FALSE(model.HasHeard()) << row.kind << " of " << bytes.size() << " bytes";
            EXPECT_EQ(lines.Count("loses command 1"), 1) << row.kind;
        }
    }
}

TEST(LuaCommands, UnreadableCommandIsDroppedAndTraced) {
    // The first row holds 30 February 2014 (DE 07, 02, 1E). The rows with `error` replace a Lua
    // function by one that raises an error. Each script begins with Members, so such a replacement
    // does not last into the next row.
    const std::pair<const char*, const char*> cases[] = {
        {"Members{{'v', 'time'}}", "DE 07 02 1E 00 00 00"},
        {"Members{{'v', Array('i32', 0)}}", ""},
        {"Members{{'v', Pair}}; Content.GetMemberStruct = function() return 'Content' end", ""},  // a structure that contains itself
        {"Members{{'v', Commands.Embedded{[4] = Pair}}}", "04 01 00 01 02 01"},  // only 1 of the `Pair`'s 3 bytes is in the inner command
        {"Members{{'v', Pair}}; Content.GetMemberStruct = error", "07 01 00"},
        {"Members{}; Content.GetMemberList = error", ""},
        {"Members{}; Model.GetCommandStruct = error", ""},
        {"Members{}; Model.OnLuaCommand = error", ""},
    };
    Model model;
    for (const auto& [script, bytes] : cases) {
        model.Run(script);
        TraceLines lines;
        model.Receive(FromHex(bytes));
        EXPECT_FALSE(model.HasHeard()) << script;
        EXPECT_EQ(lines.Count("loses command 1"), 1) << script;
    }
}

TEST(LuaCommands, CommandThatCannotBeWrittenIsNotSent) {
    Model model;
    // Covers a table where another type belongs, a text that is no date, a text of 2055 bytes, a
    // list with one element more than the 65535 that a two-byte count can hold, two structures
    // that contain themselves and would never end, and broken JSON.
    for (const char* script : {
             "SendRaw(3, {})",
             "SendRaw(13, 'yesterday')",
             "SendRaw(9, ('x'):rep(2055))",
             "local many = {}; for i = 1, 65536 do many[i] = 0 end; SendRaw(53, many)",
             "local own = {memberList = {{memberType = 0}}}; own.memberList[1].member = own; SendRaw(0, own)",
             "local own = {commandType = 1, content = {memberList = {{memberType = 31}}}}; own.content.memberList[1].member = own;"
             "SendRaw(31, own)",
             "Connecter:OnLuaFunction('LuaCommandModel::SendLuaJsonCommand_1_5', {type = 9, commandType = 1, content = '{'})",
         }) {
        TraceLines lines(Velkor::Trace::Warning);
        model.Run(script);
        // `sent` is not cleared between the scripts, as none of them may add to it.
        EXPECT_TRUE(model.sent.empty()) << script;
        EXPECT_FALSE(lines.All().empty()) << script;
    }
}

TEST(LuaCommands, ScriptsCanSendInThreeWays) {
    Model model;
    const auto send = [&](const char* way, const char* more) {
        model.Run(Velkor::Sprintf("Connecter:OnLuaFunction('LuaCommandModel::%s_1_5', {type = 9, commandType = 1, %s})", way, more));
        // Takes the sent content out, so that the next call starts empty. `at(0)` throws if
        // nothing was sent, which tells a command without content from one that never went out.
        return std::exchange(model.sent, {}).at(0);
    };
    EXPECT_EQ(send("SendLuaCommand", ""), FromHex(""));
    EXPECT_EQ(model.sentFor, 9);
    // The member without a value and the one with code 70 add no bytes. The last is written as 01
    // although its value is 0, because 0 counts as true in Lua.
    EXPECT_EQ(send("SendLuaCommand",
                   "memberList = {memberList = {{memberType = 1}, {memberType = 70, member = {1}}, "
                   "{memberType = 1, member = 0}}}"),
              FromHex("01"));
    // 300 is 0x012C, written in four bytes with the lowest first. With type 52 the command still
    // goes out, but without content.
    EXPECT_EQ(send("SendLuaTypeCommand", "contentType = 53, content = 300"), FromHex("2C 01 00 00"));
    EXPECT_EQ(send("SendLuaTypeCommand", "contentType = 52, content = 300"), FromHex(""));

    const auto json = send("SendLuaJsonCommand", R"(content = '{"a": [1, true, "é"]}')");
    // `row.json` is set after Members, which replaces the model and would lose the setting.
    model.Run("Members{}; Model.row.json = true");
    model.Receive(json, true);
    model.Run("assert(heard.a[1] == 1 and heard.a[2] == true and heard.a[3] == 'é')");
}
