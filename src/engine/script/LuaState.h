#pragma once
#include <lua.hpp>
#include <string>

#include "engine/script/Binding.h"
#include "engine/script/ScriptValue.h"

// Shared by the sources of the script engine. Other code should use `ScriptEngine` and `ScriptValue`.
// Lua errors must not pass through C++ frames. So outside of `lua_pcall`, call only Lua functions that raise no errors.
namespace engine::lua {

/// Returns the state in which a script is calling native code: the main state or a coroutine's. Returns the main state if no script is
/// calling, and opens it if it isn't open.
lua_State* Current();
/// True if the main state with this number (see `ScriptEngine::Open`) is still open.
bool IsOpen(int number);
/// Frees a reference in the registry of the main state with this number. May be called on any thread.
void Drop(int reference, int number);

/// While this object exists, `Current` returns its state.
class Entered {
public:
    explicit Entered(lua_State* state);
    ~Entered();
    Entered(const Entered&) = delete;

private:
    lua_State* m_before;
};

/// When this object is destroyed, it removes the values that were pushed on the Lua stack since it was created.
class StackGuard {
public:
    explicit StackGuard(lua_State* state) : m_state(state), m_top(lua_gettop(state)) {}
    ~StackGuard() { lua_settop(m_state, m_top); }
    StackGuard(const StackGuard&) = delete;

private:
    lua_State* m_state;
    int m_top;
};

/// Calls the function that was pushed before its `arguments` values, and replaces all of them with the results. Throws a ScriptError if
/// the script fails.
void Call(lua_State* state, int arguments, int results);

void Push(lua_State* state, const ScriptValue& value);
ScriptValue ValueAt(lua_State* state, int slot);

// Functions for native classes and objects in Lua, defined in Binding.cpp.
void OpenClasses(lua_State* state);
void CloseClasses();
void PushFunction(lua_State* state, const ScriptFunction& function);
void PushObject(lua_State* state, Object* object, ObjectKind kind, bool owned = false);
bool IsObject(lua_State* state, int slot, ObjectKind kind);  // also true if the object has been destroyed
/// Returns null if the object has been destroyed, or if the slot holds no object of this kind. During a script's call of native code, the
/// object is kept alive until the call returns.
Object* ObjectAt(lua_State* state, int slot, ObjectKind kind);

}
