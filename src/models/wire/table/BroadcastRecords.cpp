#include "models/wire/table/BroadcastRecords.h"

namespace Pv2 {

void UnitMessage::Fields(Velkor::FieldVisitor& v) {
    v.U8("color", color);
    v.WideText("text", text);
    v.U32("fontSize", fontSize);
}

void BroadcastMessage::Fields(Velkor::FieldVisitor& v) {
    v.U8("show", show);
    v.U8("priority", priority);
    v.List16("units", units);
    v.U16("targetId", targetId);
}

}
