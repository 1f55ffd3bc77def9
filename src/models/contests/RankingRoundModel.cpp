/*
 * Keeps the best round scores and makes their sum the current score.
 */
#include "models/contests/RankingRoundModel.h"

#include <numeric>

namespace Pv2 {

void RankingRoundModel::AddHistory(const RankingRoundInfo& round) {
    auto& scores = m_history.scores;
    scores.push_back(round.roundScore);
    std::sort(scores.begin(), scores.end(), SortHistory);
    // With a limit of 3, adding 6 to 9, 7, 5 drops the 5, giving 22.
    if (std::ssize(scores) > m_history.historyLimit) scores.pop_back();
    const std::int64_t sum = std::accumulate(scores.begin(), scores.end(), std::int64_t{0});
    SetCurrentScore(static_cast<int>(std::clamp<std::int64_t>(sum, INT32_MIN, INT32_MAX)));
}

}
