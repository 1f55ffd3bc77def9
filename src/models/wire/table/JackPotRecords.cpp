#include "models/wire/table/JackPotRecords.h"

namespace Pv2 {

void JackPotSetting::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.WideText("text", text);
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.U32("value3", value3);
}

void JackPotValue::Fields(Velkor::FieldVisitor& v) {
    v.U32("jpId", jpId);
    v.U32("jpValue", jpValue);
}

void JackPotReward::Fields(Velkor::FieldVisitor& v) {
    v.U32("jpId", jpId);
    v.U32("jpValue", jpValue);
    v.U32("playerNo", playerNo);
    v.WideText("nickname", nickname);
}

void JackPotMsg::Fields(Velkor::FieldVisitor& v) {
    v.U32("jpId", jpId);
    v.WideText("text", text);
}

void JackPotPair::Fields(Velkor::FieldVisitor& v) {
    v.U32("key", key);
    v.U32("value", value);
}

void JackPotInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.Text("name", name);
    v.List16("settings", settings);
    v.List16("values", values);
}

void JPValueInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.Text("name", name);
    v.U32("key", key);
    v.U32("value", value);
}

void JPRewardInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.Text("name", name);
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.U32("value3", value3);
    v.WideText("text", text);
}

}
