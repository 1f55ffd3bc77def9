#include "games/mahjong/stage/table/HandAccount.h"

#include "core/trace/Trace.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/hud/SeatPanels.h"

namespace LumoMJ {
namespace {

// How far a win can extend the dealer's streak, and how far a drawn round can. That they differ is intended.
constexpr int kLongestStreak = 10, kLongestByDraws = 9;

/// Returns the player at a place in the order of the seat draw, or null. `MjServerPlayWin` lists the money in this order.
tagPLAYER_ori* PlayerAt(int place) {
    const int seat = GetPlayerIndex(ReplacementPlayerID(place));
    return seat < 0 ? nullptr : &Player[seat];
}

}

void HandAccount::Open(const Tw16::MjServerPlayWin& win) {
    m_win = win;
    m_isBankDue = true;
    m_isMoneyDue = win.winner != 0;
}

void HandAccount::MarkBankrupt() const {
    for (int place = 0; place < kSeats; ++place) {
        tagPLAYER_ori* player = PlayerAt(place);
        if (!player) continue;
        Velkor::Trace::WriteInfo("[%s] AccounId:%d 玩家 v:%d, 财产 %d == %d", "PlayResultShow", player->userId, player->view, player->money,
                                 m_win.totals[place]);
        if (m_win.totals[place] == 0) player->bankrupt = true;
    }
}

void HandAccount::BookMoney(SeatPanels& panels) {
    if (!std::exchange(m_isMoneyDue, false)) return;
    for (int place = 0; place < kSeats; ++place) {
        tagPLAYER_ori* player = PlayerAt(place);
        if (!player) continue;
        player->money = static_cast<std::uint32_t>(m_win.totals[place]);
        player->tableMoneyChange = static_cast<std::int32_t>(std::int64_t{player->tableMoneyChange} + m_win.coins[place]);
        panels.setMoney(player->view, m_win.totals[place]);
        panels.setMoneyDiff(player->view, player->tableMoneyChange);
    }
}

void HandAccount::PassBank() {
    if (!std::exchange(m_isBankDue, false)) return;
    const bool isDrawn = m_win.winner == 0;
    const bool keepsIt =
        isDrawn ? !m_win.toFinalResult : GetPlayerIndex(m_win.winner) == GetPlayerIndex(PlayDataMgr::Instance()->getPlayMaster());
    if (keepsIt && gp->cycleCounter < (isDrawn ? kLongestByDraws : kLongestStreak)) {
        ++gp->cycleCounter;
        return;
    }
    gp->cycleCounter = 0;
    if (!isDrawn) ++gp->handWind;
}

}
