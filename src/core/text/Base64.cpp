#include "core/text/Base64.h"

#include <cstdint>

#include "core/records/SharedBuffer.h"

namespace Velkor {
namespace {

constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

}

std::string Base64Encode(const void* bytes, std::size_t size) {
    const auto* from = static_cast<const std::uint8_t*>(bytes);
    std::string text;
    text.reserve((size + 2) / 3 * 4);
    for (std::size_t i = 0; i < size; i += 3) {
        const std::size_t count = std::min<std::size_t>(3, size - i);
        std::uint32_t group = from[i] << 16;
        if (count > 1) group |= from[i + 1] << 8;
        if (count > 2) group |= from[i + 2];
        for (std::size_t k = 0; k < 4; ++k) text += k <= count ? kAlphabet[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::string Base64Decode(std::string_view text) {
    std::string bytes;
    std::uint32_t group = 0;
    int bits = 0;
    for (const char c : text) {
        if (std::string_view(" \t\r\n\v\f").find(c) != std::string_view::npos) continue;
        const std::size_t value = kAlphabet.find(c);
        if (value == kAlphabet.npos) break;
        group = group << 6 | static_cast<std::uint32_t>(value);
        bits += 6;
        if (bits < 8) continue;
        bits -= 8;
        bytes += static_cast<char>(group >> bits);
    }
    return bytes;
}

void Base64Decode(std::string_view text, SharedBuffer& buffer) {
    const std::string bytes = Base64Decode(text);
    buffer.CopyAt(0, bytes.data(), bytes.size());
}

}
