#pragma once
#include "models/contests/RankingMultipleModel.h"

namespace PvMobile {

/// Returns the ranking that panels show. Null if `rankings` is null or has no ranking, for example because the list hasn't arrived yet.
inline std::shared_ptr<Pv2::RankingBaseModel> DefaultRankingOf(const std::shared_ptr<Pv2::RankingMultipleModel>& rankings) {
    return rankings && rankings->IsAcceptCmd() ? rankings->GetDefaultRankingModel() : nullptr;
}

}
