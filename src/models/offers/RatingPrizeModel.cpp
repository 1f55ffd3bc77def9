/*
 * Asks the service for the rating campaign and claims its prize, sending the same device data with
 * both commands. Init must come first, because it fills m_request. Answers to the info request
 * update the public fields before the listener hears of them.
 */
#include "models/offers/RatingPrizeModel.h"

#include "core/trace/Trace.h"

namespace Pv2 {

const CommandTable<RatingPrizeModel> RatingPrizeModel::kCommands = {
    {RATING_PRIZE_INFO, &RatingPrizeModel::OnInfo, "void RatingPrizeModel::ProcessCommand() : S2U_REPLY_HAS_RATING_PRIZE"},
    {RATING_PRIZE_CLAIM, &RatingPrizeModel::OnResult},
};

void RatingPrizeModel::Init(int appVersion, std::uint64_t deviceId, const std::string& newDeviceId) {
    m_request = {appVersion, deviceId, newDeviceId};
}

void RatingPrizeModel::ProcessCommand() { ProcessNext(kCommands); }

void RatingPrizeModel::SendRatingPrizeCommand(RatingPrizeCommand type) {
    if (m_request) SendWhileAvailable(Command(type, *m_request), "RatingPrize not Running %d");
}

void RatingPrizeModel::OnInfo(const RatingPrizeInfo& info) {
    prizeInfo = info;
    winMultiple = info.winMultiple;
    // The prize data is stored even if no view listens, but the two flags must survive until a
    // view can receive them.
    if (!m_listener.Get()) return;
    m_listener.Tell(&RatingPrizeModelCallbacks::OnRecvRatingPeizeInfo, forPlayEnd, showNow);
    forPlayEnd = showNow = false;
}

void RatingPrizeModel::OnResult(const RatingPrizeResult& result) {
    Velkor::Trace::WriteInfo("void RatingPrizeModel::ProcessCommand() : S2U_REPLY_RATING_PRIZE_RESULT : %d ", int{result.result});
    m_listener.Tell(&RatingPrizeModelCallbacks::OnRecvRatingPeizeResult);
}

}
