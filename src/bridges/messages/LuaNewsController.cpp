/*
 * Translates between script tables and the native news controller: pages go out as an array of
 * tables, and a pressed button comes back as a table whose type and data are read by key.
 */
#include "bridges/messages/LuaNewsController.h"

#include "app/names/LobbyLayerType.h"
#include "core/trace/Trace.h"
#include "lobby/news/NewsController.h"
#include "script/LuaFields.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;

ScriptValue GetNewsPageEntry() {
    std::vector<NewsPageEntry> pages;
    NewsController::Instance()->GetNewsPageEntry(pages, LOBBY_LAYER_MAIN);
    std::vector<ScriptValue> tables;
    for (const NewsPageEntry& page : pages) tables.push_back(ToLuaTable(page));
    return ScriptValue::NewArray(tables);
}

void HandleNewsButtonClick(const ScriptValue& table) {
    if (table.IsNil()) return;
    const ScriptValue type = table.Get("newsType");
    if (type.IsNil()) Velkor::Trace::WriteWarning("CastLuaMember Enum Error!!!!");
    // A missing type is logged, but the call still goes out, with type 0. Numbers are cut to eight
    // bits, so 256 would arrive as 0 too.
    NewsController::Instance()->HandleNewsButtonClick(
        {type ? static_cast<std::uint8_t>(type.ToInteger()) : 0, table.Get("newsData").ToText()});
}

}

void LuaNewsController::RegisterLua() {
    OpenLuaController<LuaNewsController>("NewsController")
        .Has({
            {"GetNewsPageEntry", [] { return GetNewsPageEntry(); }},
            {"HandleNewsButtonClick", [](const ScriptValue& button) { HandleNewsButtonClick(button); }},
        });
}

}
