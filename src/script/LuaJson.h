#pragma once
#include <string>

#include "core/records/Fields.h"
#include "engine/script/ScriptValue.h"

namespace PvMobile {

/// Fills `record` from the member `name` of a JSON text from a script. Returns false if `answer` is nil or not JSON, or
/// if a field is missing or has the wrong type. Such fields are traced, and the others are still read.
bool ReadLuaJson(const engine::ScriptValue& answer, const char* name, Velkor::RecordRef record);

/// Calls table:function(argument) in the scripts, and reads its result like `ReadLuaJson`.
bool AskLuaJson(const std::string& table, const std::string& function, const engine::ScriptValue& argument, const char* name,
                Velkor::RecordRef record);

}
