#pragma once
#include <cstdint>
#include <string>

namespace Pv2 {

/// What the store says about a purchase, beside its code.
struct GoogleRequestPurchase {
    std::string productId;
    std::string second, third;
};

enum GoogleResponseCode : std::int32_t { GOOGLE_PURCHASE_SUCCESS = 0 };  // every other one: not bought

}
