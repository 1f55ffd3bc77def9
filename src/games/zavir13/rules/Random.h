#pragma once
#include "games/table/rules/Generator.h"

// Random numbers that are the same on every device. Nothing in the app uses them. Main thread only.
namespace Zavir13 {

/// Returns 28 random bits. Each call uses the next of ten linear congruential generators.
std::uint32_t ulRLib_Random();

// All functions except `ulRLib_Random` share one `Table::Generator`.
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
