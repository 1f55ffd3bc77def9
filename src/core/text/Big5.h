#pragma once
#include <string>
#include <string_view>

#include "core/text/Unicode.h"

// The platform's older records hold their texts in Big5.
namespace Velkor {

// What has no form on the other side is left out.
inline std::string FromBig5(std::string_view bytes) { return ConvertString(bytes, Encoding::Utf8, Encoding::Big5); }
inline std::string ToBig5(std::string_view text) { return ConvertString(text, Encoding::Big5, Encoding::Utf8); }

/// Throws Velkor::Exception for bytes that are no Big5.
inline std::string ConvertString_BIG5_TO_UTF8(std::string_view bytes) { return NarrowString(WidenString(bytes, Encoding::Big5)); }

}
