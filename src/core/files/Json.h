#pragma once
#include <json/forwards.h>

#include <string>
#include <string_view>

namespace Velkor {

/// Reads a text that nests at most 100 levels. False leaves `out` as it is and says in `errors` what is wrong.
bool ParseJson(std::string_view text, Json::Value& out, std::string* errors = nullptr);

std::string JsonText(const Json::Value& value);        // on one line
std::string StyledJsonText(const Json::Value& value);  // indented

}
