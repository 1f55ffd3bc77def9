/*
 * Shows the result of a round as rows of player data and remembers where each player's avatar is.
 * Init must run first, because ShowResult and ShowFakeResult fill rows that it creates. ShowResult
 * goes through the server's record by row but stores the avatar positions by view, so the two
 * orders must not be mixed up. ShowFakeResult fills the same rows without a PlayerManager.
 */
#include "games/fantan/views/results/ResultManager.h"

#include "core/trace/Trace.h"
#include "engine/tree/Layer.h"
#include "games/fantan/stage/PlayerManager.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/results/ResultData.h"

namespace Fantan {

namespace Trace = Velkor::Trace;

ResultManager::ResultManager() : m_avatarPoints(kSeats) { Trace::WriteInfo("ResultManager::ResultManager"); }
ResultManager::~ResultManager() { Trace::WriteInfo("ResultManager::Clear"); }

bool ResultManager::Init() {
    for (int row = 0; row < kSeats; ++row) {
        m_rows[row] = ResultData::Create();
        // The height drops by 0.25 for each row: row 0 is at 0.775, row 1 at 0.525.
        m_rows[row]->SetPosition(DisplayFix::Percent({0.5f, 0.775f - 0.25f * row}));
        AddChild(m_rows[row], 0, "resultRow" + std::to_string(row));
    }
    return true;
}

void ResultManager::ShowResult(const PlayerManager& players) {
    Trace::WriteInfo("ResultManager::ShowResult");
    const tagFT_SERVER_GAME_RESULT& result = players.m_lastResult;
    PlayResultMusic(players.IsSelf(result.winnerId));
    std::ptrdiff_t mostCovered = 0;
    for (int row = 0; row < kSeats; ++row) {
        const PlayerResult& player = result.players[row];
        const int view = players.GetView(player.id);
        int finishedRows = 0;
        for (int suit = 0; suit < kSuits; ++suit) finishedRows += players.GetIsFT(view, suit);
        m_rows[row]->SetData(row, {players.GetLengthedNicknameById(player.id), player, result.points[row], view, finishedRows,
                                   players.IsSelf(player.id), player.id == result.winnerId});
        m_rows[row]->ShowSignets(result.points[row].flags, 0);
        // The maximum over all rows is only known after this loop, so the bankrupt act needs a
        // second one. If the fullest row has 6 covered cards, its delay is 6 * 0.05 + 1 = 1.3.
        mostCovered = std::max(mostCovered, std::ranges::count_if(player.cards, IsCovered));
        // The view of a player without a seat is negative and can't be used as an index.
        if (view != PlayerManager::kNoSeat) m_avatarPoints[view] = m_rows[row]->GetAvatarPosition();
    }
    for (int row = 0; row < kSeats; ++row) {
        if (result.players[row].money == 0) m_rows[row]->ShowBankruptAct(mostCovered * 0.05f + 1);  // after the cards have turned over
    }
    Trace::WriteInfo("最勝利玩家是: %d", result.winnerId);
}

void ResultManager::ShowFakeResult() {
    Trace::WriteInfo("ResultManager::ShowResult");
    AddChild(engine::ColourLayer::Create({0, 0, 0, 180}), -1);
    for (int row = 0; row < kSeats; ++row) {
        m_rows[row]->SetFakeData(row);
        // No seats are involved here, so the row number serves as the view.
        m_avatarPoints[row] = m_rows[row]->GetAvatarPosition();
        if (row % 2 == 1) m_rows[row]->ShowBankruptAct(1.65f);
    }
}

}
