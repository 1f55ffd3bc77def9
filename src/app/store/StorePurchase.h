#pragma once
#include <cstdint>
#include <string>

namespace Pv2 {

/// What the store reports about a purchase, in addition to the response code.
struct GoogleRequestPurchase {
    std::string productId;
    std::string second, third;
};

enum GoogleResponseCode : std::int32_t { GOOGLE_PURCHASE_SUCCESS = 0 };  // any other code means that nothing was bought

}
