#pragma once
#include <json/forwards.h>

#include "core/records/Fields.h"

namespace Velkor {

/// Fills a record from the members of a JSON object that have the names of its fields. Returns true only if all of them were there and
/// could be converted. The other fields keep their values; each is traced.
bool TryParseJson(const Json::Value& object, RecordRef record);

Json::Value ToJson(RecordRef record);

}
