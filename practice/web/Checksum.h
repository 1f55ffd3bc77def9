#pragma once
#include <cstdint>
#include <string_view>

namespace practice::web {

/// As archives and PNG pictures have it.
inline std::uint32_t Crc32(std::string_view bytes) {
    std::uint32_t sum = ~0u;
    for (const char byte : bytes) {
        sum ^= static_cast<std::uint8_t>(byte);
        for (int i = 0; i < 8; ++i) sum = sum >> 1 ^ (sum & 1 ? 0xedb88320u : 0);
    }
    return ~sum;
}

}
