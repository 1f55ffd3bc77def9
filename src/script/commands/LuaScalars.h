#pragma once
#include "engine/script/ScriptValue.h"
#include "script/commands/LuaSructDefine.h"

namespace Pv2 {
class Command;
}

// Helpers that LuaCommandReader and LuaCommandWriter share.
namespace PvMobile {

/// Reads and writes one type of single value. `read` throws if too few bytes are left, `write` if the value has the wrong kind or the
/// command is full.
struct LuaScalar {
    engine::ScriptValue (*read)(const Pv2::Command& from);
    void (*write)(Pv2::Command& to, const engine::ScriptValue& value);
};
const LuaScalar* FindLuaScalar(int code);  // null if `code` isn't a single value

// Convert the type code of an array to that of its elements. `CountedElement` is for arrays that are sent with their count, `FixedElement`
// for those whose size the script knows. For any other `code`, they return -1.
int CountedElement(int code);
int FixedElement(int code);

/// Counts one level of nested structures or commands. Throws above 100 levels, since a structure might contain itself.
class LuaNesting {
public:
    explicit LuaNesting(int& depth);
    ~LuaNesting() { --m_depth; }
    LuaNesting(const LuaNesting&) = delete;

private:
    int& m_depth;
};

}
