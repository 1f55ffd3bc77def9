#pragma once
#include <cstdint>
#include <string>

#include "games/mahjong/wire/Patterns.h"

namespace LumoMJ {

namespace Tai = Mj::Tai;
using Mj::PatternHits;

struct TaiType {
    Tai::Id id;
    const char* name;
    std::int8_t tai;
    std::uint32_t number;  // never read
};
extern const TaiType Tw16MjFanTypeTable[Tai::Count];

// These return a pattern's name, and how many tai it earns. Both can depend on `hits`, the patterns in the record of a win, for example on
// the length of the dealer's streak. For an unknown id, they return an empty name and 0.
std::string GetResultName(const PatternHits& hits, int id);
std::uint8_t GetResultTai(const PatternHits& hits, int id);

}
