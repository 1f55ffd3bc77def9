#pragma once
#include <span>
#include <string_view>

#include "engine/script/Binding.h"
#include "engine/tree/Node.h"

namespace PvMobile {

/// A class of the program that scripts know as `PvMobile.…`.
struct LuaBridge {
    const char* nativeClass;
    void (*registerLua)() = nullptr;
};

/// In the order in which they register: the first script finds them all. Whoever builds a class above this folder fills its row before
/// that:
///     SetLuaBridge<LuaUserApp>("LuaUserApp");
std::span<const LuaBridge> LuaBridges();
void SetLuaBridge(std::string_view nativeClass, void (*registerLua)());
template <class T>
void SetLuaBridge(std::string_view nativeClass) {
    SetLuaBridge(nativeClass, &T::RegisterLua);
}
void RegisterLuaBridges();

/// A text that a script has to give: nil isn't taken for an empty one.
using GivenText = const engine::Required<std::string>&;

/// The one object of a class that scripts drive with `PvMobile.Name.GetInstance():Function(…)`:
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

/// A node that scripts make with `PvMobile.Name.create()` and put into the tree themselves. `Init` may refuse: then they get nil.
template <class T>
engine::ScriptClass OpenLuaNode(const char* name) {
    const engine::ScriptNamespace space("PvMobile");
    const auto opened = space.Class<T, engine::Node>(name);
    opened.Has({engine::Creator("create", [] { return engine::Make<T>(); })});
    return opened;
}

}
