#pragma once
#include <string>

#include "core/text/Format.h"
#include "models/missions/DepositFavorModel.h"

namespace PvMobile {

/// For the screens an offer is over a little before its end.
inline bool IsFavorTimeUp() { return Pv2::DepositFavorModel::Instance()->GetRemainTime() < 100; }

/// Fills the pattern with the minutes and the seconds that are left of the offer. Whole days aren't shown.
inline std::string FavorTimeText(const char* pattern) {
    const int seconds = Pv2::DepositFavorModel::Instance()->GetRemainTime() / 1000;
    return Velkor::Sprintf(pattern, seconds / 60 % (24 * 60), seconds % 60);
}

}
