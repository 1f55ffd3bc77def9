#pragma once
#include <cstdint>

namespace practice {

/// The simulated network delay of all platforms in this process, in milliseconds. It delays what they send. The environment variable
/// SORVANTA_LAG sets it, for example to 300 or 30-1500. Any thread may use this class.
class Lag {
public:
    static void Set(std::uint32_t least, std::uint32_t most);  // both 0 means no delay
    static std::uint32_t Next();                               // random delay for the bytes that are sent next

    /// The echo service sends commands of this type back without the delay, ahead of everything that is still delayed. When a client gets
    /// its echo, the platform has handled all commands that the client had sent before, and all commands that were due have arrived.
    static constexpr std::uint8_t kNoLag = 200;
};

}
