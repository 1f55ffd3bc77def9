#pragma once
#include <cstdlib>

namespace test {

/// Returns how often a long test repeats its work: `shortCount` for `./check`, `fullCount` for `./check --long`.
inline int Runs(int shortCount, int fullCount) { return std::getenv("SORVANTA_LONG") ? fullCount : shortCount; }

}
