#pragma once
#include <string>

#include "core/records/Fields.h"
#include "engine/script/ScriptValue.h"

namespace PvMobile {

/// Reads the member `name` of a JSON text that a script has answered. False when it is nil or no JSON, or something in it is missing or of
/// another kind: that is traced, and the rest is read.
bool ReadLuaJson(const engine::ScriptValue& answer, const char* name, Velkor::RecordRef record);

/// Asks table:function(argument) for such a text.
bool AskLuaJson(const std::string& table, const std::string& function, const engine::ScriptValue& argument, const char* name,
                Velkor::RecordRef record);

}
