/*
 * Decrypts XXTEA on a copy of the input, then uses the length in the last decrypted word both to
 * cut off the padding and to notice a wrong key or damaged data.
 */
#include "engine/script/Xxtea.h"

#include <array>
#include <cstring>
#include <vector>

namespace engine {
namespace {

constexpr std::uint32_t kDelta = 0x9e3779b9;

void Decrypt(std::vector<std::uint32_t>& words, const std::array<std::uint32_t, 4>& key) {
    const std::size_t count = words.size();
    std::uint32_t next = words[0];
    // Undoes the rounds from the last to the first. Two words take 6 + 52 / 2 = 32 rounds, and
    // `sum` reaches exactly 0 after the final one.
    for (std::uint32_t sum = static_cast<std::uint32_t>(6 + 52 / count) * kDelta; sum != 0; sum -= kDelta) {
        for (std::size_t i = count; i-- > 0;) {
            const std::uint32_t before = words[i > 0 ? i - 1 : count - 1];
            const std::uint32_t mix =
                (((before >> 5) ^ (next << 2)) + ((next >> 3) ^ (before << 4))) ^ ((sum ^ next) + (key[(i ^ (sum >> 2)) & 3] ^ before));
            next = words[i] -= mix;
        }
    }
}

}

std::optional<std::string> DecryptXxtea(std::string_view bytes, std::string_view key) {
    if (bytes.size() < 8 || bytes.size() % 4 != 0) return std::nullopt;
    std::array<std::uint32_t, 4> keyWords{};
    std::memcpy(keyWords.data(), key.data(), std::min(key.size(), sizeof keyWords));
    std::vector<std::uint32_t> words(bytes.size() / 4);
    std::memcpy(words.data(), bytes.data(), bytes.size());
    Decrypt(words, keyWords);

    // Padding fills at most three bytes: for 12 bytes of input `room` is 8, so only lengths from 5
    // to 8 pass.
    const std::size_t length = words.back(), room = bytes.size() - 4;
    if (length > room || length + 3 < room) return std::nullopt;
    return std::string(reinterpret_cast<const char*>(words.data()), length);
}

}
