#include "models/wire/table/RouletteRecords.h"

namespace Pv2 {

void RoulettePrizeInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.WideText("name", name);
    v.WideText("text", text);
    v.U32("value3", value3);
    v.U32("value4", value4);
    v.U32("value5", value5);
    v.U32("value6", value6);
    v.U32("value7", value7);
    v.Bool("flag", flag);
    v.U32("value8", value8);
}

void RouletteBeginInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.List16("prizes", prizes);
    v.Record("prize", prize);
}

void RoulettePlayerPointInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("pointId", pointId);
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.WideText("name", name);
    v.U32("value3", value3);
}

void ClientRoulettePlayerInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.U32("value3", value3);
    v.Array("points", points);
}

}
