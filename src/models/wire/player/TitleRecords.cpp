#include "models/wire/player/TitleRecords.h"

namespace Pv2 {

void TitleInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.U32("titleId", titleId);
    v.U8("value", value);
    v.Bool("flag", flag);
    v.Date("time", time);
    v.Text("text", text);
}

void LevelAward::Fields(Velkor::FieldVisitor& v) {
    v.Text("kind", kind);
    v.WideText("name", name);
    v.U32("value", value);
}

void LevelAwardInfo::Fields(Velkor::FieldVisitor& v) {
    v.U8("level", level);
    v.List16("awards", awards);
}

}
