/*
 * Lays out the records of a server transfer by showing their fields to a visitor in order.
 */
#include "net/records/TransferRecords.h"

void Pv2::RequestTransferContent::Fields(Velkor::FieldVisitor& v) {
    v.U32("baseId", baseId);
    v.Text("gameName", gameName);
}

void Pv2::PermitTransferContent::Fields(Velkor::FieldVisitor& v) {
    v.I8("result", result);
    v.Text("address", address);
    v.U16("port", port);
}

// The widths add up to kSize: 4 + 1 + 67 + 2 + 2 + 1 + 16 + 19 = 112. A change to one field has to
// keep that sum.
void PvMobile::LOGIN_TRANSFER_REQUEST::Fields(Velkor::FieldVisitor& v) {
    v.U32("request", request);
    v.U8("verifyKind", verifyKind);
    v.Bytes("verifyData", verifyData);
    v.U16("gameKind", gameKind);
    v.U16("clientType", clientType);
    v.U8("variation", variation);
    v.FixedText("appVersion", appVersion, 16);
    v.FixedText("clientText", clientText, 19);
}
