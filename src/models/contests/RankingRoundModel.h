/*
 * Holds the latest round data and the score history; a new round goes through AddHistory, while a
 * received history replaces both the scores and their limit.
 */
#pragma once
#include "models/contests/RankingBaseModel.h"

namespace Pv2 {

/// A ranking whose score is the sum of the player's best rounds.
class RankingRoundModel : public RankingBaseModel {
public:
    using RankingBaseModel::RankingBaseModel;

    void RequestCurrentRoundScore() { Ask(RankingCode::AskRoundScore); }

    int GetCurrentRoundScore() const { return m_current.currentRoundScore; }
    int GetTurnIndex() const { return m_current.turnIndex; }
    int GetTotalTurn() const { return m_current.totalTurn; }
    const std::vector<std::int32_t>& GetRoundScroeHistory() const { return m_history.scores; }

    void OnReceiveRoundInfo(const RankingRoundInfo& round) { AddHistory(round); }
    void OnReceiveRoundCurScore(const RankingRoundCurScore& current) { m_current = current; }
    void OnReceiveScoreHistory(const RoundScoreHistory& history) { m_history = history; }
    void AddHistory(const RankingRoundInfo& round);
    // Puts higher scores first, so the lowest one is at the end, where AddHistory drops it.
    static bool SortHistory(int a, int b) { return b < a; }

private:
    RankingRoundCurScore m_current;
    // Until a history arrives, the limit is too high to drop rounds.
    RoundScoreHistory m_history{INT32_MAX, {}};
};

}
