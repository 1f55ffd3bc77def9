#pragma once
#include "lobby/pages/PopoverLayer.h"
#include "models/offers/RatingPrizeModel.h"
#include "ui/View.h"

class MaskLayer;

namespace PvMobile {

/// Invites the player to rate the app, with what he gets for it. It is the model's listener while it lives, and shows when the
/// campaign's news come: at once, or through the lobby's queue of pop-overs. Its host makes it before the lobby asks, and keeps it.
class RatingPrizeLayer : public PopoverLayer, public Pv2::RatingPrizeModelCallbacks {
public:
    static RatingPrizeLayer* Create() { return engine::Make<RatingPrizeLayer>(); }  // null without the model
    RatingPrizeLayer();
    ~RatingPrizeLayer() override;
    bool Init() override;

    void RunShow() override;
    void RunHide() override;  // the player has declined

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
