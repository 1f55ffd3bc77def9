#pragma once
#include "engine/script/ScriptValue.h"
#include "script/commands/LuaSructDefine.h"

namespace Pv2 {
class Command;
}

// What writing and reading of scripts' commands share.
namespace PvMobile {

/// One kind of single value, both ways. Both throw what doesn't fit.
struct LuaScalar {
    engine::ScriptValue (*read)(const Pv2::Command& from);
    void (*write)(Pv2::Command& to, const engine::ScriptValue& value);
};
const LuaScalar* FindLuaScalar(int code);  // null: it is no single value

/// The code of an array's elements; -1 when the code is no array of that kind.
int CountedElement(int code);
int FixedElement(int code);

/// One level of structures or commands inside each other. Too many throw: a structure or table may hold itself.
class LuaNesting {
public:
    explicit LuaNesting(int& depth);
    ~LuaNesting() { --m_depth; }
    LuaNesting(const LuaNesting&) = delete;

private:
    int& m_depth;
};

}
