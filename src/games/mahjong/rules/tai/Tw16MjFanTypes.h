#pragma once
#include <vector>

#include "games/mahjong/data/PlayData.h"
#include "games/mahjong/rules/tai/TaiTable.h"
#include "games/mahjong/wire/TableRecords.h"

namespace LumoMJ {

/// What counting tai needs besides `Players` and `PLAYDATA`.
struct TaiSettings {
    std::uint8_t ruleOptions = 0;  // Mj::RuleOption
    std::uint8_t roundWind = 0;    // the tips set the local player's seat wind instead, which is intended
    std::uint8_t streak = 0;       // the dealer's streak
    std::vector<Tile> goldCards;
    std::uint32_t kongRobber = 0;  // user id of the player who wins by robbing a kong
    Tile robbedTile;
    bool countingOff = false;
};

/// Counts the tai of a sixteen-tile hand for the tips. Results at the end of a round come from the server.
class Tw16MjFanTypes {
public:
    TaiSettings settings;
    void setTableData(const Tw16::MjClientTableCreate& table) { settings.ruleOptions = table.ruleOptions; }
    void setPlayBase(const Tw16::MjServerPlayBase& deal) { settings.roundWind = deal.roundWind; }

    /// Counts the hand at a server seat. Slot 16 must hold the winning tile. `goldCardTai` is the tai for each gold card in the hand.
    void CalculateResult(const Players& players, const PLAYDATA& play, int seat, int goldCardTai);
    /// If the player wins by flowers, replaces all patterns by `EightFlowers`, or by `SevenRobOne` for seven flowers while an opponent has
    /// the last one.
    void CountFlowerWin(const Players& players, int seat);

    const PatternHits& Hits() const { return m_hits; }
    std::uint8_t GetResultTai(int id) const;
    int GetTotalResultTai() const;
    std::uint8_t GetResultTaiAmount() const { return static_cast<std::uint8_t>(GetTotalResultTai()); }

    /// Returns true if a ready declaration still counts as one at the start of the round: there are fewer than eight discards, and no open
    /// melds. In this case, also sets the player's `firstTurnReady` if they are the dealer and their `bFirstDiu` is false.
    static bool isFirstListen(Players& players, const PLAYDATA& play, int seat);

private:
    PatternHits m_hits{};
    int m_goldCardTai = 0;
};

}
