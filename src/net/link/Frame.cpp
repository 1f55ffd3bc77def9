#include "net/link/Frame.h"

namespace PvMobile::CommonFunction {

void Encrypt(std::uint8_t command, std::span<std::uint8_t> payload) {
    for (std::uint8_t& byte : payload) byte = static_cast<std::uint8_t>(command - byte - 1);
}

std::size_t PayloadLength(const std::uint8_t* header) { return header[1] | std::size_t{header[2]} << 8; }

std::uint8_t* CheckBufferIsComplete(std::uint8_t* begin, std::uint8_t* end) {
    while (begin != end) {
        const auto left = static_cast<std::size_t>(end - begin);
        if (left < kFrameHeader || left < kFrameHeader + PayloadLength(begin)) return begin;
        begin += kFrameHeader + PayloadLength(begin);
    }
    return nullptr;
}

}
