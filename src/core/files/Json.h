#pragma once
#include <json/forwards.h>

#include <string>
#include <string_view>

namespace Velkor {

/// Parses a JSON text of at most 100 nested levels. On failure, returns false, leaves `out` unchanged and writes the reason to `errors`.
/// A `strict` call also fails if an object has the same key twice, or if more text follows after the value.
bool ParseJson(std::string_view text, Json::Value& out, std::string* errors = nullptr, bool strict = false);

std::string JsonText(const Json::Value& value);        // returns a text of one line
std::string StyledJsonText(const Json::Value& value);  // returns an indented text

}
