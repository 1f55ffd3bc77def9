#pragma once
#include <cstdint>
#include <string>

#include "games/mahjong/wire/Patterns.h"

namespace LumoMJ {

namespace Tai = Mj::Tai;
using Mj::PatternHits;

struct TaiType {
    const char* name;
    std::int8_t tai;
    std::uint32_t number;
};
extern const TaiType Tw16MjFanTypeTable[Tai::Count];

// A pattern among the hits of a win record. Ids that the table doesn't have give no name and no tai.
std::string GetResultName(const PatternHits& hits, int id);
std::uint8_t GetResultTai(const PatternHits& hits, int id);

}
