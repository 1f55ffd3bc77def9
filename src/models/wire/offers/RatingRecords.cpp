#include "models/wire/offers/RatingRecords.h"

namespace Pv2 {

void RequestRatingPrizeInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("appVersion", appVersion);
    v.U64("deviceId", deviceId);
    v.Text("newDeviceId", newDeviceId);
}

void RatingPrizeReward::Fields(Velkor::FieldVisitor& v) {
    v.Text("prizeCode", prizeCode);
    v.WideText("name", name);
    v.U32("count", count);
}

void RatingPrizeInfo::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.List16("rewards", rewards);
    v.Date("startTime", startTime);
    v.Date("endTime", endTime);
    v.U32("winMultiple", winMultiple);
}

void RatingPrizeResult::Fields(Velkor::FieldVisitor& v) { v.U8("result", result); }

}
