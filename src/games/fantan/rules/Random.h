#pragma once
#include "games/table/rules/Generator.h"

// Fantan's own random numbers. The whole process shares one generator, which isn't thread-safe. Only `CardGen::shuffle` uses them,
// and the app doesn't call it.
namespace Fantan {

using gg_rand_state = Table::Generator::State;

inline Table::Generator& GameGenerator() {
    static Table::Generator generator;
    return generator;
}

inline void gg_srand(std::uint32_t seed) { GameGenerator().Seed(seed); }
inline std::uint32_t gg_urand() { return GameGenerator().Next(); }
inline std::int32_t gg_rand() { return GameGenerator().NextPositive(); }
inline double gg_drand() { return GameGenerator().NextFraction(); }
inline void gg_get_rand_state(gg_rand_state& state) { state = GameGenerator().GetState(); }
inline void gg_set_rand_state(const gg_rand_state& state) { GameGenerator().SetState(state); }

inline std::uint32_t Random2(std::uint32_t bound) { return GameGenerator().Below(bound); }
inline std::int32_t Random3(std::int32_t bound) { return GameGenerator().PositiveBelow(bound); }
inline std::int32_t RandomNumber2(std::int32_t low, std::int32_t high) { return GameGenerator().Between(low, high); }

}
