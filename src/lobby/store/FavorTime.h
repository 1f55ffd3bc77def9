#pragma once
#include <string>

#include "core/text/Format.h"
#include "models/missions/DepositFavorModel.h"

namespace PvMobile {

/// True if the special offer has less than 0.1 s left. Then the screens already treat it as ended.
inline bool IsFavorTimeUp() { return Pv2::DepositFavorModel::Instance()->GetRemainTime() < 100; }

/// Fills the pattern with the minutes and seconds until the offer ends. Whole days aren't counted.
inline std::string FavorTimeText(const char* pattern) {
    const int seconds = Pv2::DepositFavorModel::Instance()->GetRemainTime() / 1000;
    return Velkor::Sprintf(pattern, seconds / 60 % (24 * 60), seconds % 60);
}

}
