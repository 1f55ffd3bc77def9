#pragma once
#include <array>
#include <string>

#include "games/mahjong/data/PlayerRecord.h"
#include "games/mahjong/rules/fan/FanTable.h"

namespace LumoMJ {

using FanHits = std::array<std::uint8_t, Fan::Count>;  // 1 if the hand has the pattern; for `Fan::Flowers`, the number of flowers

struct FanSettings {
    std::uint8_t seatWind = 0;
    std::uint8_t roundWind = 0;
    std::uint32_t currentUserId = 0;  // the player whose turn it is
};

/// Counts the fan of a thirteen-tile hand for the tips. Nothing in the app starts the thirteen-tile game.
class MjFanType {
public:
    enum Mode { Official, Bloody };

    FanSettings settings;

    /// Counts the hand at a server seat. Slot 16 must hold the winning tile. If several pairs are possible, takes the one with which the
    /// hand is worth the most fan.
    void CalculateResult(const Players& players, int seat);

    const FanHits& Hits() const { return m_hits; }
    int GetResultTai(int id) const;
    /// In bloody mode, also appends a description of the hand to `text`. Returns 0 for an unknown mode.
    int GetTotalResultTai(int mode, std::string& text) const;

private:
    int Sum() const;
    int BloodyFan() const;

    FanHits m_hits{};
};

}
