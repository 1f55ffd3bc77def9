#include "engine/script/Binding.h"

#include <map>
#include <memory>
#include <typeindex>

#include "core/text/TypeName.h"
#include "engine/script/LuaState.h"
#include "engine/script/ScriptEngine.h"

namespace engine {
namespace {

/// A class that is registered for scripts. Its Lua table holds the functions. If the class has a constructor, calling
/// the table creates an object.
struct Class {
    std::string name;
    const ScriptType* type;
    int depth;             // number of its base classes
    int table, metatable;  // references into Lua's registry; the metatable is that of the class's objects
};

// Content of a Lua userdata. It either refers to an engine object, or is followed in memory by a value whose class isn't
// derived from `Object`.
struct alignas(std::uint64_t) Box {
    const ScriptType* value = nullptr;  // type of the value; null if the box refers to an object
    ObjectKind kind = ObjectKind::Program;
    Weak<Object> object;
    Strong<Object> owned;

    void* Memory() { return this + 1; }
};

struct Classes {
    std::map<std::type_index, Class> byType;
    std::map<std::type_index, const Class*> nearest;  // nearest registered base class, for classes that aren't registered
    int known = LUA_NOREF;                            // reference to a Lua table: the userdata that scripts hold, by object address
};

Classes& Of(ObjectKind kind) {
    static Classes* const classes = new Classes[2];
    return classes[static_cast<int>(kind)];
}

const char kMark = 0;  // its address is stored in our metatables, so that we recognise our own userdata

Box* BoxOf(lua_State* state, int slot) {
    if (lua_type(state, slot) != LUA_TUSERDATA || !lua_getmetatable(state, slot)) return nullptr;
    lua_rawgeti(state, -1, 1);
    const bool ours = lua_touserdata(state, -1) == &kMark;
    lua_pop(state, 2);
    return ours ? static_cast<Box*>(lua_touserdata(state, slot)) : nullptr;
}

int Collect(lua_State* state) {
    Box* box = static_cast<Box*>(lua_touserdata(state, 1));
    // Lua calls this function before it frees a userdata. In between, a script may get the userdata once more, from a table with weak
    // keys. Without its metatable, it is no longer taken for an object.
    lua_pushnil(state);
    lua_setmetatable(state, 1);
    const lua::Entered entered(state);
    if (box->value) box->value->destroy(box->Memory());
    box->~Box();
    return 0;
}

int Describe(lua_State* state) {
    lua_pushvalue(state, lua_upvalueindex(1));
    return 1;
}

Class& Add(lua_State* state, ObjectKind kind, const std::string& name, const ScriptType& type, const Class* base) {
    Class& made = Of(kind).byType[type.type];
    made = {name, &type, base ? base->depth + 1 : 0, LUA_NOREF, LUA_NOREF};
    Of(kind).nearest.clear();

    lua_newtable(state);  // the class's functions; through its metatable, scripts also find those of the base class
    lua_newtable(state);
    if (base) {
        lua_rawgeti(state, LUA_REGISTRYINDEX, base->table);
        lua_setfield(state, -2, "__index");
    }
    lua_setmetatable(state, -2);

    lua_newtable(state);
    lua_pushlightuserdata(state, const_cast<char*>(&kMark));
    lua_rawseti(state, -2, 1);
    lua_pushvalue(state, -2);
    lua_setfield(state, -2, "__index");
    lua_pushcfunction(state, Collect);
    lua_setfield(state, -2, "__gc");
    lua_pushlstring(state, name.data(), name.size());
    lua_pushcclosure(state, Describe, 1);
    lua_setfield(state, -2, "__tostring");
    lua_pushboolean(state, 0);
    lua_setfield(state, -2, "__metatable");
    made.metatable = luaL_ref(state, LUA_REGISTRYINDEX);
    made.table = luaL_ref(state, LUA_REGISTRYINDEX);
    return made;
}

const Class& ClassOf(Object* object, ObjectKind kind) {
    Classes& classes = Of(kind);
    const std::type_info& type = typeid(*object);
    if (const auto exact = classes.byType.find(type); exact != classes.byType.end()) return exact->second;
    const Class*& nearest = classes.nearest[type];
    if (nearest) return *nearest;
    for (const auto& [index, candidate] : classes.byType) {
        if (candidate.type->isA && candidate.type->isA(object) && (!nearest || candidate.depth > nearest->depth)) nearest = &candidate;
    }
    return *nearest;  // never null, because `Object` is always registered
}

ScriptValue Table(const char* name) {
    ScriptValue table = ScriptEngine::Global(name);
    if (table.IsNil()) ScriptEngine::SetGlobal(name, table = ScriptValue::NewTable());
    return table;
}

const ScriptCall* s_call = nullptr;

/// Keeps alive the objects that a script's call uses, until the call returns. Otherwise a callback during the call might destroy them.
class HeldObjects {
public:
    HeldObjects() : m_start(All().size()) {}
    ~HeldObjects() {
        while (All().size() > m_start) {
            const Strong<Object> last = std::move(All().back());
            All().pop_back();  // before the object is destroyed, because its destructor may run scripts that add objects here
        }
    }
    HeldObjects(const HeldObjects&) = delete;

