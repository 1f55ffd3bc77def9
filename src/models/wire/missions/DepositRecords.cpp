#include "models/wire/missions/DepositRecords.h"

namespace Pv2 {

void DepositActivityPrize::Fields(Velkor::FieldVisitor& v) {
    v.Text("prizeCode", prizeCode);
    v.WideText("prizeName", prizeName);
    v.U32("prizeCount", prizeCount);
}

void DepositActivity::Fields(Velkor::FieldVisitor& v) {
    v.U32("activityId", activityId);
    v.U32("target", target);
    v.List16("prizes", prizes);
}

void DepositActivityGroupData::Fields(Velkor::FieldVisitor& v) {
    v.U32("groupId", groupId);
    v.Text("text", text);
    v.Date("beginTime", beginTime);
    v.Date("endTime", endTime);
    v.List16("activities", activities);
}

void ActivityData::Fields(Velkor::FieldVisitor& v) {
    v.U32("activityId", activityId);
    v.Bool("received", received);
}

void PlayerData::Fields(Velkor::FieldVisitor& v) {
    v.U32("groupId", groupId);
    v.U32("amount", amount);
    v.List16("activities", activities);
}

void CheckActivityRequest::Fields(Velkor::FieldVisitor& v) {
    v.U32("groupId", groupId);
    v.U32("activityId", activityId);
}

void CheckActivityResult::Fields(Velkor::FieldVisitor& v) {
    v.U32("groupId", groupId);
    v.U32("activityId", activityId);
    v.U8("result", result);
}

void LimitedDepositPrize::Fields(Velkor::FieldVisitor& v) {
    v.Text("text1", text1);
    v.U32("value2", value2);
    v.U32("value3", value3);
    v.Text("text4", text4);
    v.U32("value5", value5);
    v.Date("date6", date6);
    v.Date("date7", date7);
}

}
