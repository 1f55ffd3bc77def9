#pragma once
#include <array>

#include "core/records/Fields.h"

namespace Pv2 {

namespace RouletteCode {
enum : std::uint8_t { Info = 65, Plate, Result, Leave, NextRound, Double, Coins, Notice = 95 };
}

struct RoulettePrizeInfo {
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    std::wstring name;
    std::wstring text;
    std::uint32_t value3 = 0;
    std::uint32_t value4 = 0;
    std::uint32_t value5 = 0;
    std::uint32_t value6 = 0;
    std::uint32_t value7 = 0;
    bool flag = false;
    std::uint32_t value8 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RouletteBeginInfo {
    std::uint32_t value1 = ~0u;
    std::uint32_t value2 = ~0u;
    std::vector<RoulettePrizeInfo> prizes;
    RoulettePrizeInfo prize;

    void Fields(Velkor::FieldVisitor& v);
};

struct RoulettePlayerPointInfo {
    std::uint32_t pointId = 0;
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    std::wstring name = {};
    std::uint32_t value3 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ClientRoulettePlayerInfo {
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    std::uint32_t value3 = 0;
    std::array<RoulettePlayerPointInfo, 4> points = {{{13}, {14}, {15}, {16}}};

    void Fields(Velkor::FieldVisitor& v);
};

}
