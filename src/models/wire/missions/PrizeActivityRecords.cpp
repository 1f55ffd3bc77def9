#include "models/wire/missions/PrizeActivityRecords.h"

namespace Pv2 {

void NewPrizeGroupData::Fields(Velkor::FieldVisitor& v) {
    v.U32("groupId", groupId);
    v.WideText("name", name);
    v.WideText("text", text);
    v.U8("kind", kind);
    v.Date("beginTime", beginTime);
    v.Date("endTime", endTime);
}

void ZynPrizeDataSetting::Fields(Velkor::FieldVisitor& v) {
    v.U32("themeId", themeId);
    v.Text("themeKey", themeKey);
    v.U32("activityId", activityId);
    v.WideText("text", text);
    v.U8("conditionType", conditionType);
    v.WideText("name", name);
    v.U32("target", target);
    v.U32("value8", value8);
    v.U8("prizeKind", prizeKind);
    v.Text("prizeCode", prizeCode);
    v.WideText("prizeName", prizeName);
    v.U32("prizeCount", prizeCount);
    v.Date("beginTime", beginTime);
    v.Date("endTime", endTime);
    v.U8("value15", value15);
    v.U8("needClaim", needClaim);
    v.U32("preActivityId", preActivityId);
}

void PlayerAchievementsNew::Fields(Velkor::FieldVisitor& v) {
    v.U32("activityId", activityId);
    v.U32("value", value);
    v.Date("time", time);
    v.U8("status", status);
}

void PlayerUpdateAchievements::Fields(Velkor::FieldVisitor& v) {
    v.U32("groupId", groupId);
    v.U32("activityId", activityId);
    v.U32("value", value);
    v.U8("status", status);
    v.WideText("name", name);
}

void PrizeActivityReqPrizeResult::Fields(Velkor::FieldVisitor& v) {
    v.U32("groupId", groupId);
    v.U32("activityId", activityId);
    v.U8("result", result);
}

void PrizeActivityNotify::Fields(Velkor::FieldVisitor& v) {
    v.U32("groupId", groupId);
    v.Bool("open", open);
}

void ExtraMessage::Fields(Velkor::FieldVisitor& v) {
    v.U32("type", type);
    v.U32("value4", value4);
    v.U32("amount", amount);
    v.U32("value12", value12);
    v.WideText("itemName", itemName);
    v.WideText("text2", text2);
}

void PrizeRequestWithGameId::Fields(Velkor::FieldVisitor& v) {
    v.U16("gameId", gameId);
    v.Bool("flag", flag);
}

void PrizeRequestWithThemeId::Fields(Velkor::FieldVisitor& v) {
    v.U32("themeId", themeId);
    v.Bool("flag", flag);
}

}
