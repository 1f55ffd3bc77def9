#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

enum GodsendCommand : std::uint8_t {
    GODSEND_OFFER = 11,
    GODSEND_CLAIM = 12,  // a request and its answer
    GODSEND_ASK = 13,
};

enum GiftResult : std::uint8_t { GIFT_GIVEN = 1, GIFT_EXPIRED = 2, GIFT_UNKNOWN = 3 };

struct GiftInfo {
    std::uint32_t giftId = 0;  // 0 if there is no gift
    std::string prizeCode;
    std::wstring prizeName;
    std::uint32_t count = 0;
    Velkor::DateTime date = Velkor::DateTime::MinValue();
    std::wstring description;
    std::string image;          // name of a picture on the platform's file server, without ".png"
    std::uint32_t seconds = 0;  // time that the player has to claim the gift

    void Clear();  // clears all members except `date` and `seconds`

    void Fields(Velkor::FieldVisitor& v);
};

}
