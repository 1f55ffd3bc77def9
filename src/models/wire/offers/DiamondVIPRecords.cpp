#include "models/wire/offers/DiamondVIPRecords.h"

namespace Pv2 {

void DiamondVIPReward::Fields(Velkor::FieldVisitor& v) {
    v.U32("value1", value1);
    v.U32("value2", value2);
}

void DiamondVIPInfo::Fields(Velkor::FieldVisitor& v) {
    v.Bool("activityFlag", activityFlag);
    v.Date("activityTime", activityTime);
    v.Bool("activeFlag", activeFlag);
    v.U32("value", value);
    v.Bool("prizeReceived", prizeReceived);
    v.Date("secondTime", secondTime);
    v.List16("rewards", rewards);
}

}
