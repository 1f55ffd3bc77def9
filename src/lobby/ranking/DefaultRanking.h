#pragma once
#include "models/contests/RankingMultipleModel.h"

namespace PvMobile {

/// Returns the ranking that the ranking panels show. Null if `rankings` is null or has no ranking, for example because the platform's list
/// of rankings hasn't arrived yet.
inline std::shared_ptr<Pv2::RankingBaseModel> DefaultRankingOf(const std::shared_ptr<Pv2::RankingMultipleModel>& rankings) {
    return rankings && rankings->IsAcceptCmd() ? rankings->GetDefaultRankingModel() : nullptr;
}

}
