/*
 * Shows the records about the user to a visitor, each field with its name and the width it has
 * outside memory. That width can be smaller than the member's.
 */
#include "net/records/UserRecords.h"

namespace Pv2 {

void UserProfile::Fields(Velkor::FieldVisitor& v) {
    v.Text("userName", userName);
    v.WideText("nickname", nickname);
    v.U32("accountId", accountId);
    // This field, gender and accountKind are 32 bits wide in memory but visited as 8 bits, so
    // their values have to stay within 0 to 255.
    v.U8("value", value);
    v.U8("gender", gender);
    v.U8("accountKind", accountKind);
    v.Text("pictureUrl", pictureUrl);
    v.Text("text", text);
}

void UserStatus::Fields(Velkor::FieldVisitor& v) {
    v.Bool("verified", verified);
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.U32("value3", value3);
    v.Bool("flag", flag);
    v.Date("date", date);
    v.U8("vipLevel", vipLevel);
    v.Bool("muted", muted);
    v.Date("muteEnd", muteEnd);
}

void DailyRefillResult::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.U32("value1", value1);
    // Signed, unlike its neighbours, because -1 stands for a refill that didn't happen.
    v.I32("amount", amount);
    v.U32("value2", value2);
    v.Bool("flag", flag);
}

void ContestRecharge::Fields(Velkor::FieldVisitor& v) {
    v.U32("value1", value1);
    v.U32("value2", value2);
}

void CurrencyRefillResult::Item::Fields(Velkor::FieldVisitor& v) {
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.U32("value3", value3);
}

}
