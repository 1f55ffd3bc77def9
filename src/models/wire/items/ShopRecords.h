#pragma once
#include "core/records/Fields.h"
#include "net/PlatformEnums.h"

namespace Pv2 {

enum ShoppingCenterCommand : std::uint8_t { SHOP_DEPOT_OFFER = 10, SHOP_PURCHASE_DEPOT = 11 };  // each is a request and its answer

/// What one more storage box costs.
struct DepotOffer {
    CurrencyType currencyType = CurrencyType::None;
    std::uint32_t price = 0;
    std::uint32_t extraValue = 100;

    void Fields(Velkor::FieldVisitor& v);
};

struct TransactionResult {
    enum Reason : std::uint32_t { Bought = 1, LimitReached = 2, TooPoor = 3 };

    std::uint32_t result = 0;
    std::uint32_t reason = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
