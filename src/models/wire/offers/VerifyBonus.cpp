#include "models/wire/offers/VerifyBonus.h"

#include "core/records/Fields.h"

namespace Pv2::PokerOperation {

void VerifyBonus::Fields(Velkor::FieldVisitor& v) {
    v.Text("bonusText", bonusText);
    v.U32("bonusValue", bonusValue);
    v.Date("startTime", startTime);
    v.Date("endTime", endTime);
}

}
