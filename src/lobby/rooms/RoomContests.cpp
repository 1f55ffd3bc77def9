#include "lobby/rooms/RoomContests.h"

#include <algorithm>

#include "app/gateway/ServerTime.h"
#include "models/PokerCommon.h"
#include "models/PokerServiceManager.h"
#include "models/contests/PassMessageModel.h"

namespace PvMobile::RoomContests {
namespace {

std::shared_ptr<Pv2::PassMessageModel> Contests() { return Pv2::PokerServiceManager::Instance()->GetPassMessageModel(); }

}

bool IsContest(const std::string& themeName, std::int32_t score) {
    const auto contests = Contests();
    return contests && contests->IsContest(themeName, static_cast<unsigned>(score));
}

bool HasRankings(const std::string& themeName) {
    const auto contests = Contests();
    std::vector<unsigned> rankings;
    return contests && contests->GetRankingId(themeName, rankings);
}

bool IsRunning(const std::string& themeName) {
    const auto contests = Contests();
    return contests && contests->IsContestRunning(themeName, ServerTime::Instance()->GetTime());
}

bool IsRunning(const std::string& themeName, std::int32_t score) {
    const auto contests = Contests();
    std::vector<unsigned> rankings;
    if (!contests || !contests->GetRankingId(themeName, rankings)) return false;
    return std::ranges::any_of(rankings, [&](unsigned id) {
        Pv2::PreRankingInfo contest;
        std::vector<Pv2::ConditionData> conditions;
        contests->GetPreRankingInfo(id, contest);
        contests->GetConditionSet(id, conditions);
        const Velkor::DateTime now = ServerTime::Instance()->GetTime();
        return contest.rankingInfo.startTime <= now && now <= contest.rankingInfo.endTime &&
               Pv2::Poker::PokerCommon::IsContestScore(static_cast<unsigned>(score), conditions);
    });
}

}
