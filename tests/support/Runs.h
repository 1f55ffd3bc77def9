#pragma once
#include <cstdlib>

namespace test {

/// Returns how often a long test repeats its work: `fullCount` in the release build of `./check --long`, otherwise `shortCount`.
inline int Runs(int shortCount, int fullCount) { return std::getenv("SORVANTA_LONG") ? fullCount : shortCount; }

}
