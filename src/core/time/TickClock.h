#pragma once
#include <chrono>
#include <cstdint>

namespace Velkor {

/// Counts milliseconds ("ticks") since its first use, also while the phone sleeps. Changing the phone's time or time zone has no effect.
class TickClock {
public:
    static std::uint64_t Now();

    /// Converts ticks to real time, which is shorter if the clock runs faster. Most timed waits use this.
    static std::chrono::nanoseconds RealTime(std::uint64_t ticks);

    /// For tests: makes the clock so many times faster, and shortens the waits that use `RealTime`.
    static void RunFaster(std::uint32_t times);
    /// For tests: stops the clock, which then moves only by `Advance`. Threads still wait in real time.
    static void DriveByHand();
    static void Advance(std::uint64_t ticks);
};

}
