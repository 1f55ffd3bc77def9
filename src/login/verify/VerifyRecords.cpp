/*
 * Lists the records' fields in order; gaps bring `tagHSEncodeResult` to 1 + 3 + 4 + 67 + 1 = 76
 * bytes.
 */
#include "login/verify/VerifyRecords.h"

namespace PvMobile {

void tagHSEncodeResult::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.Gap(3);
    v.U32("number", number);
    v.Bytes("data", data);
    v.Gap(1);
}

void VerifyPicRequest::Fields(Velkor::FieldVisitor& v) {
    v.FixedText("account", account, 20);
    v.U32("code", code);
}

}
