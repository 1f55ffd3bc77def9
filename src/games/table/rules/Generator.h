#pragma once
#include <array>
#include <cstdint>

namespace Table {

/// The random number generator TT800. The same seed produces the same numbers on every device.
class Generator {
public:
    struct State {
        std::array<std::uint32_t, 25> words{};
        std::int32_t position = 0;
    };

    explicit Generator(std::uint32_t seed = 1) { Seed(seed); }
    void Seed(std::uint32_t seed);

    std::uint32_t Next();
    std::int32_t NextPositive() { return static_cast<std::int32_t>(Next() & 0x7FFFFFFF); }
    double NextFraction() { return Next() * 2.328306436538696e-10; }  // at least 0, less than 1

    // Random numbers below a bound, which must be above 0, or in a range, which includes both ends.
    std::uint32_t Below(std::uint32_t bound) { return Next() % bound; }
    std::int32_t PositiveBelow(std::int32_t bound) { return NextPositive() % bound; }
    std::int32_t Between(std::int32_t low, std::int32_t high) { return low + PositiveBelow(high - low + 1); }

    const State& GetState() const { return m_state; }
    void SetState(const State& state) { m_state = state; }

private:
    State m_state;
};

}
