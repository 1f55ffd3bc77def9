#include "models/wire/table/EmotionRecords.h"

namespace Pv2 {

void FacialData::Fields(Velkor::FieldVisitor& v) {
    v.U8("facialId", facialId);
    v.WideText("name", name);
    v.WideText("text2", text2);
    v.WideText("text3", text3);
}

void NewRoleData::Fields(Velkor::FieldVisitor& v) {
    v.U8("roleId", roleId);
    v.WideText("name", name);
    v.WideText("text2", text2);
    v.WideText("text3", text3);
    v.I32("value1", value1);
    v.U32("cost", cost);
    v.U32("value3", value3);
    v.U32("value4", value4);
    v.Date("payTime", payTime);
    v.List16("facials", facials);
}

void RolePaidInfo::Fields(Velkor::FieldVisitor& v) {
    v.U8("roleId", roleId);
    v.Date("paidUntil", paidUntil);
}

void EmotionRequest::Fields(Velkor::FieldVisitor& v) {
    v.U8("roleId", roleId);
    v.U8("facialId", facialId);
}

void EmotionInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.U8("roleId", roleId);
    v.U8("facialId", facialId);
}

void EmotionRefuse::Fields(Velkor::FieldVisitor& v) {
    v.U8("value1", value1);
    v.U8("value2", value2);
    v.U8("value3", value3);
}

void PurchaseRequest::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.U8("roleId", roleId);
}

}
