#pragma once
#include <string>
#include <string_view>

namespace Velkor {

/// For a value in an address or a form: all but letters, digits and "-_.~" becomes %XX.
std::string PercentEncode(std::string_view text);

std::string SmallEscapes(std::string encoded);  // %xx in place of %XX

}
