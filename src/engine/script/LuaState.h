#pragma once
#include <lua.hpp>
#include <string>

#include "engine/script/Binding.h"
#include "engine/script/ScriptValue.h"

// What the sources of the script engine share. Nobody else sees Lua.
// Lua's errors must not pass C++ frames: outside of a protected call only functions that can't fail are used.
namespace engine::lua {

/// The state of the script's call that is being answered, else the main one. Opens it when there is none.
lua_State* Current();
/// Whether the state that had this number is still open.
bool IsOpen(int number);
/// Gives up a reference into the registry; from any thread.
void Drop(int reference, int number);

/// Makes the state of a script's call the current one for as long as it is answered.
class Entered {
public:
    explicit Entered(lua_State* state);
    ~Entered();
    Entered(const Entered&) = delete;

private:
    lua_State* m_before;
};

/// Puts the stack back where it was.
class StackGuard {
public:
    explicit StackGuard(lua_State* state) : m_state(state), m_top(lua_gettop(state)) {}
    ~StackGuard() { lua_settop(m_state, m_top); }
    StackGuard(const StackGuard&) = delete;

private:
    lua_State* m_state;
    int m_top;
};

/// Calls the function that lies below its arguments and leaves the results. A script that fails leaves nothing and raises a ScriptError.
void Call(lua_State* state, int arguments, int results);

void Push(lua_State* state, const ScriptValue& value);
ScriptValue ValueAt(lua_State* state, int slot);

// Objects, values and functions in scripts: Binding.cpp
void OpenClasses(lua_State* state);
void CloseClasses();
void PushFunction(lua_State* state, const ScriptFunction& function);
void PushObject(lua_State* state, Object* object, ObjectKind kind, bool owned = false);
bool IsObject(lua_State* state, int slot, ObjectKind kind);  // living or not
/// Null when the object is gone, or the slot holds none of that kind. The script's call that is being answered holds it until it returns.
Object* ObjectAt(lua_State* state, int slot, ObjectKind kind);

}
