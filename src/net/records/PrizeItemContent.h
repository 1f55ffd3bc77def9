#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

/// One of the user's prizes at the finance service, claimed or not.
struct PrizeItemContent {
    std::uint32_t id = 0;
    std::string code;  // a PrizeCode
    std::uint32_t amount = 0;
    bool gotten = false;
    std::wstring name;
    Velkor::DateTime awardTime = Velkor::DateTime::MinValue();
    Velkor::DateTime gotTime = Velkor::DateTime::MinValue();
    Velkor::DateTime expireTime = Velkor::DateTime::MinValue();
    std::uint8_t expires = 0;  // whether the expireTime counts

    void Fields(Velkor::FieldVisitor& v);
};

}
