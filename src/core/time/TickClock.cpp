#include "core/time/TickClock.h"

#include <ctime>

#include <algorithm>
#include <atomic>
#include <limits>

namespace Velkor {
namespace {

// Plain numbers instead of a singleton, because threads and static objects may use the clock while the process ends.
std::atomic<std::int64_t> s_start{0};  // the system's microseconds at the tick `s_base`; 0 if not started yet
std::atomic<std::uint64_t> s_base{0};  // ticks at `s_start`, or the current ticks if driven by hand
std::atomic<std::uint32_t> s_speed{1};
std::atomic<bool> s_driven{false};

std::int64_t Microseconds() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    // Never 0, which stands for "not started".
    return std::int64_t{now.tv_sec} * 1'000'000 + now.tv_nsec / 1000 + 1;
}

}

std::uint64_t TickClock::Now() {
    if (s_driven.load(std::memory_order_acquire)) return s_base.load(std::memory_order_acquire);
    std::int64_t start = s_start.load(std::memory_order_acquire);
    const std::int64_t now = Microseconds();
    if (start == 0 && s_start.compare_exchange_strong(start, now)) return s_base;
    // Another thread may have started the clock a moment after this one looked at the time.
    const std::uint64_t passed = now > start ? static_cast<std::uint64_t>(now - start) : 0;
    return s_base.load(std::memory_order_relaxed) + passed * s_speed.load(std::memory_order_relaxed) / 1000;
}

std::chrono::nanoseconds TickClock::RealTime(std::uint64_t ticks) {
    // Without a limit, a very large number would overflow. Ten years are as good as "for ever", and their seconds fit
    // into a `time_t` of 32 bits.
    constexpr std::uint64_t kLongest = 10ull * 365 * 24 * 3600 * 1000;
    return std::chrono::nanoseconds(std::min(ticks, kLongest) * 1'000'000 / s_speed.load(std::memory_order_relaxed));
}

void TickClock::RunFaster(std::uint32_t times) {
    const std::uint64_t now = Now();
    s_driven = false;
    s_base = now;
    s_start = Microseconds();
    s_speed = std::max(times, 1u);
}

void TickClock::DriveByHand() {
    s_base = Now();
    s_driven = true;
}

void TickClock::Advance(std::uint64_t ticks) { s_base += ticks; }

}
