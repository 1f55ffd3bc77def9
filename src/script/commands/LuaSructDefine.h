#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace Velkor {
class FieldVisitor;
}

// How scripts describe the content of a command.
namespace Pv2 {

/// The type of a member in the wire format. Numbers are little-endian. Texts and counted arrays begin with a 16-bit count.
enum LuaSructType : std::int32_t {
    LUA_TYPE_STRUCT = 0,
    LUA_TYPE_BOOL = 1,
    LUA_TYPE_SHORT = 2,
    LUA_TYPE_INT = 3,
    LUA_TYPE_UINT = 4,
    LUA_TYPE_UCHAR = 5,
    LUA_TYPE_USHORT = 6,
    LUA_TYPE_DOUBLE = 7,
    LUA_TYPE_FLOAT = 8,
    LUA_TYPE_STRING = 9,
    LUA_TYPE_WSTRING = 10,
    LUA_TYPE_UINT_ALIAS = 11,
    LUA_TYPE_UCHAR_ALIAS = 12,
    LUA_TYPE_DATETIME = 13,
    LUA_TYPE_SUB_COMMAND = 31,

    // Counted arrays, in the order of the codes 0 to 10.
    LUA_TYPE_STRUCT_ARRAY = 50,
    LUA_TYPE_BOOL_ARRAY,
    LUA_TYPE_SHORT_ARRAY,
    LUA_TYPE_INT_ARRAY,
    LUA_TYPE_UINT_ARRAY,
    LUA_TYPE_UCHAR_ARRAY,
    LUA_TYPE_USHORT_ARRAY,
    LUA_TYPE_DOUBLE_ARRAY,
    LUA_TYPE_FLOAT_ARRAY,
    LUA_TYPE_STRING_ARRAY,
    LUA_TYPE_WSTRING_ARRAY,

    // Fixed arrays, in the order of the codes 0 to 10. The script knows how many elements they have. They can only be received.
    LUA_TYPE_FIXED_STRUCT_ARRAY = 65,
    LUA_TYPE_FIXED_BOOL_ARRAY,
    LUA_TYPE_FIXED_SHORT_ARRAY,
    LUA_TYPE_FIXED_INT_ARRAY,
    LUA_TYPE_FIXED_UINT_ARRAY,
    LUA_TYPE_FIXED_UCHAR_ARRAY,
    LUA_TYPE_FIXED_USHORT_ARRAY,
    LUA_TYPE_FIXED_DOUBLE_ARRAY,
    LUA_TYPE_FIXED_FLOAT_ARRAY,
    LUA_TYPE_FIXED_STRING_ARRAY,
    LUA_TYPE_FIXED_WSTRING_ARRAY,

    LUA_TYPE_SEQUENCE = 81,  // a part of a list that may be too long for one command
};

/// One member of a structure.
struct LuaSructBase {
    std::int32_t order = 0;  // not used: members are in the order of the list
    LuaSructType memberType = LUA_TYPE_STRUCT;
    std::string memberName;

    void Fields(Velkor::FieldVisitor& v);
};

/// A script's description of a structure.
struct LuaSructDefine {
    std::string structName;  // also the name of the global table that describes it
    std::vector<LuaSructBase> memberList;

    void Fields(Velkor::FieldVisitor& v);
};

}
