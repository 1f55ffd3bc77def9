/*
 * Lists the fields of the refill wheel's records for a visitor; their order and widths are the
 * wire format, so an edit here changes it.
 */
#include "models/wire/chance/RefillWheelRecords.h"

namespace Pv2 {

void RefillWheelPrizeInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("prizeId", prizeId);
    v.Text("prizeCode", prizeCode);
    v.WideText("name", name);
    v.U32("count", count);
    v.Bool("flag", flag);
    // Visited as one byte, although the enum has 32 bits.
    v.U8("prizeType", prizeType);
}

// RefillWheelPlateInfo inherits this function, which doesn't visit its prizes.
void RefillWheelPlateHint::Fields(Velkor::FieldVisitor& v) {
    v.U8("status", status);
    v.U32("fallIndex", fallIndex);
    v.U32("price", price);
    v.U32("value3", value3);
    v.U32("value4", value4);
    v.U32("value5", value5);
}

void DiamondComsuptionInfo::Fields(Velkor::FieldVisitor& v) {
    v.U16("kind", kind);
    v.U32("amount", amount);
}

void DiamondComsuptionResult::Fields(Velkor::FieldVisitor& v) {
    v.U16("value", value);
    v.U16("result", result);
}

}
