#pragma once
#include <json/forwards.h>

#include "core/records/Fields.h"

namespace Velkor {

/// Reads every field of the list from the object's member of that name. True only when all were there and converted; what is
/// missing or doesn't convert is traced and keeps its value, and reading goes on.
bool TryParseJson(const Json::Value& object, RecordRef record);

Json::Value ToJson(RecordRef record);

}
