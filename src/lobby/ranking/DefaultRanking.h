#pragma once
#include "models/contests/RankingMultipleModel.h"

namespace PvMobile {

/// Returns the ranking that panels show. Null until the list of rankings has arrived, and if `rankings` is null.
inline std::shared_ptr<Pv2::RankingBaseModel> DefaultRankingOf(const std::shared_ptr<Pv2::RankingMultipleModel>& rankings) {
    return rankings && rankings->IsAcceptCmd() ? rankings->GetDefaultRankingModel() : nullptr;
}

}
