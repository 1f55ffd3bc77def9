/*
 * Supplies the measurements from which the base class builds its panel.
 */
#pragma once
#include "lobby/ranking/BaseStatePanel.h"

namespace PvMobile {

/// Shows a ranking in which the scores of all rounds are added up.
class AccumulationStatePanel : public BaseStatePanel {
public:
    void InitPanel(engine::Node*, std::shared_ptr<Pv2::IUserClient> userClient) override {
        // The rows lie at 0.62 - 0.09 = 0.53, then 0.412 and 0.294, so the highlight at 0.41 falls
        // on the middle row.
        InitBasePanel(std::move(userClient), {.fontSize = 32,
                                              .firstStep = 0.09f,
                                              .step = 0.118f,
                                              .award = {0.8f, 0.45f},
                                              .awardScale = 1.44f,
                                              .highlight = {0.362f, 0.41f}});
    }
    auto GetRankingModel() const { return std::dynamic_pointer_cast<Pv2::RankingAccumulationModel>(m_model); }
};

}
