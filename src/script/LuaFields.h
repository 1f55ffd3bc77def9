#pragma once
#include "core/records/Fields.h"
#include "engine/script/ScriptValue.h"

namespace PvMobile {

/// A new table with every field of the record under its name: texts in UTF-8, dates as "2016-03-05 07:04:09", lists from `firstKey`.
engine::ScriptValue ToLuaTable(Velkor::RecordRef record, int firstKey = 1);

}
