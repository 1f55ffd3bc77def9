#pragma once
#include <string>

#include "net/records/PrizeCode.h"

namespace Pv2 {

/// An amount of coins or diamonds that the player can buy for real money.
struct ProductInfo {
    PrizeKind kind = PrizeKind::Money;
    std::string productId;  // id in the phone's store; empty, except for the products of the quick offer (`CollapseView`)
    std::string name;
    std::string description;
    float price = 0;
    std::int32_t point = 0;
    std::string currencyId;
};

}

namespace PvMobile {

/// Key of a stored `DepositTag`: the list with which the store opens the next time.
inline constexpr char kDepositTag[] = "DEPOSIT_TAG";
enum DepositTag { DEPOSIT_TAG_COINS = 0, DEPOSIT_TAG_DIAMONDS = 1 };

}
