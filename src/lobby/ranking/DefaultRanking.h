#pragma once
#include "models/contests/RankingMultipleModel.h"

namespace PvMobile {

/// The ranking that a panel shows of a channel's. Null without a channel, and until its list has come.
inline std::shared_ptr<Pv2::RankingBaseModel> DefaultRankingOf(const std::shared_ptr<Pv2::RankingMultipleModel>& rankings) {
    return rankings && rankings->IsAcceptCmd() ? rankings->GetDefaultRankingModel() : nullptr;
}

}
