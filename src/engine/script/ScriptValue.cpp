/*
 * Carries values between C++ and Lua. Flags, numbers and texts are copied into `m_value`, while
 * tables, functions and objects stay in Lua's registry and are held through a shared `Reference`.
 * Most operations push the value on the stack of the current Lua state, work there, and read the
 * result back with `lua::ValueAt`, while a `StackGuard` restores the stack even if a ScriptError
 * is thrown. Access that may run a metamethod goes through `lua::Call`. A reference counts only
 * while the state it came from is open, so `GetKind` has to be asked before its registry place is
 * used.
 */
#include "engine/script/ScriptValue.h"

#include <cmath>

#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/script/LuaState.h"
#include "engine/script/ScriptEngine.h"

namespace engine {

// Keeps one Lua value alive in the registry. Copies of a ScriptValue share it, and the last one to
// go frees the place.
struct ScriptValue::Reference {
    // `luaL_ref` pops the value on top of the stack, so the caller must push it first. Coroutines
    // share the main state's registry, so `Drop` can free the place through the main state.
    Reference(lua_State* state, Kind k) : kind(k), number(ScriptEngine::Open()), place(luaL_ref(state, LUA_REGISTRYINDEX)) {}
    ~Reference() { lua::Drop(place, number); }
    Reference(const Reference&) = delete;

    Kind kind;
    int number, place;  // number of the Lua state; reference into its registry
};

class ScriptValueAccess {
public:
    static void Push(lua_State* state, const ScriptValue& value) {
        switch (value.GetKind()) {
            case ScriptValue::Kind::Nil:
                return lua_pushnil(state);
            case ScriptValue::Kind::Bool:
                return lua_pushboolean(state, std::get<bool>(value.m_value));
            case ScriptValue::Kind::Number:
                return lua_pushnumber(state, std::get<double>(value.m_value));
            case ScriptValue::Kind::Text: {
                const auto& text = std::get<std::string>(value.m_value);
                return lua_pushlstring(state, text.data(), text.size());
            }
            // A reference into a closed state has the kind Nil and was handled above. Its place is
            // therefore never looked up in a newer state, where it could belong to another value.
            default:
                lua_rawgeti(state, LUA_REGISTRYINDEX, std::get<std::shared_ptr<const ScriptValue::Reference>>(value.m_value)->place);
        }
    }

