#pragma once
#include "games/table/rules/Generator.h"

// The game's own reproducible numbers. Main thread only.
namespace Zavir13 {

/// Ten linear congruential generators in turn; 28 bits.
std::uint32_t ulRLib_Random();

// `Table::Generator` tells what these give.
using gg_rand_state = Table::Generator::State;
void gg_srand(std::uint32_t seed);
std::uint32_t gg_urand();
std::int32_t gg_rand();
double gg_drand();
gg_rand_state* gg_get_rand_state(gg_rand_state* state);
gg_rand_state* gg_set_rand_state(gg_rand_state* state);
std::uint32_t Random2(std::uint32_t bound);
std::int32_t Random3(std::int32_t bound);
std::int32_t RandomNumber2(std::int32_t low, std::int32_t high);

}
