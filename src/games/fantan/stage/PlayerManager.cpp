/*
 * Keeps the state of each seat on top of the shared seat list. Results and final choices arrive
 * with a player id, while the arrays here are indexed by view, so `GetView` links the two.
 * `SetPlayerData` has to come first, because the lookups by id depend on the seated players.
 */
#include "games/fantan/stage/PlayerManager.h"

#include "app/names/SharedNames.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "ui/texts/TextFit.h"

namespace Fantan {

namespace Trace = Velkor::Trace;

void PlayerManager::SetPlayerData(const tagFT_SINGLE_TABLE_PLAYER_INFO& info) {
    Table::SeatIds order;
    std::ranges::transform(info.players, order.begin(), &Table::PlayerData::id);
    SetPlayers(info.players, info.accountIds);
    TurnRound(order);
    // -1 means that there is no choice yet. The array starts with zeros, and 0 is a real choice.
    m_finalStates.fill(-1);
}

void PlayerManager::setFT(int view, int suit) {
    if (!Table::IsSeat(view)) return Trace::WriteInfo("View[%d]setFT error!!", view);
    // `suit` must be below `kSuits`, because `std::bitset::set` throws for a position out of
    // range. `GetIsFT` checks the range itself, since `operator[]` doesn't.
    m_finishedRows[view].set(suit);
}

bool PlayerManager::GetIsFT(int view, int suit) const {
    return Table::IsSeat(view) && suit >= 0 && suit < kSuits && m_finishedRows[view][suit];
}

void PlayerManager::SetResultData(const tagFT_SERVER_GAME_RESULT& result) {
    m_lastResult = result;
    for (const PlayerResult& player : result.players) {
        SetPlayerCumulation(player.id, player.cumulative);
        UpdateSinglePlayerICoin(player.id, player.money);
    }
}

void PlayerManager::SetFScoreState(Table::PlayerId id, int state) {
    engine::Log(Velkor::Sprintf("SetFScoreState id[%d] iFScoreState[%d]", id, state));
    if (Table::IsSeat(GetView(id))) m_finalStates[GetView(id)] = state;
}

int PlayerManager::GetFScoreState(Table::PlayerId id) const {
    if (Table::IsSeat(GetView(id))) return m_finalStates[GetView(id)];
    Trace::WriteWarning("Error!! PlayerManager::GetFScoreState id[%d] didn't find!", id);
    return -2;
}

std::string PlayerManager::GetLengthedNicknameById(Table::PlayerId id) const {
    if (Find(id)) return PvMobile::CutToWidth(Velkor::NarrowString(GetNicknameById(id)), PvMobile::FONT_BOLD, 11, 100);
    Trace::WriteInfo("GetNicknameById error!! id[%d] playerIndex[%d]", id, kNoSeat);
    for (int view = 0; view < std::ssize(Players()); ++view)
        Trace::WriteInfo("debug Info: m_players[%d].Id:%d", view, Players()[view].Id());
    return {};
}

}
