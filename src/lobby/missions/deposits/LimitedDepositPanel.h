#pragma once
#include <memory>

#include "engine/tree/Node.h"
#include "models/missions/LimitedDepositModel.h"

namespace PvMobile {

/// An unfinished list for the offers of `LimitedDepositModel`: it stays empty, and nothing in the app opens it.
class LimitedDepositPanel : public engine::Node, public Pv2::LimitedDepositModelCallbacks {
public:
    static LimitedDepositPanel* create(const engine::Rect& rect, engine::Size parentSize, std::shared_ptr<Pv2::LimitedDepositModel> model) {
        return engine::Make<LimitedDepositPanel>(rect, parentSize, std::move(model));
    }
    using Node::Init;
    bool Init(const engine::Rect& rect, engine::Size parentSize, std::shared_ptr<Pv2::LimitedDepositModel> model);

    void OnRecvMissionNotify(const std::vector<Pv2::LimitedDepositPrize>&) override;

private:
    std::shared_ptr<Pv2::LimitedDepositModel> m_model;
};

}
