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
    PlayerId OldId() const { return m_listed.id; }  // that he sat down with
    void UpdateId(PlayerId id) { m_id = id; }
    void UpdateICoin(std::int32_t money) { m_iCoin = money; }
    void SetFbPicture(engine::Sprite* picture);

    std::uint32_t m_accountId = 0;
    std::wstring m_nickname = L"暱稱一共七個字";
    bool m_male = true;
    int m_level = -1;
    std::int32_t m_iCoin = 0;
    std::int32_t m_cumulation = 0;  // won and lost in this game
    std::string m_fbId;
    engine::Strong<engine::Sprite> m_fbPicture;

private:
    PlayerData m_listed;
    PlayerId m_id = 0;
};

/// The players of a table by their seats on the screen: 0 is the own one, then right, top and left.
/// A player who has lost his link plays on under another id, and is found by both.
class SeatList {
public:
    static constexpr int kNoSeat = -1;

    PlayerId m_selfId = ~PlayerId{0};
    bool IsSelf(PlayerId id) const { return id == m_selfId; }

    /// In place of those before: the own player first, the others as they are listed.
    void SetPlayers(std::span<const PlayerData, kSeats> listed, std::span<const std::uint32_t, kSeats> accountIds);
    /// Seats them in this order round the table, from the own player on. Who isn't named comes last.
    void TurnRound(const SeatIds& order);
    void ClearAllUser() { m_players.clear(); }

    const std::vector<GamePlayerData>& Players() const { return m_players; }
    std::vector<std::uint32_t> AccountIds() const;

    int SeatOf(PlayerId id) const;  // by his id, then by the one before
    int GetPlayerLocalIndex(PlayerId id) const;
    int GetPlayerLocalIndexByOldId(PlayerId id) const;
    const GamePlayerData* Find(PlayerId id) const;  // as `SeatOf`; null for a stranger
    GamePlayerData* Find(PlayerId id) { return const_cast<GamePlayerData*>(std::as_const(*this).Find(id)); }

    // A stranger has no name, is male, and of level 0.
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