    static void Add(Object* object) {
        if (s_call) All().emplace_back(object);
    }

private:
    // The objects of all nested calls. Never destroyed, because scripts may be called at process exit.
    static std::vector<Strong<Object>>& All() {
        static auto& objects = *new std::vector<Strong<Object>>;
        return objects;
    }

    const std::size_t m_start;
};

}

namespace lua {

void OpenClasses(lua_State* state) {
    for (const ObjectKind kind : {ObjectKind::Program, ObjectKind::Engine}) {
        lua_newtable(state);
        lua_newtable(state);
        lua_pushliteral(state, "v");
        lua_setfield(state, -2, "__mode");
        lua_setmetatable(state, -2);
        Of(kind).known = luaL_ref(state, LUA_REGISTRYINDEX);
        Add(state, kind, "Object", ScriptType::Of<Object>(), nullptr);
    }
}

void CloseClasses() {
    for (const ObjectKind kind : {ObjectKind::Program, ObjectKind::Engine}) Of(kind) = {};
}

void PushObject(lua_State* state, Object* object, ObjectKind kind, bool owned) {
    if (!object) return lua_pushnil(state);
    lua_rawgeti(state, LUA_REGISTRYINDEX, Of(kind).known);
    lua_pushlightuserdata(state, object);
    lua_rawget(state, -2);
    Box* box = BoxOf(state, -1);
    if (!box || box->object.Get() != object) {  // the entry may belong to a destroyed object that had the same address
        lua_pop(state, 1);
        box = new (lua_newuserdata(state, sizeof(Box))) Box{nullptr, kind, object, {}};
        lua_rawgeti(state, LUA_REGISTRYINDEX, ClassOf(object, kind).metatable);
        lua_setmetatable(state, -2);
        lua_pushlightuserdata(state, object);
        lua_pushvalue(state, -2);
        lua_rawset(state, -4);
    }
    if (owned) box->owned = object;
    lua_remove(state, -2);
}

bool IsObject(lua_State* state, int slot, ObjectKind kind) {
    const Box* box = BoxOf(state, slot);
    return box && !box->value && box->kind == kind;
}

Object* ObjectAt(lua_State* state, int slot, ObjectKind kind) {
    Object* const object = IsObject(state, slot, kind) ? BoxOf(state, slot)->object.Get() : nullptr;
    if (object) HeldObjects::Add(object);
    return object;
}

}

/// The C functions behind each native function that scripts call. `Answer` catches the exceptions of native code. `Enter` then raises the
/// Lua error, when no destructors are left to run: a Lua error could skip them.
struct ScriptCallEntry {
    static int Enter(lua_State* state) {
        const int results = Answer(state);
        return results >= 0 ? results : lua_error(state);
    }

    // Returns the number of results, or a negative number after an error, whose text is then on top of the stack.
    static int Answer(lua_State* state) {
        const auto& function = *static_cast<const ScriptFunction*>(lua_touserdata(state, lua_upvalueindex(1)));
        const auto* owner = static_cast<const Class*>(lua_touserdata(state, lua_upvalueindex(2)));
        const lua::Entered entered(state);
        const HeldObjects held;
        ScriptCall call(state, static_cast<ObjectKind>(lua_tointeger(state, lua_upvalueindex(3))));
        const ScriptCall* const before = std::exchange(s_call, &call);
        std::optional<std::string> error;
        try {
            if (owner && function.m_form == ScriptFunction::Form::Method) CheckSelf(call, *owner);
            function.m_run(function, call);
        } catch (const ScriptError& failure) {
            error = failure.Calls().empty() ? Located(state, function, owner, failure.what()) : failure.what();
        } catch (const std::exception& failure) {
            error = Located(state, function, owner, failure.what());
        } catch (...) {
            error = Located(state, function, owner, "unknown exception");
        }
        s_call = before;
        if (!error) return call.m_results;
        lua_pushlstring(state, error->data(), error->size());
        return -1;
    }

    static void CheckSelf(const ScriptCall& call, const Class& owner) {
        if (owner.type->isA) {
            Object* const self = call.Self();
            if (self && owner.type->isA(self)) return;
            throw ScriptError("is called as object:function(…), with an object of the class");
        }
        call.BoxAt(1, owner.type->type);
    }

    static std::string Located(lua_State* state, const ScriptFunction& function, const Class* owner, const char* text) {
        luaL_where(state, 1);
        std::string located = lua_tostring(state, -1);
        lua_pop(state, 1);
        if (owner) located += owner->name + (*function.m_name ? ":" : "");
        return located + function.m_name + ": " + text;
    }

    static void Push(lua_State* state, const ScriptFunction& function, const Class* owner, ObjectKind kind) {
        new (lua_newuserdata(state, sizeof function)) ScriptFunction(function);
        lua_pushlightuserdata(state, const_cast<Class*>(owner));
        lua_pushinteger(state, static_cast<lua_Integer>(kind));
        lua_pushcclosure(state, Enter, 3);
    }

