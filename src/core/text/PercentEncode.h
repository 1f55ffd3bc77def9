#pragma once
#include <string>
#include <string_view>

namespace Velkor {

/// Encodes a value for a URL or a form: all characters except letters, digits and "-_.~" become %XX.
std::string PercentEncode(std::string_view text);

std::string SmallEscapes(std::string encoded);  // writes escapes in lower case: %xx

}
