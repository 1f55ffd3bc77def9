#pragma once
#include "core/records/Fields.h"
#include "engine/script/ScriptValue.h"

namespace PvMobile {

/// Returns a new table that has all fields of the record under their names. Texts are in UTF-8, and dates look like "2016-03-05 07:04:09";
/// an invalid date is nil. The first element of each list has the key `firstKey`.
engine::ScriptValue ToLuaTable(Velkor::RecordRef record, int firstKey = 1);

}
