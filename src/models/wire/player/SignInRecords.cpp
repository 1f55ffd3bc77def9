#include "models/wire/player/SignInRecords.h"

namespace Pv2 {
namespace {

// For a sign-in, the kind must be one of `SignKind`. For other types of spending, it may be any number.
void SignKindField(Velkor::FieldVisitor& v, std::uint32_t spendType, std::uint32_t& kind) {
    const auto field = v.U32("signKind", kind);
    if (spendType == kSpendTypeSignIn) field.Below(SIGN_KIND_MONTH + 1);
}

}

void AttendanceDay::Fields(Velkor::FieldVisitor& v) {
    v.U32("amount", amount);
    v.U8("rewardType", rewardType);
    v.U8("dayFlag", dayFlag);
}

void ATTENDANCE_TABLE_INFO::Fields(Velkor::FieldVisitor& v) {
    v.Array("days", days);
    v.U8("signedCount", signedCount);
    v.U8("makeUpCount", makeUpCount);
    v.Bool("signedToday", signedToday);
    v.U8("extraRewardMask", extraRewardMask);
}

void tagMjClientCoinSpend::Fields(Velkor::FieldVisitor& v) {
    v.U8("requestFlag", requestFlag);
    v.U32("spendType", spendType);
    SignKindField(v, spendType, signKind);
    v.U32("amount", amount);
}

void tagMjServerCoinSpendDetail::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.U32("spendType", spendType);
    SignKindField(v, spendType, signKind);
    v.Array("values", values);
}

void MJ_EXTRA_MESSAGE::Fields(Velkor::FieldVisitor& v) {
    v.U32("header", header);
    v.U32("prizeKind", prizeKind);
    v.U32("amount", amount);
    v.U32("detail", detail);
    v.WideText("name", name);
    v.WideText("text2", text2);
}

}
