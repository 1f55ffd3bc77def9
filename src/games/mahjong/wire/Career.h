#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "core/records/Fields.h"

namespace Mj {

/// A player's mahjong career. The names of the fields are those that scripts know.
struct UserGameCareer {
    /// The player's progress towards the next level or title.
    struct Condition {
        std::array<std::uint8_t, 25> TitleNumber{};
        std::array<std::uint16_t, 4> DiamondValue{};
        std::array<std::uint32_t, 4> type{};
        std::array<std::string, 4> ConditionName;  // Big5 on the wire
        std::array<std::uint32_t, 4> nowCount{};
        std::array<std::uint32_t, 4> targetCount{};
        std::uint32_t PreExp = 0;

        void Fields(Velkor::FieldVisitor& v);
    };

    std::uint8_t level = 0;
    std::uint32_t exp = 0;
    std::uint32_t score = 0;
    std::int16_t ring = 0;
    std::int16_t merit = 0;
    std::uint32_t playTime = 0;
    std::uint32_t gameTimes = 0;
    std::uint32_t lostLink = 0;
    std::uint32_t winBySelf = 0;
    std::uint32_t win = 0;
    std::uint32_t beWon = 0;
    std::uint32_t entireWin = 0;
    std::uint32_t entireLoss = 0;
    std::uint32_t entireDraw = 0;
    std::uint32_t monthlyWin = 0;
    std::uint32_t monthlyLoss = 0;
    std::uint32_t monthlyDraw = 0;
    std::uint8_t title = 0;
    Condition condition;
    std::uint32_t contestLostLink = 0;  // not on the wire

    void Fields(Velkor::FieldVisitor& v);
};

}
