#pragma once
#include <optional>

#include "models/base/PokerServiceModel.h"
#include "models/wire/offers/RatingRecords.h"

namespace Pv2 {

class RatingPrizeModelCallbacks : public Velkor::Watched {
public:
    virtual void OnRecvRatingPeizeInfo(const bool& /*forPlayEnd*/, const bool& /*showNow*/) {}
    virtual void OnRecvRatingPeizeResult() {}

protected:
    ~RatingPrizeModelCallbacks() = default;
};

/// The campaign that rewards players for rating the app. The app requests its data, but players never see the offer, because nothing
/// creates a `RatingPrizeLayer`.
class RatingPrizeModel : public PokerServiceModel, public HasCallback<RatingPrizeModelCallbacks> {
public:
    using PokerServiceModel::PokerServiceModel;
    void Init(int appVersion, std::uint64_t deviceId, const std::string& newDeviceId);  // no command is sent before this call
    void ProcessCommand() override;

    void ShowRatingPrizeForPlayEnd() { forPlayEnd = true; }
    void AskHasRatingPrize() { SendRatingPrizeCommand(RATING_PRIZE_INFO); }
    void RequestRatingPrize() { SendRatingPrizeCommand(RATING_PRIZE_CLAIM); }

    // How the view offers the prize when the answer arrives: after a game (`forPlayEnd`), and without waiting for other pop-overs
    // (`showNow`). Both stay set until an answer arrives while a view is listening.
    bool forPlayEnd = false;
    bool showNow = false;
    RatingPrizeInfo prizeInfo;
    std::uint32_t winMultiple = 1;

private:
    static const CommandTable<RatingPrizeModel> kCommands;
    void SendRatingPrizeCommand(RatingPrizeCommand type);
    void OnInfo(const RatingPrizeInfo& info);
    void OnResult(const RatingPrizeResult& result);

    std::optional<RequestRatingPrizeInfo> m_request;
};

}
