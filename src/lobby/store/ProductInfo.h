#pragma once
#include <string>

#include "net/records/PrizeCode.h"

namespace Pv2 {

/// So many coins or diamonds for so much real money.
struct ProductInfo {
    PrizeKind kind = PrizeKind::Money;
    std::string productId;  // known in hidden lists only
    std::string name;
    std::string description;
    float price = 0;
    std::int32_t point = 0;
    std::string currencyId;
};

}

namespace PvMobile {

/// A stored number that says on which list the store opens next.
inline constexpr char kDepositTag[] = "DEPOSIT_TAG";
enum DepositTag { DEPOSIT_TAG_COINS = 0, DEPOSIT_TAG_DIAMONDS = 1 };

}
