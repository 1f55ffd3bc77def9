#pragma once
#include <cstdlib>

namespace test {

/// How often a long run goes round: `./check` takes the short count, `./check --long` the full one.
inline int Runs(int shortCount, int fullCount) { return std::getenv("SORVANTA_LONG") ? fullCount : shortCount; }

}
