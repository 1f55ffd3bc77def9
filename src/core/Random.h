#pragma once
#include <cstdint>
#include <functional>
#include <memory>

#include "core/guarded/InterlockedPtr.h"

namespace Velkor {

class RandomImpl;

// From the generator of the whole process; both bounds are included.
std::uint32_t GenRandomUint(std::uint32_t low, std::uint32_t high);
/// True with the probability `p`.
bool GenRandomBool(float p);
std::uint32_t AutoRandomSeed();

/// A Mersenne Twister that may be used from any thread; copies share it. It also serves the standard library's algorithms.
class Random {
public:
    using result_type = std::uint32_t;

    Random() : Random(AutoRandomSeed()) {}
    explicit Random(std::uint32_t seed);

    std::uint32_t Next();
    /// From 0 up to, but never, 1.
    float NextFloat();
    /// Both bounds are included, whichever is the smaller.
    std::uint32_t NextUint(std::uint32_t low, std::uint32_t high);

    static constexpr result_type min() { return 0; }
    static constexpr result_type max() { return ~result_type{0}; }
    result_type operator()() { return Next(); }

private:
    std::shared_ptr<RandomImpl> m_impl;
};

/// Numbers of one distribution. One that is made without parameters has to be assigned another before use.
template <class T>
class RandomDistribution {
public:
    T Next() const { return (*m_draw.Share())(); }

protected:
    RandomDistribution() = default;
    explicit RandomDistribution(std::function<T()> draw) : m_draw(std::make_shared<const std::function<T()>>(std::move(draw))) {}

private:
    InterlockedSharedPtr<const std::function<T()>> m_draw;
};

/// Both bounds are included.
class UniformRandomUint : public RandomDistribution<std::uint32_t> {
public:
    UniformRandomUint() = default;
    UniformRandomUint(std::uint32_t low, std::uint32_t high, Random random = Random());
};

/// Always below `high`, unless the range is empty: that gives `low`.
class UniformRandomFloat : public RandomDistribution<float> {
public:
    UniformRandomFloat() = default;
    UniformRandomFloat(float low, float high, Random random = Random());
};

/// A bell between both bounds, which are three standard deviations from its middle.
class NormalRandomInt : public RandomDistribution<std::int32_t> {
public:
    NormalRandomInt() = default;
    NormalRandomInt(std::int32_t low, std::int32_t high, Random random = Random());
};

/// Waiting times: mostly short, `mean` in the middle, never above `max`.
class ExponentialRandomUint : public RandomDistribution<std::uint32_t> {
public:
    ExponentialRandomUint() = default;
    ExponentialRandomUint(std::uint32_t mean, std::uint32_t max, Random random = Random());
};

}
