#pragma once
#include <bitset>

#include "games/fantan/wire/PlayRecords.h"
#include "games/fantan/wire/RoomRecords.h"
#include "games/table/stage/SeatList.h"

namespace Fantan {

using GamePlayerData = Table::GamePlayerData;

/// The four players at the table, whose turn it is, and the rows that each player has finished in this round (only in rooms where rows earn
/// points). A `view` is a screen seat.
class PlayerManager : public Table::SeatList {
public:
    void SetPlayerData(const tagFT_SINGLE_TABLE_PLAYER_INFO& info);  // the players sit in the order of the list
    void ClearAllData() { m_finishedRows = {}; }

    int GetView(Table::PlayerId id) const { return SeatOf(id); }
    void DecideTurn(Table::PlayerId id) { m_turnId = id; }
    int GetNowTurn() const { return SeatOf(m_turnId); }

    void setFT(int view, int suit);  // records that the player has finished this row
    bool GetIsFT(int view, int suit) const;

    void SetResultData(const tagFT_SERVER_GAME_RESULT& result);
    /// Stores a player's choice at the final result, 0 or 1. The app doesn't use it.
    void SetFScoreState(Table::PlayerId id, int state);
    /// Returns a player's choice at the final result: 0 or 1, -1 if there is none yet, or -2 for an unknown player.
    int GetFScoreState(Table::PlayerId id) const;

    std::string GetLengthedNicknameById(Table::PlayerId id) const;

    tagFT_SERVER_GAME_RESULT m_lastResult;

private:
    Table::PlayerId m_turnId = 0;
    std::array<std::bitset<kSuits>, Table::kSeats> m_finishedRows;
    std::array<int, Table::kSeats> m_finalStates{};
};

}
