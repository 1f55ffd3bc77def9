/*
 * Stacks the rows of a round's result over a dark layer, one for each seated player. `ShowResult`
 * stores the rows in `m_rows` by seat, and `GetAvatarPosition` reads them from there. `Clear` must
 * run before the next result, since a seat that already has a row is passed over.
 */
#include "games/zavir13/views/results/ResultManager.h"

#include "core/trace/Trace.h"
#include "engine/tree/Layer.h"
#include "games/zavir13/stage/PlayerManager.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/results/ResultData.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

ResultManager::ResultManager() = default;
ResultManager::~ResultManager() { Trace::WriteInfo("ResultManager::~ResultManager()"); }

void ResultManager::ShowResult(const PlayerManager& players, const std::vector<ResultEntry>& ownEvents) {
    const tagPK13_SERVER_GAME_RESULT& result = players.m_lastResult;
    AddChild(engine::ColourLayer::Create({0, 0, 0, 180}));
    for (const tagPK13_PLAYER_RESULT& player : result.players) {
        const int seat = players.SeatOf(player.id);
        Trace::WriteInfo("目前玩家ID(%d) 位置(%d)", player.id, seat);
        if (seat == PlayerManager::kNoSeat || m_rows[seat]) continue;

        ResultData* row = m_rows[seat] = ResultData::Create();
        row->SetData(players.GetLengthedNicknameById(player.id), player, seat == kOwnSeat, player.id == result.bestId);
        // `hands` runs parallel to `ids`, not to `players`, so the hand is looked up by id.
        // Without a match the row has no cards.
        if (const auto hand = std::ranges::find(result.ids, player.id); hand != result.ids.end())
            row->ProcessResultData(result.hands[hand - result.ids.begin()]);
        if (seat == kOwnSeat) row->ShowEvents(ownEvents);
        // Seat 0 is at 0.775 of the height, seat 1 at 0.525 and seat 2 at 0.275.
        row->SetPosition(DisplayFix::Percent({0.5f, 0.775f - 0.25f * seat}));
        AddChild(row, 0, "resultRow" + std::to_string(seat));
    }
    Trace::WriteInfo("最勝利玩家是: %d", result.bestId);
}

std::vector<engine::Vec2> ResultManager::GetAvatarPosition() const {
    std::vector<engine::Vec2> places;
    // Empty seats get an entry too, so that the index remains the seat.
    for (const auto& row : m_rows) places.push_back(row ? row->GetAvatarPosition() : engine::Vec2());
    return places;
}

void ResultManager::Clear() {
    Trace::WriteInfo("ResultManager::Clear");
    RemoveAllChildren();
    m_rows = {};
}

}
