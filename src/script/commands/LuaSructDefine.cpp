/*
 * Presents the fields of a structure description to a visitor by name; memberList holds records
 * that have fields of their own.
 */
#include "script/commands/LuaSructDefine.h"

#include "core/records/Fields.h"

namespace Pv2 {

void LuaSructBase::Fields(Velkor::FieldVisitor& v) {
    v.I32("order", order);
    v.I32("memberType", memberType);
    v.Text("memberName", memberName);
}

void LuaSructDefine::Fields(Velkor::FieldVisitor& v) {
    v.Text("structName", structName);
    v.List16("memberList", memberList);
}

}
