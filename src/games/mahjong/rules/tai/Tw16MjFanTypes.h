#pragma once
#include <vector>

#include "games/mahjong/data/PlayData.h"
#include "games/mahjong/rules/tai/TaiTable.h"
#include "games/mahjong/wire/TableRecords.h"

namespace LumoMJ {

/// What the counter of tai knows beyond the player records and the play data.
struct TaiSettings {
    std::uint8_t ruleOptions = 0;  // Mj::RuleOption
    std::uint8_t roundWind = 0;
    std::uint8_t streak = 0;      // of 莊家
    std::vector<Tile> goldCards;  // compared by their low byte
    std::uint32_t kongRobber = 0;
    Tile robbedTile;
    bool countingOff = false;
};

/// Counts what a sixteen-tile hand would earn, for the tips. It is the server that scores.
class Tw16MjFanTypes {
public:
    TaiSettings settings;
    void setTableData(const Tw16::MjClientTableCreate& table) { settings.ruleOptions = table.ruleOptions; }
    void setPlayBase(const Tw16::MjServerPlayBase& deal) { settings.roundWind = deal.roundWind; }

    /// The hand of the own seat, with slot 16 as the winning tile. `goldCardTai`: what each gold card is worth.
    void CalculateResult(const Players& players, const PLAYDATA& play, int seat, int goldCardTai);
    /// Eight flowers, or seven while somebody else has the last, take the place of all that was counted.
    void CountFlowerWin(const Players& players, int seat);

    const PatternHits& Hits() const { return m_hits; }
    std::uint8_t GetResultTai(int id) const;
    int GetTotalResultTai() const;
    std::uint8_t GetResultTaiAmount() const { return static_cast<std::uint8_t>(GetTotalResultTai()); }

    /// Whether the hand is so young that a ready declaration counts as made at its start. 莊家 may get his mark for it.
    static bool isFirstListen(Players& players, const PLAYDATA& play, int seat);

private:
    PatternHits m_hits{};
    int m_goldCardTai = 0;
};

}
