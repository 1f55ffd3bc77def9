#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Velkor::AnsiString {

/// Removes the white space at both ends.
std::string Trim(std::string_view text);
/// Removes the first and the last `quote`. A text with fewer than two of them stays as it is.
std::string Unquote(std::string_view text, char quote);
/// Returns the pieces between the separators, without empty ones.
std::vector<std::string> Split(std::string_view text, char separator);

}
