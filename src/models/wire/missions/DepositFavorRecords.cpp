#include "models/wire/missions/DepositFavorRecords.h"

namespace Pv2 {

void PlayerFavorDetailData::Fields(Velkor::FieldVisitor& v) {
    v.Text("productId", productId);
    v.I32("baseAmount", baseAmount);
    v.I32("bonusAmount", bonusAmount);
    v.I32("price", price);
    v.I32("remainSeconds", remainSeconds);
    v.WideText("text1", text1);
    v.Text("text2", text2);
    v.WideText("text3", text3);
    v.I32("value1", value1);
    v.I32("value2", value2);
}

}
