/*
 * Passes questions about a room's contests to the contest model, fetched anew for each call, and
 * answers false if there is none.
 */
#include "lobby/rooms/RoomContests.h"

#include "app/gateway/ServerTime.h"
#include "models/PokerServiceManager.h"
#include "models/contests/PassMessageModel.h"

namespace PvMobile::RoomContests {
namespace {

// Callers keep the returned `shared_ptr` in a local variable, so the model stays alive during
// their call.
std::shared_ptr<Pv2::PassMessageModel> Contests() { return Pv2::PokerServiceManager::Instance()->GetPassMessageModel(); }

}

bool IsContest(const std::string& themeName, std::int32_t score) {
    const auto contests = Contests();
    return contests && contests->IsContest(themeName, static_cast<unsigned>(score));
}

bool HasRankings(const std::string& themeName) {
    const auto contests = Contests();
    // The ids are dropped; only the success of the lookup counts.
    std::vector<unsigned> rankings;
    return contests && contests->GetRankingId(themeName, rankings);
}

bool IsRunning(const std::string& themeName) {
    const auto contests = Contests();
    return contests && contests->IsContestRunning(themeName, ServerTime::Instance()->GetTime());
}

}
