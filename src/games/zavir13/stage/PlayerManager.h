#pragma once
#include "games/table/stage/SeatList.h"
#include "games/zavir13/rules/Card.h"
#include "games/zavir13/wire/PlayRecords.h"
#include "games/zavir13/wire/RoomRecords.h"

namespace Zavir13 {

using GamePlayerData = Table::GamePlayerData;

/// The four players at the table, and the data of the round that the views need.
class PlayerManager : public Table::SeatList {
public:
    ~PlayerManager();

    void SetPlayerData(const tagPK13_SINGLE_TABLE_PLAYER_INFO& info) { SetPlayers(info.players, info.accountIds); }
    void SetSendCard(const tagPK13_CLIENT_STAGE_CARD& arrangement);
    void SetResultData(const tagPK13_SERVER_GAME_RESULT& result);

    std::string GetLengthedNicknameById(Table::PlayerId id) const;

    static std::string GetLevelString(int level);  // the level's name, such as "第1級"; empty if it has none
    static engine::Node* GetLevelTitle(int level);

    std::int32_t m_baseScore = 0;
    tagPK13_CLIENT_STAGE_CARD m_sentCards;
    tagPK13_SERVER_GAME_RESULT m_lastResult;

private:
    void UpdatePlayerICoin();
};

}
