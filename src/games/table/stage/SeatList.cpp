/*
 * Keeps the players of a table in one vector whose index is the screen seat. `SetPlayers` fills it
 * with the local player in front, and `TurnRound` sorts it by the order around the table; both
 * compare with `m_selfId`, so that has to be set first. `Find` goes through `SeatOf`, which also
 * accepts the id with which a player sat down, and setters such as `UpdateSinglePlayerICoin`
 * change the entry it returns.
 */
#include "games/table/stage/SeatList.h"

#include <algorithm>

#include "core/trace/Trace.h"

namespace Table {

namespace Trace = Velkor::Trace;

GamePlayerData::GamePlayerData(const PlayerData& listed, std::uint32_t accountId)
    : m_accountId(accountId),
      m_nickname(listed.nickname),
      m_male(listed.isMale),
      m_level(listed.level),
      m_iCoin(listed.money),
      m_listed(listed),
      m_id(listed.id) {}

void GamePlayerData::SetFbPicture(engine::Sprite* picture) {
    Trace::WriteInfo("set up fb picture!");
    m_fbPicture = picture;
}

void SeatList::SetPlayers(std::span<const PlayerData, kSeats> listed, std::span<const std::uint32_t, kSeats> accountIds) {
    m_players.clear();
    for (int i = 0; i < kSeats; ++i) {
        // If the local player is third in the list, a, b, self, d becomes self, a, b, d. The two
        // spans are matched by index.
        m_players.emplace(IsSelf(listed[i].id) ? m_players.begin() : m_players.end(), listed[i], accountIds[i]);
        Trace::WriteInfo("id(%d), money(%d)", listed[i].id, listed[i].money);
    }
}

void SeatList::TurnRound(const SeatIds& order) {
    const auto placeOf = [&](PlayerId id) { return static_cast<int>(std::ranges::find(order, id) - order.begin()); };
    // `placeOf` gives `kSeats` for an id that isn't in `order`. The remainder makes that 0, so the
    // others then follow `order` from its start.
    const int own = placeOf(m_selfId) % kSeats;
    std::ranges::stable_sort(m_players, {}, [&](const GamePlayerData& player) {
        // With the order 7, 3, 9, 5 and the local player 9, `own` is 2: player 5 gets (3 + 4 - 2)
        // % 4 = 1, player 7 gets 2 and player 3 gets 3. The smaller place finds a player by either
        // id, since a missing id counts as `kSeats`.
        const int place = std::min(placeOf(player.Id()), placeOf(player.OldId()));
        return IsSelf(player.Id()) ? -1 : place == kSeats ? kSeats : (place + kSeats - own) % kSeats;
    });
}

std::vector<std::uint32_t> SeatList::AccountIds() const {
    std::vector<std::uint32_t> ids;
    for (const GamePlayerData& player : m_players) ids.push_back(player.m_accountId);
    return ids;
}

int SeatList::GetPlayerLocalIndex(PlayerId id) const {
    const auto player = std::ranges::find(m_players, id, &GamePlayerData::Id);
    return player == m_players.end() ? kNoSeat : static_cast<int>(player - m_players.begin());
}

int SeatList::GetPlayerLocalIndexByOldId(PlayerId id) const {
    const auto player = std::ranges::find(m_players, id, &GamePlayerData::OldId);
    return player == m_players.end() ? kNoSeat : static_cast<int>(player - m_players.begin());
}

int SeatList::SeatOf(PlayerId id) const {
    const int seat = GetPlayerLocalIndex(id);
    return seat != kNoSeat ? seat : GetPlayerLocalIndexByOldId(id);
}

// The pointer leads into the vector, so don't keep it across `SetPlayers`, `TurnRound` or
// `ClearAllUser`.
const GamePlayerData* SeatList::Find(PlayerId id) const {
    const int seat = SeatOf(id);
    return seat == kNoSeat ? nullptr : &m_players[seat];
}

std::wstring SeatList::GetNicknameById(PlayerId id) const { return Find(id) ? Find(id)->m_nickname : std::wstring(); }
bool SeatList::GetGendaerById(PlayerId id) const { return !Find(id) || Find(id)->m_male; }
int SeatList::GetLevelById(PlayerId id) const { return Find(id) ? Find(id)->m_level : 0; }

// Only the current id is compared and replaced. After 7 becomes 12 and then 15, the player is
// found by 7 and 15, but no longer by 12.
void SeatList::UpdatePlayerId(PlayerId oldId, PlayerId newId) {
    for (GamePlayerData& player : m_players) {
        if (player.Id() == oldId) player.UpdateId(newId);
    }
}

void SeatList::SetPlayerFbId(PlayerId id, const std::string& fbId) {
    if (GamePlayerData* player = Find(id)) player->m_fbId = fbId;
}

void SeatList::UpdateSinglePlayerICoin(PlayerId id, std::int32_t money) {
    GamePlayerData* player = Find(id);
    if (!player) return Trace::WriteInfo("PlayerManager::UpdateSinglePlayerICoin fail");
    player->UpdateICoin(money);
}

void SeatList::SetPlayerCumulation(PlayerId id, std::int32_t cumulation) {
    GamePlayerData* player = Find(id);
    if (!player) return Trace::WriteInfo("PlayerManager::SetPlayerCumulation fail");
    player->m_cumulation = cumulation;
}

}
