/*
 * Describes the prize and money records to a visitor, where the order of the calls is the order of
 * the values.
 */
#include "models/wire/items/FinanceRecords.h"

namespace Pv2 {

void HAS_NOT_GOTTON_PRIZEITEM_TYPE::Fields(Velkor::FieldVisitor& v) { v.U8("type", type); }

void ReqPrizeIds::Fields(Velkor::FieldVisitor& v) { v.Array("ids", ids); }

void PrizeResult::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.U32("prizeId", prizeId);
}

// Visits all seven places, used or not, so the position of a result doesn't depend on how many
// prizes were asked for.
void PrizeResults::Fields(Velkor::FieldVisitor& v) { v.Array("results", results); }

void AttainIcoin::Fields(Velkor::FieldVisitor& v) {
    v.U32("amount", amount);
    v.U32("flag", flag);
}

void AttainCurrency::Fields(Velkor::FieldVisitor& v) { v.Array("values", values); }

void AttainMoney::Fields(Velkor::FieldVisitor& v) {
    v.U32("coins", coins);
    v.U32("coinFlag", coinFlag);
    v.Array("values", values);
    v.List16("currencies", currencies);
    v.U32("diamonds", diamonds);
    v.U32("diamondFlag", diamondFlag);
}

}
