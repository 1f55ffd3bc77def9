#include "core/Random.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace Velkor;

TEST(Random, NumbersStayWithinTheirBounds) {
    Random random(5489);
    EXPECT_EQ(random.Next(), 3499211612u);  // the first number of the Mersenne Twister with this seed
    int ones = 0;
    for (int i = 0; i < 20'000; ++i) {
        const std::uint32_t number = random.NextUint(3, 5);
        ASSERT_TRUE(number >= 3 && number <= 5);
        ASSERT_LT(random.NextFloat(), 1.0f);
        ASSERT_FALSE(GenRandomBool(0));
        ASSERT_TRUE(GenRandomBool(1));
        ones += GenRandomBool(0.25f);
    }
    EXPECT_NEAR(ones, 5000, 500);
    random.NextUint(0, ~0u);  // the whole range
    EXPECT_NE(AutoRandomSeed(), AutoRandomSeed());
}

TEST(Random, DistributionsHaveTheirShape) {
    UniformRandomFloat uniform(2.0f, 2.5f);
    NormalRandomInt normal(-3, 3);
    ExponentialRandomUint exponential(1000, 5000);
    double sum = 0, middle = 0, waits = 0;
    constexpr int kDraws = 20'000;
    for (int i = 0; i < kDraws; ++i) {
        const float value = uniform.Next();
        ASSERT_TRUE(value >= 2.0f && value < 2.5f);
        const int number = normal.Next();
        ASSERT_TRUE(number >= -3 && number <= 4);
        const std::uint32_t wait = exponential.Next();
        ASSERT_LE(wait, 5000u);
        sum += value, middle += std::abs(number) <= 1, waits += wait;
    }
    EXPECT_NEAR(sum / kDraws, 2.25, 0.02);
    // The share of -1, 0 and 1, which is what values between -2 and 2 are truncated to. The distribution's centre is 0.5.
    EXPECT_NEAR(middle / kDraws, 0.89, 0.05);
    EXPECT_NEAR(waits / kDraws, 1000, 60);
}
