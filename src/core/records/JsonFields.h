#pragma once
#include <json/forwards.h>

#include "core/records/Fields.h"

namespace Velkor {

/// Fills a record from a JSON object whose members are named like the record's fields. If a member is missing or can't be converted, this
/// is traced, and the field keeps its value. Returns true if there was no such problem.
bool TryParseJson(const Json::Value& object, RecordRef record);

Json::Value ToJson(RecordRef record);

}
