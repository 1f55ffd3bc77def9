// Converts a command of 2,000 bytes, with 100 structures, to a script's table. For comparison, does the same with JSON.
#include <benchmark/benchmark.h>

#include "core/text/Format.h"
#include "engine/script/ScriptEngine.h"
#include "net/Command.h"
#include "script/commands/LuaCommandModel.h"
#include "tests/support/Headless.h"
#include "tests/support/Resources.h"

namespace {

using namespace PvMobile;

// Has 16 bits because the loop's counter of this type is also written as the field `rank`, a
// `u16`.
constexpr std::uint16_t kCount = 100;

// The fields of `Item` stand in the order in which `Structures` writes them. `OnItems` leaves the
// number of items in the global `count`, which shows afterwards that the command was converted and
// delivered.
constexpr char kModel[] = R"(
    local Commands = require "Lua.Connecter.Commands"
    local Item = Commands.Struct("Item", {{"id", "u32"}, {"money", "i32"}, {"rank", "u16"}, {"name", "text"}})
    local Items = Commands.Struct("Items", {{"items", Commands.List(Item)}})
    Model = Commands.Model({id = 5, model = "Model"}, {receives = {Items = {1, Items}}})
    function Model:OnItems(content) count = #content.items end
    function LuaModel:GetGameModelName() return "Model" end)";

void Structures(benchmark::State& state) {
    Headless app;
    Resources resources;
    // The 5 is the `id` of the script's model, and the command's 1 below is the number under which
    // `receives` lists `Items`.
    LuaCommandModel model(5, {}, ModelType::Game);
    engine::ScriptEngine::RunText(kModel, "bench");
    Pv2::Command command(1, kCount);
    for (std::uint16_t i = 0; i < kCount; ++i) {
        // The type of each argument decides what is written, so the four calls must match `u32`,
        // `i32`, `u16` and `text` in type and order. A plain `-500` or `i` in the wrong place
        // would shift the fields behind it.
        command.WriteContent(std::uint32_t{i});
        command.WriteContent(std::int32_t{-500});
        command.WriteContent(i);
        command.WriteContent(std::string("somebody"));
    }
    for (auto _ : state) model.ProcessLuaGameCommand(command, false);
    // `count` exists only if `OnItems` ran. Without this check, a command that was dropped early
    // would look like a very fast conversion.
    if (!engine::ScriptEngine::Global("count")) state.SkipWithError("the command didn't arrive");
}

// The JSON text is too long for a command, so this measures only the conversion.
void JsonText(benchmark::State& state) {
    Headless app;
    std::string items;
    // Each item but the first begins with a comma: `{"id":0,…}` is followed by `,{"id":1,…}`. The
    // values are the same as in `Structures`.
    for (int i = 0; i < kCount; ++i)
        items += Velkor::Sprintf(R"(%s{"id":%d,"money":-500,"rank":%d,"name":"somebody"})", i ? "," : "", i, i);
    const std::string text = R"({"items":[)" + items + "]}";
    // Looked up before the loop, so that only the call is timed.
    const engine::ScriptValue fromJson = engine::ScriptEngine::Global("engine").Get("FromJson");
    // Keeps the compiler from dropping a result that nobody reads.
    for (auto _ : state) benchmark::DoNotOptimize(fromJson.Call(text));
}

BENCHMARK(Structures)->Name("CommandToTable/Structures")->Unit(benchmark::kMicrosecond);
BENCHMARK(JsonText)->Name("CommandToTable/Json")->Unit(benchmark::kMicrosecond);

}
