/*
 * Produces random numbers from two sources that share no state: a bank of ten small generators,
 * and one `Table::Generator` behind all the other functions. `gg_srand` and `gg_set_rand_state`
 * only affect the second source.
 */
#include "games/zavir13/rules/Random.h"

namespace Zavir13 {
namespace {

constexpr std::size_t kBankSize = 10;
constexpr std::uint32_t PK13_LCG_MULTIPLIERS[kBankSize] = {1021, 9301, 3613, 4561, 8121, 36261, 84589, 17221, 7141, 3877};
constexpr std::uint32_t PK13_LCG_INCREMENTS[kBankSize] = {41, 49297, 45289, 51349, 28411, 66037, 45989, 107839, 54773, 29573};

std::uint32_t ulRandomSeed[kBankSize];
std::size_t uwSeedIndex = 0;

Table::Generator& Shared() {
    static Table::Generator generator;
    return generator;
}

}

// The index moves before it is used, and the bank starts with zeros, so the first call uses entry
// 1: 0 * 9301 + 49297 = 49297, and 49297 >> 4 = 3081. Larger results wrap at 32 bits.
std::uint32_t ulRLib_Random() {
    const std::size_t i = uwSeedIndex = (uwSeedIndex + 1) % kBankSize;
    ulRandomSeed[i] = ulRandomSeed[i] * PK13_LCG_MULTIPLIERS[i] + PK13_LCG_INCREMENTS[i];
    return ulRandomSeed[i] >> 4;
}

void gg_srand(std::uint32_t seed) { Shared().Seed(seed); }
std::uint32_t gg_urand() { return Shared().Next(); }
std::int32_t gg_rand() { return Shared().NextPositive(); }
double gg_drand() { return Shared().NextFraction(); }
std::uint32_t Random2(std::uint32_t bound) { return Shared().Below(bound); }
std::int32_t Random3(std::int32_t bound) { return Shared().PositiveBelow(bound); }
std::int32_t RandomNumber2(std::int32_t low, std::int32_t high) { return Shared().Between(low, high); }

gg_rand_state* gg_get_rand_state(gg_rand_state* state) {
    *state = Shared().GetState();
    return state;
}

gg_rand_state* gg_set_rand_state(gg_rand_state* state) {
    Shared().SetState(*state);
    return state;
}

}
