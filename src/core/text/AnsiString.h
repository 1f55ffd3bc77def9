#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Velkor::AnsiString {

/// Without the white space at both ends.
std::string Trim(std::string_view text);
/// Without the first and the last `quote`; a text with fewer than two stays as it is.
std::string Unquote(std::string_view text, char quote);
/// The pieces between separators; empty ones are left out.
std::vector<std::string> Split(std::string_view text, char separator);

}
