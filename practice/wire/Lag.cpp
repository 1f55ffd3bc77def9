#include "practice/wire/Lag.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>

#include "core/Random.h"

namespace practice {
namespace {

struct Bounds {
    std::uint32_t least = 0, most = 0;
};

Bounds FromEnvironment() {
    Bounds bounds;
    const char* const text = std::getenv("SORVANTA_LAG");
    if (text && std::sscanf(text, "%u-%u", &bounds.least, &bounds.most) == 1) bounds.most = bounds.least;
    return bounds;
}

std::atomic<Bounds>& TheBounds() {
    static std::atomic<Bounds> bounds = FromEnvironment();
    return bounds;
}

}

void Lag::Set(std::uint32_t least, std::uint32_t most) { TheBounds() = {least, most}; }

std::uint32_t Lag::Next() {
    // Each platform has a thread of its own, and so also its own random numbers. They are the same in every run.
    thread_local Velkor::Random random(1);
    const auto [least, most] = TheBounds().load();
    return least == most ? least : random.NextUint(least, most);
}

}
