#include "core/text/PercentEncode.h"

#include <cctype>
#include <cstdint>

namespace Velkor {

std::string PercentEncode(std::string_view text) {
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string out;
    out.reserve(text.size());
    for (const char c : text) {
        const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                           std::string_view("-_.~").find(c) != std::string_view::npos;
        const auto byte = static_cast<std::uint8_t>(c);
        if (plain)
            out += c;
        else
            out += {'%', kDigits[byte >> 4], kDigits[byte & 15]};
    }
    return out;
}

std::string SmallEscapes(std::string encoded) {
    for (std::size_t i = 0; i + 2 < encoded.size(); ++i) {
        if (encoded[i] != '%') continue;
        for (char* const digit : {&encoded[i + 1], &encoded[i + 2]}) *digit = static_cast<char>(std::tolower(*digit));
    }
    return encoded;
}

}
