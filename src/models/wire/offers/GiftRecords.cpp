#include "models/wire/offers/GiftRecords.h"

namespace Pv2 {

void GiftInfo::Clear() {
    GiftInfo none;
    none.date = date;
    none.seconds = seconds;
    *this = none;
}

void GiftInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("giftId", giftId);
    v.Text("prizeCode", prizeCode);
    v.WideText("prizeName", prizeName);
    v.U32("count", count);
    v.Date("date", date);
    v.WideText("description", description);
    v.Text("image", image);
    v.U32("seconds", seconds);
}

}
