/*
 * Holds the conversions between single wire values and script values in one table, and the
 * arithmetic that maps array codes to element codes. LuaCommandReader and the command writer look
 * up an entry by type code and call its read or write function. Both also use LuaNesting to limit
 * how deep they descend.
 */
#include "script/commands/LuaScalars.h"

#include "core/text/Unicode.h"
#include "core/time/DateTime.h"
#include "engine/script/Binding.h"
#include "net/Command.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;
using Pv2::Command;

constexpr int kDeepest = 100;

template <class T>
constexpr LuaScalar kNumber = {
    [](const Command& from) { return ScriptValue(from.ReadContent<T>()); },
    [](Command& to, const ScriptValue& value) { to.WriteContent(engine::FromScript<T>(value)); },
};
constexpr LuaScalar kText = {
    [](const Command& from) { return ScriptValue(from.ReadContent<std::string>()); },
    [](Command& to, const ScriptValue& value) { to.WriteContent(value.ToText()); },
};
constexpr LuaScalar kWideText = {
    [](const Command& from) { return ScriptValue(Velkor::NarrowString(from.ReadContent<std::wstring>())); },
    [](Command& to, const ScriptValue& value) {
        // Scripts get the elements of a received LUA_TYPE_FIXED_WSTRING_ARRAY as objects, and may send them back.
        const bool isWide = value.GetKind() == ScriptValue::Kind::Object;
        // Objects are converted back directly; a value of another kind is taken as text and
        // widened, the reverse of the read function above.
        to.WriteContent(isWide ? engine::FromScript<std::wstring>(value) : Velkor::WidenString(value.ToText()));
    },
};
constexpr LuaScalar kDateTime = {
    [](const Command& from) { return ScriptValue(from.ReadContent<Velkor::DateTime>().ToString()); },
    [](Command& to, const ScriptValue& value) { to.WriteContent(Velkor::DateTime::Parse(value.ToText())); },
};

// In the order of LuaSructType, from LUA_TYPE_BOOL to LUA_TYPE_DATETIME.
// clang-format off
constexpr LuaScalar kScalars[] = {
    kNumber<bool>,
    kNumber<std::int16_t>,
    kNumber<std::int32_t>,
    kNumber<std::uint32_t>,
    kNumber<std::uint8_t>,
    kNumber<std::uint16_t>,
    kNumber<double>,
    kNumber<float>,
    kText,
    kWideText,
    kNumber<std::uint32_t>,
    kNumber<std::uint8_t>,
    kDateTime,
};
// Checks the number of entries, 13 - 1 + 1 = 13, but not their order, which must be kept by hand.
static_assert(std::size(kScalars) == Pv2::LUA_TYPE_DATETIME - Pv2::LUA_TYPE_BOOL + 1);
// clang-format on

int ElementOf(int code, int firstArray) {
    // With firstArray 50, code 53 gives 3 and code 60 gives 10, while 61 gives -1.
    return code >= firstArray && code <= firstArray + Pv2::LUA_TYPE_WSTRING ? code - firstArray : -1;
}

}

const LuaScalar* FindLuaScalar(int code) {
    return code >= Pv2::LUA_TYPE_BOOL && code <= Pv2::LUA_TYPE_DATETIME ? &kScalars[code - Pv2::LUA_TYPE_BOOL] : nullptr;
}

int CountedElement(int code) { return ElementOf(code, Pv2::LUA_TYPE_STRUCT_ARRAY); }
int FixedElement(int code) { return ElementOf(code, Pv2::LUA_TYPE_FIXED_STRUCT_ARRAY); }

LuaNesting::LuaNesting(int& depth) : m_depth(depth) {
    // Throws before the increment: the destructor doesn't run after a failed constructor, so an
    // increment made earlier would never be undone.
    if (depth >= kDeepest) throw engine::ScriptError("structures or commands lie more than 100 levels deep");
    ++depth;
}

}
