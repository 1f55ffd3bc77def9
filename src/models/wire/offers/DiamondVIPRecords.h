#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

enum DiamondVIPCommand : std::uint8_t {
    DIAMOND_VIP_INFO = 1,   // a request and its answer
    DIAMOND_VIP_PRIZE = 2,  // a request and its answer
    DIAMOND_VIP_NEW_DAY = 3,
    DIAMOND_VIP_CHANGED = 4,
};

struct DiamondVIPReward {
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct DiamondVIPInfo {
    bool activityFlag = false;  // an activity runs until `activityTime`
    Velkor::DateTime activityTime = Velkor::DateTime::MinValue();
    bool activeFlag = false;  // an activity runs, regardless of `activityTime`
    std::uint32_t value = 0;
    bool prizeReceived = true;
    Velkor::DateTime secondTime = Velkor::DateTime::MinValue();
    std::vector<DiamondVIPReward> rewards;

    void Fields(Velkor::FieldVisitor& v);
};

}
