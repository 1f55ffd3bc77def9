#include <numbers>

#include "Makers.h"

/// "NAME SECONDS [note]": a soft tone whose height comes from the name. Players look at the bytes, not at the ending, so all are WAVE
/// files.
void MakeSound(const Row& row, const std::string& path) {
    const float seconds = row.words.empty() ? 0 : std::strtof(row.words[0].c_str(), nullptr);
    if (seconds <= 0 || seconds > 600) Complain(row, "needs its length in seconds");
    constexpr int kRate = 11025;
    const auto count = static_cast<std::size_t>(seconds * kRate);
    const Canvas::Colour colour = Canvas::ColourOf(row);

    std::string wave;
    const auto number = [&wave](std::uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) wave += static_cast<char>(value >> (8 * i));
    };
    wave += "RIFF";
    number(static_cast<std::uint32_t>(36 + count * 2), 4);
    wave += "WAVEfmt ";
    number(16, 4);
    number(1, 2);  // plain samples
    number(1, 2);  // one channel
    number(kRate, 4);
    number(kRate * 2, 4);
    number(2, 2);
    number(16, 2);
    wave += "data";
    number(static_cast<std::uint32_t>(count * 2), 4);

    // Long ones are music: a slow run of notes. Short ones are one note that dies away.
    constexpr std::array kScale{0, 2, 4, 7, 9, 12};
    const bool music = seconds > 5;
    for (std::size_t i = 0; i < count; ++i) {
        const float time = static_cast<float>(i) / kRate, noteLength = music ? 0.4f : seconds;
        const auto note = static_cast<std::size_t>(time / noteLength);
        const float sinceNote = time - static_cast<float>(note) * noteLength;
        const auto step = static_cast<float>(kScale[(note * (1 + colour.g % 5) + colour.r) % kScale.size()]);
        const float pitch = 262 * std::exp2((static_cast<float>(colour.b % 12) + step) / 12);
        const float loudness = std::min(1.0f, sinceNote * 200) * std::exp(-4 * sinceNote / noteLength);
        const float sample = std::sin(2 * std::numbers::pi_v<float> * pitch * time) * loudness;
        number(static_cast<std::uint32_t>(static_cast<std::int32_t>(sample * 9000)), 2);
    }
    WriteFile(path, wave);
}
