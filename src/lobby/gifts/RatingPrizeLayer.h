#pragma once
#include "lobby/pages/PopoverLayer.h"
#include "models/offers/RatingPrizeModel.h"
#include "ui/View.h"

class MaskLayer;

namespace PvMobile {

/// A pop-over that invites the player to rate the app, and shows the reward for it. It listens to `RatingPrizeModel`,
/// and shows when a `RatingPrizeInfo` of a fitting `kind` arrives: at once, or through the lobby's queue of pop-overs.
/// Its owner must create it before the lobby requests this data, and keep it.
class RatingPrizeLayer : public PopoverLayer, public Pv2::RatingPrizeModelCallbacks {
public:
    static RatingPrizeLayer* Create() { return engine::Make<RatingPrizeLayer>(); }  // null if there is no `RatingPrizeModel`
    RatingPrizeLayer();
    ~RatingPrizeLayer() override;
    bool Init() override;

    void RunShow() override;
    void RunHide() override;  // also saves that the player has declined, even if they have tapped the button for rating

    void OnRecvRatingPeizeInfo(const bool& forPlayEnd, const bool& showNow) override;

private:
    void Fill(const Pv2::RatingPrizeInfo& info, bool forPlayEnd);
    static void AddReward(engine::Node& content, const Pv2::RatingPrizeReward& reward, float y);
    void ShowStars();
    void OnComment();

    std::shared_ptr<Pv2::RatingPrizeModel> m_model;
    ui::View m_view;
    engine::Strong<MaskLayer> m_mask;
};

}
