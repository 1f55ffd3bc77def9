#pragma once
#include <string>
#include <string_view>

#include "core/text/Unicode.h"

// Some of the platform's texts are in Big5.
namespace Velkor {

// Characters that can't be converted are left out.
inline std::string FromBig5(std::string_view bytes) { return ConvertString(bytes, Encoding::Utf8, Encoding::Big5); }
inline std::string ToBig5(std::string_view text) { return ConvertString(text, Encoding::Big5, Encoding::Utf8); }

/// Throws Velkor::Exception if the bytes aren't valid Big5.
inline std::string ConvertString_BIG5_TO_UTF8(std::string_view bytes) { return NarrowString(WidenString(bytes, Encoding::Big5)); }

}
