#pragma once
#include <chrono>
#include <cstdint>

namespace Velkor {

/// Steady milliseconds since the clock was first used. They also count while the device sleeps, and no set clock or time zone moves them.
class TickClock {
public:
    static std::uint64_t Now();

    /// How long a wait of so many ticks lasts on this machine: waits follow the clock when it runs faster.
    static std::chrono::nanoseconds RealTime(std::uint64_t ticks);

    /// For tests: the clock and all timed waits run so many times faster.
    static void RunFaster(std::uint32_t times);
    /// For tests: the clock stands still until it is advanced. Threads' waits go on in real time.
    static void DriveByHand();
    static void Advance(std::uint64_t ticks);
};

}
