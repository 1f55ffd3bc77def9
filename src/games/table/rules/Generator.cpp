/*
 * Spreads a seed over 25 words, renews them all in one go when they are used up, and scrambles one
 * word per number.
 */
#include "games/table/rules/Generator.h"

namespace Table {

void Generator::Seed(std::uint32_t seed) {
    for (std::uint32_t& word : m_state.words) {
        word = seed;
        seed = seed * 1313 + 88897;
    }
    // The last position makes the first `Next` renew the words.
    m_state.position = static_cast<std::int32_t>(m_state.words.size()) - 1;
}

std::uint32_t Generator::Next() {
    auto& words = m_state.words;
    std::size_t position = static_cast<std::size_t>(m_state.position) + 1;
    if (position >= words.size()) {
        // Must run upwards: from i = 18 on, the index wraps to words already renewed.
        for (std::size_t i = 0; i < words.size(); ++i)
            words[i] = words[(i + 7) % words.size()] ^ words[i] >> 1 ^ (words[i] & 1 ? 0x8EBFD028 : 0);
        position = 0;
    }
    m_state.position = static_cast<std::int32_t>(position);
    std::uint32_t y = words[position];
    y ^= y << 7 & 0x2B5B2500;
    return y ^ (y << 15 & 0xDB8B0000);
}

}
