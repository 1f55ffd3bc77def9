#pragma once
#include <cstdint>
#include <functional>
#include <memory>

#include "core/guarded/InterlockedPtr.h"

namespace Velkor {

class RandomImpl;

/// A random number from the generator that the whole process shares. Both bounds are included.
std::uint32_t GenRandomUint(std::uint32_t low, std::uint32_t high);
/// True with the probability `p`.
bool GenRandomBool(float p);
std::uint32_t AutoRandomSeed();

/// A Mersenne Twister, which any thread may use. Copies share one generator. It can be passed to the standard library's algorithms.
class Random {
public:
    using result_type = std::uint32_t;

    Random() : Random(AutoRandomSeed()) {}
    explicit Random(std::uint32_t seed);

    std::uint32_t Next();
    /// At least 0 and less than 1.
    float NextFloat();
    /// Both bounds are included. They may be given in either order.
    std::uint32_t NextUint(std::uint32_t low, std::uint32_t high);

    static constexpr result_type min() { return 0; }
    static constexpr result_type max() { return ~result_type{0}; }
    result_type operator()() { return Next(); }

private:
    std::shared_ptr<RandomImpl> m_impl;
};

/// Draws numbers from a distribution. A default-constructed object can't be used until another one is assigned to it.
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

/// Whole numbers between two bounds, which are both included.
class UniformRandomUint : public RandomDistribution<std::uint32_t> {
public:
    UniformRandomUint() = default;
    UniformRandomUint(std::uint32_t low, std::uint32_t high, Random random = Random());
};

/// Numbers from `low` to `high`, but never `high` itself. If the range is empty, always `low`.
class UniformRandomFloat : public RandomDistribution<float> {
public:
    UniformRandomFloat() = default;
    UniformRandomFloat(float low, float high, Random random = Random());
};

/// Normally distributed numbers between two bounds, which are about three standard deviations from the mean. If `high` is negative,
/// `high + 1` is possible, too, because the numbers are rounded towards 0.
class NormalRandomInt : public RandomDistribution<std::int32_t> {
public:
    NormalRandomInt() = default;
    NormalRandomInt(std::int32_t low, std::int32_t high, Random random = Random());
};

/// Exponentially distributed numbers, such as waiting times, with the given mean. Numbers above `max` become `max`.
class ExponentialRandomUint : public RandomDistribution<std::uint32_t> {
public:
    ExponentialRandomUint() = default;
    ExponentialRandomUint(std::uint32_t mean, std::uint32_t max, Random random = Random());
};

}