    static ScriptValue At(lua_State* state, int slot) {
        using Kind = ScriptValue::Kind;
        ScriptValue value;
        switch (lua_type(state, slot)) {
            // A slot above the top of the stack, such as an argument that wasn't passed, reads as
            // nil.
            case LUA_TNONE:
            case LUA_TNIL:
                return {};
            case LUA_TBOOLEAN:
                return lua_toboolean(state, slot) != 0;
            case LUA_TNUMBER:
                return lua_tonumber(state, slot);
            case LUA_TSTRING: {
                // Lua texts may contain zero bytes, so the size is taken from Lua.
                std::size_t size = 0;
                const char* text = lua_tolstring(state, slot, &size);
                return std::string(text, size);
            }
            case LUA_TTABLE:
                return Refer(state, slot, Kind::Table);
            case LUA_TFUNCTION:
                return Refer(state, slot, Kind::Function);
            case LUA_TUSERDATA:
                return Refer(state, slot, Kind::Object);
            default:
                return Refer(state, slot, Kind::Other);
        }
    }

private:
    static ScriptValue Refer(lua_State* state, int slot, ScriptValue::Kind kind) {
        ScriptValue value;
        // Pushes a copy for `luaL_ref` to pop, so the stack ends as it was and the value stays in
        // its slot.
        lua_pushvalue(state, slot);
        value.m_value = std::make_shared<const ScriptValue::Reference>(state, kind);
        return value;
    }
};

namespace lua {

void Push(lua_State* state, const ScriptValue& value) { ScriptValueAccess::Push(state, value); }
ScriptValue ValueAt(lua_State* state, int slot) { return ScriptValueAccess::At(state, slot); }

}

namespace {

const char* NameOf(ScriptValue::Kind kind) {
    // In the order of `Kind`, whose value is the index here.
    static constexpr const char* kNames[] = {"nil", "a flag", "a number", "a text", "a table", "a function", "an object", "another kind"};
    return kNames[static_cast<int>(kind)];
}

// Metatables may run scripts, which may fail. So these functions are run by `lua::Call`, which catches Lua errors.
int Index(lua_State* state) {
    // Slot 1 holds the table or object and slot 2 the key, which the result replaces.
    lua_gettable(state, 1);
    return 1;
}
int SetIndex(lua_State* state) {
    lua_settable(state, 1);
    return 0;
}

// Pushes the table. Returns true if it has no metatable.
bool PushTable(lua_State* state, const ScriptValue& table) {
    const ScriptValue::Kind kind = table.GetKind();
    if (kind != ScriptValue::Kind::Table && kind != ScriptValue::Kind::Object)
        throw ScriptError(std::string("a table is needed, not ") + NameOf(kind));
    lua::Push(state, table);
    // Without a metatable nothing is pushed, so the table stays on top. An object gives false even
    // then, because raw access works only on tables.
    if (!lua_getmetatable(state, -1)) return kind == ScriptValue::Kind::Table;
    lua_pop(state, 1);
    return false;
}

void PushKey(lua_State* state, const ScriptValue& key) {
    // Lua raises an error when nil or NaN is used as a key for writing. `lua_rawset` is called
    // outside `lua_pcall`, so this has to be caught before.
    if (key.IsNil() || (key.GetKind() == ScriptValue::Kind::Number && std::isnan(key.ToNumber()))) throw ScriptError("this can't be a key");
    lua::Push(state, key);
}

}

ScriptValue::ScriptValue(Object* object, ObjectKind kind) {
    if (!object) return;
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua::PushObject(state, object, kind);
    *this = lua::ValueAt(state, -1);
}

ScriptValue ScriptValue::NewTable(std::initializer_list<Field> fields) {
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua_createtable(state, 0, static_cast<int>(fields.size()));
    for (const auto& [name, value] : fields) {
        lua_pushlstring(state, name.data(), name.size());
        lua::Push(state, value);
        // Pops the key and the value, which leaves the table on top for the next field. If a name
        // occurs twice, the later value wins.
        lua_rawset(state, -3);
    }
    return lua::ValueAt(state, -1);
}

ScriptValue::Kind ScriptValue::GetKind() const {
    // The first four alternatives of `m_value` are in the order of `Kind`; the fifth is the
    // reference, which knows its own kind.
    if (m_value.index() < 4) return static_cast<Kind>(m_value.index());
    const auto& reference = std::get<std::shared_ptr<const Reference>>(m_value);
    // After state 1 is closed, the open number is 0 and later 2, so a reference with number 1 is
    // nil from then on.
    return lua::IsOpen(reference->number) ? reference->kind : Kind::Nil;
}

void ScriptValue::RaiseKind(const char* needed) const { throw ScriptError(std::string(needed) + " is needed, not " + NameOf(GetKind())); }

bool ScriptValue::ToBool() const {
    const bool* flag = std::get_if<bool>(&m_value);
    // As in Lua, only false and nil count as false; 0 and an empty text are true.
    return flag ? *flag : !IsNil();
}

double ScriptValue::ToNumber() const {
    if (const double* number = std::get_if<double>(&m_value)) return *number;
    if (GetKind() != Kind::Text) RaiseKind("a number");
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua::Push(state, *this);
    // Lua decides which texts are numbers: "0x10" gives 16, but "ten" raises the error.
    if (!lua_isnumber(state, -1)) RaiseKind("a number");
    return lua_tonumber(state, -1);
}

std::int64_t ScriptValue::ToInteger() const {
    const double number = ToNumber();
    // The limits are -2^63 and 2^63, both excluded, since casting a double outside the range of
    // the integer is undefined. The test is negated so that NaN, which fails each comparison, is
    // refused too.
    if (!(number > -9223372036854775808.0 && number < 9223372036854775808.0)) throw ScriptError("a number of a usual size is needed");
    // Drops the fraction: 2.7 becomes 2, and -2.7 becomes -2.
    return static_cast<std::int64_t>(number);
}

std::string ScriptValue::ToText() const {
    if (const std::string* text = std::get_if<std::string>(&m_value)) return *text;
    // Gives whole numbers without a fraction, so 3.0 becomes "3". Beyond 14 digits the text is
    // rounded.
    if (const double* number = std::get_if<double>(&m_value)) return Velkor::Sprintf("%.14g", *number);
    RaiseKind("a text");
}

bool ScriptValue::IsObject(ObjectKind kind) const {
    if (GetKind() != Kind::Object) return false;
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua::Push(state, *this);
    return lua::IsObject(state, -1, kind);
}

Object* ScriptValue::ToObject(ObjectKind kind) const {
    if (IsNil()) return nullptr;
    if (!IsObject(kind)) RaiseKind("an object");
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua::Push(state, *this);
    Object* object = lua::ObjectAt(state, -1, kind);
    // `IsObject` is also true for a destroyed object, so this is a separate error. A null result
    // thus always means that the value was nil.
    if (!object) throw ScriptError("the object is gone");
    return object;
}

ScriptValue ScriptValue::Get(const ScriptValue& key) const {
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    if (PushTable(state, *this)) {
        lua::Push(state, key);
        // Raw access can't run a metamethod, so it needs no protected call. A nil key simply finds
        // nil.
        lua_rawget(state, -2);
    } else {
        lua_pushcfunction(state, Index);
        // Moves the function below the table. With the key on top, the stack has the order that
        // `lua::Call` expects: function, table, key.
        lua_insert(state, -2);
        lua::Push(state, key);
        lua::Call(state, 2, 1);
    }
    return lua::ValueAt(state, -1);
}

void ScriptValue::Set(const ScriptValue& key, const ScriptValue& value) const {
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    const bool plain = PushTable(state, *this);
    if (!plain) {
        lua_pushcfunction(state, SetIndex);
        lua_insert(state, -2);
    }
    // The key must be pushed before the value, as both ways of writing expect. A nil value removes
    // the field.
    PushKey(state, key);
    lua::Push(state, value);
    if (plain)
        lua_rawset(state, -3);
    else
        lua::Call(state, 3, 0);
}

// Writes past any `__newindex` of the table, so no script runs. Objects are refused.
void ScriptValue::RawSet(const ScriptValue& key, const ScriptValue& value) const {
    if (GetKind() != Kind::Table) RaiseKind("a table");
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua::Push(state, *this);
    PushKey(state, key);
    lua::Push(state, value);
    lua_rawset(state, -3);
}

int ScriptValue::Length() const {
    if (IsNil()) return 0;
    if (GetKind() != Kind::Table) RaiseKind("a table");
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua::Push(state, *this);
    // Ignores metamethods. If the list has gaps, Lua may return the index before any of them.
    return static_cast<int>(lua_objlen(state, -1));
}

ScriptValue ScriptValue::CallWith(std::span<const ScriptValue> arguments) const {
    if (IsNil()) return {};  // the script engine may have been closed
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua::Push(state, *this);
    for (const ScriptValue& argument : arguments) lua::Push(state, argument);
    // Asks for exactly one result: further ones are dropped, and a missing one becomes nil. A
    // value that can't be called ends in a ScriptError.
    lua::Call(state, static_cast<int>(arguments.size()), 1);
    return lua::ValueAt(state, -1);
}

ScriptValue ScriptValue::TryCallWith(std::span<const ScriptValue> arguments) const {
    try {
        return CallWith(arguments);
    } catch (const ScriptError& error) {
        Velkor::Trace::Report("WARNING", "ScriptValue::TryCall", error.what()).Info("%s", error.Calls());
        // The caller can't tell this nil from one that the script returned; only the log shows the
        // failure.
        return {};
    }
}

}
