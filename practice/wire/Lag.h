#pragma once
#include <cstdint>

namespace practice {

/// How far away the platforms of this process stand: each piece that they send leaves so many milliseconds after it was queued.
/// SORVANTA_LAG sets it from outside, as 300 or 30-1500. Any thread.
class Lag {
public:
    static void Set(std::uint32_t least, std::uint32_t most);  // both 0: not at all
    static std::uint32_t Next();                               // one after the other alike in every run

    /// An echo of this type is there at once, before what is still under way: whoever gets it knows that all he sent has been
    /// dealt with, and that he has got all that was due.
    static constexpr std::uint8_t kNoLag = 200;
};

}
