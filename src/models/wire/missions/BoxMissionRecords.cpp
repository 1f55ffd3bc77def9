/*
 * Describes the box mission records to a visitor: the mission's setting, its tasks and boxes, the
 * player's progress, and the requests and results for both. `id` leads the records that concern a
 * mission as a whole or an action in it, while `taskId` and `boxNo` pick a task or a box. Progress
 * comes either complete, with lists of tasks and boxes, or as a single value.
 */
#include "models/wire/missions/BoxMissionRecords.h"

namespace Pv2 {

void NewBoxSetting::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.WideText("name", name);
    v.U32("maxTaken", maxTaken);
    v.Text("text", text);
    v.Date("beginTime", beginTime);
    v.Date("endTime", endTime);
    v.U8("kind", kind);
}

void BoxMissionConditionData::Fields(Velkor::FieldVisitor& v) {
    v.U32("taskId", taskId);
    v.U8("flag", flag);
    v.WideText("text", text);
    v.U32("target", target);
    v.U32("points", points);
    v.U8("missionType", missionType);
}

// `boxNo` also appears in `BoxMissionBoxState`, so an award and the state of its box are matched
// by this number and not by their place in a list.
void NewBoxAwardData::Fields(Velkor::FieldVisitor& v) {
    v.U32("boxNo", boxNo);
    v.U32("score", score);
    v.U8("awardKind", awardKind);
    v.Text("prizeCode", prizeCode);
    v.WideText("name", name);
    v.U32("count", count);
}

void BoxMissionTaskPoint::Fields(Velkor::FieldVisitor& v) {
    v.U32("taskId", taskId);
    v.U32("value", value);
    v.U32("state", state);
    v.U32("done", done);
}

void BoxMissionBoxState::Fields(Velkor::FieldVisitor& v) {
    v.U32("boxNo", boxNo);
    v.U32("received", received);
}

void BoxMissionAchievementsData::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U32("score", score);
    v.List16("taskPoints", taskPoints);
    v.List16("boxStates", boxStates);
}

// The nested `point` stands between `id` and `text`, so a field added to that record moves the two
// values after it.
void BoxMissionSingleTaskPoint::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.Record("point", point);
    v.WideText("text", text);
    v.U32("target", target);
}

void BoxMissionSingleBoxScore::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U32("score", score);
}

void BoxMissionAwardResult::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U32("boxNo", boxNo);
    v.U32("result", result);
    v.U32("packetNo", packetNo);
    v.U32("days", days);
}

// Repeats the `id` and `taskId` of `BoxMissionRequestItem`, with `result` in the place of
// `action`, so an answer can be matched to its request.
void BoxMissionResultItem::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U32("taskId", taskId);
    v.U32("result", result);
}

void BoxMissionPlayMsg::Fields(Velkor::FieldVisitor& v) {
    v.U32("value", value);
    v.WideText("text", text);
}

void BoxMissionNotify::Fields(Velkor::FieldVisitor& v) {
    v.U32("value", value);
    v.U8("kind", kind);
}

void BoxMissionRequestItem::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U32("taskId", taskId);
    v.U32("action", action);
}

// The answer, `BoxMissionAwardResult`, begins with the same two values.
void BoxMissionAwardRequest::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U32("boxNo", boxNo);
}

}
