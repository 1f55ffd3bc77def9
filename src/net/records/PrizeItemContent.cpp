/*
 * Shows a prize record to a visitor field by field, so names, types and order are settled here
 * alone.
 */
#include "net/records/PrizeItemContent.h"

namespace Pv2 {

void PrizeItemContent::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.Text("code", code);
    v.U32("amount", amount);
    v.Bool("gotten", gotten);
    v.WideText("name", name);
    v.Date("awardTime", awardTime);
    v.Date("gotTime", gotTime);
    v.Date("expireTime", expireTime);
    v.U8("expires", expires);
}

}
