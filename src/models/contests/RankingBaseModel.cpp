/*
 * Turns the records of one ranking into stored state, queued messages and calls to listeners.
 * Handlers that tell listeners store their record first, so a getter called from a callback
 * already sees the new data. The announcement and the result switch the same flag on and off, and
 * the announcement also asks for descriptions and awards, which have handlers of their own.
 */
#include "models/contests/RankingBaseModel.h"

#include "app/Deployment.h"
#include "core/trace/Trace.h"

namespace Pv2 {

void RankingBaseModel::Ask(RankingCode::Request request) const { SendRankingCommand(Command(request, m_entry.rankingId)); }

std::string RankingBaseModel::GetWebLink() const { return m_announcement.webLink.empty() ? SORVANTA_MAIN_SITE : m_announcement.webLink; }

void RankingBaseModel::GetTopPlayerInfo(std::vector<PlayerInfo>& out) const {
    // Uses the type from the `Info` record, not the one from the list. Other types leave `out` as
    // it is.
    if (m_info.type != RANKING_ACCUMULATION && m_info.type != RANKING_ROUND) return;
    const auto& players = (m_info.type == RANKING_ROUND ? m_playerRank.topPlayerInfo : m_top).players;
    out.insert(out.end(), players.begin(), players.end());
}

std::wstring RankingBaseModel::GetRankingMsg() {
    std::wstring text;
    GetRankingMsg(text);
    return text;
}

void RankingBaseModel::OnReceiveHaveRankingMsg(unsigned, const HaveRankingMsg& message) {
    m_announcement = message;
    m_hasRanking = true;
    OnReceiveRankingMessage(message.rankName + L" " + message.beginMsg);
    Ask(RankingCode::AskDescriptions);
    Ask(RankingCode::AskAwards);
}

void RankingBaseModel::OnReceiveScoreWithDescription(const ScoreWithDescription& score) {
    m_lastScore = score;
    m_score = score.score;
    OnReceiveRankingMessage(score.description);
}

void RankingBaseModel::OnReceiveWinScore(const ScoreWithDescription& score) {
    // Only this type adds up its wins. The sum is made in 64 bits and clamped: 2147483000 + 1000
    // gives 2147483647 instead of overflowing.
    if (m_info.type == RANKING_ACCUMULATION)
        m_score = static_cast<int>(std::clamp<std::int64_t>(std::int64_t{m_score} + score.score, INT32_MIN, INT32_MAX));
    m_winMessages.PushBack(score.description);
}

void RankingBaseModel::OnReceivePlayMsg(const PlayMsg& message) {
    m_playMessage = message.text;
    const std::size_t second = message.text.find(L"【第二名：");
    // `m_playMessage` keeps the whole text; only the queued copy is split.
    if (second == std::wstring::npos) return OnReceiveRankingMessage(message.text);
    // With the marker at 8, the first part is characters 0 to 6. At 0, `second - 1` would wrap
    // around and queue the whole text.
    OnReceiveRankingMessage(message.text.substr(0, second ? second - 1 : 0));  // without the separator
    OnReceiveRankingMessage(message.text.substr(second));
}

void RankingBaseModel::OnReceiveResultInfo(const ResultInfo& result) {
    m_result = result;
    // Cleared before the listeners are told, so that `IsOver` is already right in
    // `OnRankingResult`.
    m_hasRanking = false;
    std::wstring names = result.names[0];
    // Names "A", "" and "C" become "A，C".
    for (const std::wstring& name : std::span(result.names).subspan(1)) {
        if (!name.empty()) names += L"，" + name;
    }
    OnReceiveRankingMessage(result.result);
    OnReceiveRankingMessage(names);
    m_listener.Tell(&RankingBaseModelCallbacks::OnRankingResult);
}

void RankingBaseModel::OnReceivePlayerRankInfo(const PlayerRankInfo& rank) {
    m_playerRank = rank;
    m_listener.Tell(&RankingBaseModelCallbacks::OnRankingPlayerRankInfo);
}

void RankingBaseModel::OnBaseCommand(const Command& command) { Velkor::Trace::WriteInfo(" UnProcess Ranking Cmd : %d", command.Type()); }

}
