#pragma once
#include <array>
#include <string>

#include "games/mahjong/data/PlayerRecord.h"
#include "games/mahjong/rules/fan/FanTable.h"

namespace LumoMJ {

using FanHits = std::array<std::uint8_t, Fan::Count>;  // 1: counted; flowers carry their number

struct FanSettings {
    std::uint8_t seatWind = 0;
    std::uint8_t roundWind = 0;
    std::uint32_t currentUserId = 0;  // whose turn it is
};

/// Counts the fan of a thirteen-tile hand, for the tips of that game.
class MjFanType {
public:
    enum Mode { Official, Bloody };

    FanSettings settings;

    /// The hand of the own seat, with slot 16 as the winning tile. Of several pairs the one that gives most is taken.
    void CalculateResult(const Players& players, int seat);

    const FanHits& Hits() const { return m_hits; }
    int GetResultTai(int id) const;
    /// Bloody mode also appends its wording to `text`. Unknown modes give 0.
    int GetTotalResultTai(int mode, std::string& text) const;

private:
    int Sum() const;
    int BloodyFan() const;

    FanHits m_hits{};
};

}
