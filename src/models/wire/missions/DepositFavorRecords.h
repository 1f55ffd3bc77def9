#pragma once
#include <cstdint>
#include <string>

#include "core/records/Fields.h"

namespace Pv2 {

enum DepositFavorCommand : std::uint8_t {
    DEPOSIT_FAVOR_INFO = 138,    // both ways
    DEPOSIT_FAVOR_BOUGHT = 139,  // both ways; the client's has the product's id
};

/// One product at a better rate, for a limited time.
struct PlayerFavorDetailData {
    std::string productId;
    std::int32_t baseAmount = 0;  // what the price buys at other times
    std::int32_t bonusAmount = 0;
    std::int32_t price = 0;           // NT dollars
    std::int32_t remainSeconds = -1;  // there is an offer only above 0
    std::wstring text1 = {};
    std::string text2 = {};
    std::wstring text3 = {};
    std::int32_t value1 = 0, value2 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
