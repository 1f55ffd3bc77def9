#pragma once
#include <span>
#include <vector>

#include "engine/pictures/Sprite.h"
#include "games/table/wire/Records.h"

namespace Table {

/// One player at the table.
class GamePlayerData {
public:
    GamePlayerData() = default;
    GamePlayerData(const PlayerData& listed, std::uint32_t accountId);

    PlayerId Id() const { return m_id; }
    PlayerId OldId() const { return m_listed.id; }  // the id with which the player sat down
    void UpdateId(PlayerId id) { m_id = id; }
    void UpdateICoin(std::int32_t money) { m_iCoin = money; }
    void SetFbPicture(engine::Sprite* picture);

    std::uint32_t m_accountId = 0;
    std::wstring m_nickname = L"暱稱一共七個字";
    bool m_male = true;
    int m_level = -1;
    std::int32_t m_iCoin = 0;
    std::int32_t m_cumulation = 0;  // money won in this game so far; negative for a loss
    std::string m_fbId;
    engine::Strong<engine::Sprite> m_fbPicture;

private:
    PlayerData m_listed;
    PlayerId m_id = 0;
};

/// The players of a table by screen seat: 0 is the local player, followed by right, top and left.
/// If a player leaves a running game or loses the connection, their seat gets a new id. They can still be found by the old one.
class SeatList {
public:
    static constexpr int kNoSeat = -1;

    PlayerId m_selfId = ~PlayerId{0};
    bool IsSelf(PlayerId id) const { return id == m_selfId; }

    /// Replaces all players. The local player comes first, the others follow in the order of the list.
    void SetPlayers(std::span<const PlayerData, kSeats> listed, std::span<const std::uint32_t, kSeats> accountIds);
    /// Sorts the players by this order around the table, beginning with the local player. Players who aren't in `order` come last.
    void TurnRound(const SeatIds& order);
    void ClearAllUser() { m_players.clear(); }

    const std::vector<GamePlayerData>& Players() const { return m_players; }
    std::vector<std::uint32_t> AccountIds() const;

    int SeatOf(PlayerId id) const;  // looks for the current id first, then for the old one; `kNoSeat` if there is none
    int GetPlayerLocalIndex(PlayerId id) const;
    int GetPlayerLocalIndexByOldId(PlayerId id) const;
    const GamePlayerData* Find(PlayerId id) const;  // also finds a player by their old id; null if there is none
    GamePlayerData* Find(PlayerId id) { return const_cast<GamePlayerData*>(std::as_const(*this).Find(id)); }

    // Data of one player; the gender is true for male. For an unknown id, the name is empty, the gender is true, and the level is 0.
    std::wstring GetNicknameById(PlayerId id) const;
    bool GetGendaerById(PlayerId id) const;
    int GetLevelById(PlayerId id) const;

    void UpdatePlayerId(PlayerId oldId, PlayerId newId);
    void SetPlayerFbId(PlayerId id, const std::string& fbId);
    void UpdateSinglePlayerICoin(PlayerId id, std::int32_t money);
    void SetPlayerCumulation(PlayerId id, std::int32_t cumulation);

private:
    std::vector<GamePlayerData> m_players;
};

}