    // Adds the function to the Lua table on top of the stack.
    static void Set(lua_State* state, ScriptFunction function, const Class* owner, ObjectKind kind) {
        using Form = ScriptFunction::Form;
        if (function.m_form == Form::Creator) {
            Set(state, In(Form::Constructor, function), owner, kind);
            Set(state, In(Form::Static, function), owner, kind);
        } else if (function.m_form == Form::Constructor) {
            lua_getmetatable(state, -1);
            Push(state, function, owner, kind);
            lua_setfield(state, -2, "__call");
            lua_pop(state, 1);
        } else {
            lua_pushstring(state, function.m_name);
            Push(state, function, owner, kind);
            lua_rawset(state, -3);
        }
    }

    static bool Describes(const ScriptFunction& function) { return function.m_name == std::string_view("__tostring"); }

    static ScriptFunction In(ScriptFunction::Form form, ScriptFunction function) {
        function.m_form = form;
        return function;
    }
};

void lua::PushFunction(lua_State* state, const ScriptFunction& function) {
    ScriptCallEntry::Push(state, function, nullptr, ObjectKind::Program);
}

const ScriptCall& ScriptCall::Current() {
    if (!s_call) throw ScriptError("no script is calling");
    return *s_call;
}

int ScriptCall::Count() const { return lua_gettop(m_state); }

ScriptValue ScriptCall::Value(int slot) const { return lua::ValueAt(m_state, slot); }

Object* ScriptCall::ObjectAt(int slot) const {
    if (Object* object = lua::ObjectAt(m_state, slot, m_kind)) return object;
    return Value(slot).To<Object>(m_kind);  // returns null for nil, and throws for everything else
}

Object* ScriptCall::Self() const {
    const Box* box = BoxOf(m_state, 1);
    if (!box || box->value) return nullptr;
    return ObjectAt(1);
}

void* ScriptCall::BoxAt(int slot, const std::type_info& type) const { return detail::BoxIn(Value(slot), type); }

void ScriptCall::Give(const ScriptValue& result) {
    lua::Push(m_state, result);
    m_results = 1;
}

void ScriptCall::Give(Object* result, bool owned) {
    lua::PushObject(m_state, result, m_kind, owned);
    m_results = 1;
}

void* detail::BoxIn(const ScriptValue& value, const std::type_info& type) {
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua::Push(state, value);
    Box* box = BoxOf(state, -1);
    if (!box || !box->value || box->value->type != type) throw ScriptError("an object of " + Velkor::TypeName(type) + " is needed");
    return box->Memory();
}

ScriptValue detail::MakeBox(const std::type_info& type, std::size_t size, const void* value, void (*copy)(void* to, const void* from)) {
    const auto& classes = Of(ObjectKind::Program).byType;
    lua_State* state = lua::Current();
    const auto known = classes.find(type);
    if (known == classes.end()) throw ScriptError("scripts don't know the class " + Velkor::TypeName(type));
    const lua::StackGuard guard(state);
    Box* box = new (lua_newuserdata(state, sizeof(Box) + size)) Box;
    copy(box->Memory(), value);
    box->value = known->second.type;
    lua_rawgeti(state, LUA_REGISTRYINDEX, known->second.metatable);
    lua_setmetatable(state, -2);
    return lua::ValueAt(state, -1);
}

ScriptValue detail::MakeOwned(Object* object, ObjectKind kind) {
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua::PushObject(state, object, kind, true);
    return lua::ValueAt(state, -1);
}

void ScriptClass::Has(std::initializer_list<ScriptFunction> functions) const {
    const auto* known = static_cast<const Class*>(m_known);
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    for (const ScriptFunction& function : functions) {
        lua_rawgeti(state, LUA_REGISTRYINDEX, ScriptCallEntry::Describes(function) ? known->metatable : known->table);
        ScriptCallEntry::Set(state, function, known, m_kind);
        lua_pop(state, 1);
    }
}

ScriptClass ScriptNamespace::Open(const char* name, const ScriptType& type, const std::type_info& base) const {
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    auto& classes = Of(m_kind).byType;
    auto known = classes.find(type.type);
    if (known == classes.end()) {
        const auto parent = classes.find(base);
        if (parent == classes.end()) throw ScriptError(std::string(name) + ": its base has to be registered first");
        Add(state, m_kind, std::string(m_name) + "." + name, type, type.isA ? &parent->second : nullptr);
        known = classes.find(type.type);
    }
    lua_rawgeti(state, LUA_REGISTRYINDEX, known->second.table);
    Set(name, lua::ValueAt(state, -1));
    return {&known->second, m_kind};
}

void ScriptNamespace::Has(std::initializer_list<ScriptFunction> functions) const {
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua::Push(state, Table(m_name));
    for (const ScriptFunction& function : functions)
        ScriptCallEntry::Set(state, ScriptCallEntry::In(ScriptFunction::Form::Static, function), nullptr, m_kind);
}

void ScriptNamespace::Set(const char* name, const ScriptValue& value) const { Table(m_name).RawSet(name, value); }

}
