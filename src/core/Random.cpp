/*
 * Supplies random numbers from Mersenne Twisters, each behind a mutex. GenRandomUint and
 * GenRandomBool draw from one generator for the whole process; a Random created from a seed gets a
 * RandomImpl of its own. The distributions keep a copy of a Random inside a function, so their
 * draws advance the generator of the Random they were given.
 */
#include "core/Random.h"

#include <cmath>
#include <ctime>
#include <random>
#include <utility>

#include "core/Singleton.h"
#include "core/threads/Mutex.h"
#include "core/threads/Thread.h"
#include "core/time/TickClock.h"

namespace Velkor {

class RandomImpl {
public:
    explicit RandomImpl(std::uint32_t seed) : m_engine(seed) {}

    std::uint32_t Next() {
        Mutex::UniqueLock lock(m_mutex);
        return static_cast<std::uint32_t>(m_engine());
    }

    std::uint32_t NextUint(std::uint32_t low, std::uint32_t high) {
        if (low > high) std::swap(low, high);
        const std::uint64_t count = std::uint64_t{high} - low + 1;
        // Splits the 2^32 raw values into equal buckets. For 1 to 6, count is 6 and bucket
        // 715827882, so raw values from 4294967292 on give index 6 and are redrawn. The full range
        // has a count of 2^32, which needs 64 bits.
        const std::uint64_t bucket = (std::uint64_t{1} << 32) / count;
        // Next locks m_mutex again, so Mutex must let one thread lock it twice.
        Mutex::UniqueLock lock(m_mutex);
        for (;;) {
            // A raw number above the last full bucket is drawn again: it would make some results more likely than others.
            const std::uint64_t index = Next() / bucket;
            if (index < count) return low + static_cast<std::uint32_t>(index);
        }
    }

private:
    std::mt19937 m_engine;
    Mutex m_mutex;
};

namespace {

constexpr float kRawToOne = 0x1p-32f;

class RandomManager : public RandomImpl {
public:
    RandomManager() : RandomImpl(static_cast<std::uint32_t>(std::time(nullptr))) {}
};

RandomManager& Manager() { return *Singleton<RandomManager, 2147483648>::Instance(); }

void HashCombine(std::uint32_t& seed, std::uint32_t value) { seed ^= value + 0x9e3779b9 + (seed << 6) + (seed >> 2); }

}

std::uint32_t GenRandomUint(std::uint32_t low, std::uint32_t high) { return Manager().NextUint(low, high); }

// A p of 0 needs its own test, since a raw 0 would pass the comparison. With p = 1 the limit is
// 2^32, which no raw value exceeds.
bool GenRandomBool(float p) { return p != 0 && static_cast<float>(Manager().Next()) <= p * 0x1p32f; }

std::uint32_t AutoRandomSeed() {
    const std::uint64_t ticks = TickClock::Now();
    std::uint32_t ticksHash = static_cast<std::uint32_t>(ticks >> 32);
    ticksHash ^= static_cast<std::uint32_t>(ticks) + (ticksHash << 6) + (ticksHash >> 2);

    std::uint32_t seed = GenRandomUint(0, ~0u);
    // The shared generator is seeded with the time in seconds, so processes started together could
    // draw the same seed without these.
    HashCombine(seed, ThisThread::GetCurrentProcessId());
    HashCombine(seed, ThisThread::GetCurrentThreadId());
    HashCombine(seed, static_cast<std::uint32_t>(std::time(nullptr)));
    HashCombine(seed, ticksHash);
    return seed;
}

Random::Random(std::uint32_t seed) : m_impl(std::make_shared<RandomImpl>(seed)) {}

std::uint32_t Random::Next() { return m_impl->Next(); }

float Random::NextFloat() {
    for (;;) {
        // The greatest raw values are rounded up to 1: draw again.
        const float value = static_cast<float>(Next()) * kRawToOne;
        if (value < 1) return value;
    }
}

std::uint32_t Random::NextUint(std::uint32_t low, std::uint32_t high) { return m_impl->NextUint(low, high); }

UniformRandomUint::UniformRandomUint(std::uint32_t low, std::uint32_t high, Random random)
    : RandomDistribution([=]() mutable { return random.NextUint(low, high); }) {}

UniformRandomFloat::UniformRandomFloat(float low, float high, Random random)
    : RandomDistribution([=]() mutable {
          while (low < high) {
              const float value = static_cast<float>(random.Next()) * kRawToOne * (high - low) + low;
              if (value < high) return value;
          }
          return low;
      }) {}

NormalRandomInt::NormalRandomInt(std::int32_t low, std::int32_t high, Random random)
    : RandomDistribution([=]() mutable {
          // The extra 1 gives high a whole unit before the cast cuts off the fraction: 1 to 6 has
          // mean 4 and deviation 1, and 6.8 becomes 6.
          const double a = std::min(low, high), b = std::max(low, high) + 1.0;
          std::normal_distribution<double> normal((a + b) / 2, (b - a) / 6);
          for (;;) {
              const double value = normal(random);
              if (value >= a && value <= b) return static_cast<std::int32_t>(value);
          }
      }) {}

ExponentialRandomUint::ExponentialRandomUint(std::uint32_t mean, std::uint32_t max, Random random)
    : RandomDistribution([=]() mutable {
          // The argument of log is at least 2^-32, never 0. The result is capped before the cast,
          // so that it fits.
          const double value = -static_cast<double>(mean) * std::log(1 - random.Next() * 0x1p-32);
          return static_cast<std::uint32_t>(std::min<double>(value, max));
      }) {}

}
