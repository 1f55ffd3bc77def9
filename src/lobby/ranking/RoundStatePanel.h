#pragma once
#include "lobby/ranking/BaseStatePanel.h"
#include "models/contests/RankingRoundModel.h"

namespace PvMobile {

/// Shows the score of the current round, and a ranking in which only the best rounds count.
class RoundStatePanel : public BaseStatePanel {
public:
    void InitPanel(engine::Node* container, std::shared_ptr<Pv2::IUserClient> userClient) override;
    void RequestCurrentRoundScore() override;
    void SetRankingDataRound() override;
    auto GetRankingModel() const { return std::dynamic_pointer_cast<Pv2::RankingRoundModel>(m_model); }
};

}
