/*
 * Describes the storage box offer and the purchase result, whose two 32-bit fields are visited as
 * single bytes.
 */
#include "models/wire/items/ShopRecords.h"

namespace Pv2 {

void DepotOffer::Fields(Velkor::FieldVisitor& v) {
    v.U32("currencyType", currencyType);
    v.U32("price", price);
    v.U32("extraValue", extraValue);
}

void TransactionResult::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.U8("reason", reason);
}

}
