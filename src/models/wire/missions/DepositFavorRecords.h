#pragma once
#include <cstdint>
#include <string>

#include "core/records/Fields.h"

namespace Pv2 {

enum DepositFavorCommand : std::uint8_t {
    DEPOSIT_FAVOR_INFO = 138,    // a request and its answer
    DEPOSIT_FAVOR_BOUGHT = 139,  // the client reports the id of the bought product, and the platform answers
};

/// One product at a better rate, for a limited time.
struct PlayerFavorDetailData {
    std::string productId;
    std::int32_t baseAmount = 0;  // what the price buys without the offer
    std::int32_t bonusAmount = 0;
    std::int32_t price = 0;           // NT dollars
    std::int32_t remainSeconds = -1;  // 0 or less if there is no offer
    std::wstring text1 = {};
    std::string text2 = {};
    std::wstring text3 = {};
    std::int32_t value1 = 0, value2 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
