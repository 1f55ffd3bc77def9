#pragma once
#include <span>
#include <string_view>

#include "engine/script/Binding.h"
#include "engine/tree/Node.h"

namespace PvMobile {

/// A native class that scripts can use. They find it in the table `PvMobile`.
struct LuaBridge {
    const char* nativeClass;
    void (*registerLua)() = nullptr;
};

/// Returns all `LuaBridge`s, in the order in which they are registered. `src/script` can't include the headers of some
/// of these classes. `bridges/Bridges.cpp` sets the `registerLua` of those, before the first script runs:
///     SetLuaBridge<LuaUserApp>("LuaUserApp");
std::span<const LuaBridge> LuaBridges();
void SetLuaBridge(std::string_view nativeClass, void (*registerLua)());
template <class T>
void SetLuaBridge(std::string_view nativeClass) {
    SetLuaBridge(nativeClass, &T::RegisterLua);
}
void RegisterLuaBridges();

/// A text that a script must pass as an argument: nil is an error, not an empty text.
using GivenText = const engine::Required<std::string>&;

/// Base class for a single object that scripts use as `PvMobile.Name.GetInstance():Function(…)`:
///     class LuaBox : public LuaController<LuaBox> { … static void RegisterLua(); };
///     void LuaBox::RegisterLua() {
///         OpenLuaController<LuaBox>("LuaBox").Has({{"Close", [] { … }}, …});
///     }
template <class T>
class LuaController : public engine::Object {
public:
    static T* GetInstance() {
        static T* const instance = new T;
        return instance;
    }
};

template <class T>
engine::ScriptClass OpenLuaController(const char* name) {
    T::GetInstance();
    const auto opened = engine::ScriptNamespace("PvMobile").Class<T>(name);
    opened.Has({engine::Constructor<T>(), engine::Static("GetInstance", &T::GetInstance)});
    return opened;
}

/// Registers a node class. Scripts create a node with `PvMobile.Name.create()` and add it to the tree themselves. They get nil if the
/// node's `Init` returns false.
template <class T>
engine::ScriptClass OpenLuaNode(const char* name) {
    const engine::ScriptNamespace space("PvMobile");
    const auto opened = space.Class<T, engine::Node>(name);
    opened.Has({engine::Creator("create", [] { return engine::Make<T>(); })});
    return opened;
}

}
