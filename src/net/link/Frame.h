#pragma once
#include <cstdint>
#include <span>

// A frame on every link: command (8 bits), payload length (16 bits, little-endian), payload.
namespace PvMobile {

using Payload = std::span<const std::uint8_t>;

constexpr std::size_t kFrameHeader = 3;
constexpr std::size_t kMaxPayload = 2560;
constexpr std::size_t kMaxFrame = kFrameHeader + kMaxPayload;

namespace CommonFunction {

/// Obscures a payload: each byte b becomes command - b - 1. There is no key. Applying it twice restores the payload.
void Encrypt(std::uint8_t command, std::span<std::uint8_t> payload);
inline void Decrypt(std::uint8_t command, std::span<std::uint8_t> payload) { Encrypt(command, payload); }

std::size_t PayloadLength(const std::uint8_t* header);

/// Returns the start of the last frame if that is incomplete, or null if all frames are complete.
std::uint8_t* CheckBufferIsComplete(std::uint8_t* begin, std::uint8_t* end);

}
}
