#include "script/LuaTarget.h"

#include "core/records/Fields.h"

namespace PvMobile {

void LuaTarget::Fields(Velkor::FieldVisitor& v) {
    v.Text("object", object);
    v.Text("target", target);
    v.Text("func", func);
}

}
