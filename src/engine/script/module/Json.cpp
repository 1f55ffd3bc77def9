/*
 * Parses a JSON text and converts the result to Lua values, going down into lists and objects by
 * recursion.
 */
#include "core/files/Json.h"

#include <json/value.h>

#include "engine/script/module/Module.h"

namespace engine::module {
namespace {

ScriptValue ForScript(const Json::Value& json) {
    // A null in a table leaves its key unset, so lists can have gaps: [1, null, 3] gives a table
    // with only the keys 1 and 3.
    if (json.isNull()) return {};
    if (json.isBool()) return json.asBool();
    if (json.isNumeric()) return json.asDouble();
    if (json.isString()) return json.asString();

    const ScriptValue table = ScriptValue::NewTable();
    for (auto member = json.begin(); member != json.end(); ++member)
        table.RawSet(json.isArray() ? ScriptValue(member.index() + 1) : ScriptValue(member.name()), ForScript(*member));
    return table;
}

// Lists become tables whose first key is 1. Raises a script error if the text can't be parsed.
ScriptValue FromJson(const std::string& text) {
    Json::Value json;
    if (std::string errors; !Velkor::ParseJson(text, json, &errors)) throw ScriptError("no JSON text: " + errors);
    return ForScript(json);
}

}

void RegisterJson() { Space().Has({{"FromJson", &FromJson}}); }

}
