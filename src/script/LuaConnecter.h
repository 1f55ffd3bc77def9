#pragma once
#include <optional>
#include <string>

#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/script/ScriptValue.h"
#include "script/LuaRegistry.h"
#include "script/LuaTarget.h"

namespace engine {
class ClippingNode;
class Layer;
class Node;
}

namespace Pv2 {
using LuaObject = engine::ScriptValue;
}

namespace PvMobile {

/// An argument of the script's current call to a native function. `index` is 1 for the first argument after the object.
struct LuaParameter {
    int index;
    engine::ScriptValue value;
};

/// Connects native code and scripts. Scripts find nodes, events and functions here by name, and native code calls functions of scripts.
/// The first call of `GetInstance` registers the program's own classes for scripts. Main thread only.
class LuaConnecter : public engine::Object {
public:
    using Function = engine::Callback<void(const engine::ScriptValue& argument)>;
    using Returner = engine::Callback<Pv2::LuaObject(const engine::ScriptValue& argument)>;

    static LuaConnecter* GetInstance();

    /// Returns false if there is no such file. Errors of the script are traced.
    bool ExecuteLuaFile(const std::string& path);

    // Make something available to scripts under a name, until the returned registration is destroyed.
    [[nodiscard]] LuaRegistration RegisterNode(const std::string& name, engine::Node* node);
    [[nodiscard]] LuaRegistration RegisterEvent(const std::string& name, engine::Slot handler);
    [[nodiscard]] LuaRegistration RegisterFunction(const std::string& name, Function function);
    [[nodiscard]] LuaRegistration RegisterReturner(const std::string& name, Returner returner);
    engine::Node* GetParentNode(const std::string& name) const;

    // Call a function of a script: function(argument), target:function(argument) or object.target:function(argument). If the function
    // doesn't exist or fails, this is traced, and the result is nil.
    engine::ScriptValue TryLuaCall(const LuaTarget& target, const engine::ScriptValue& argument = {});
    engine::ScriptValue TryLuaCall(const std::string& target, const std::string& function, const engine::ScriptValue& argument = {});
    /// Like `TryLuaCall`, but returns nullopt if the function doesn't exist or fails.
    std::optional<engine::ScriptValue> TryLuaRun(const LuaTarget& target, const engine::ScriptValue& argument);

    // Like `TryLuaCall`, but an error in the script is thrown as an `engine::ScriptError`.
    engine::ScriptValue LuaReturnCall(const std::string& function, const engine::ScriptValue& argument);
    engine::ScriptValue LuaReturnCall(const std::string& target, const std::string& function, const engine::ScriptValue& argument);
    engine::ScriptValue LuaReturnCall(const std::string& object, const std::string& target, const std::string& function,
                                      const engine::ScriptValue& argument);
    engine::ScriptValue LuaReturnCall(const LuaTarget& target, const engine::ScriptValue& argument);
    template <class... Names>
    void LuaFunctionCall(const Names&... namesAndArgument) {
        LuaReturnCall(namesAndArgument...);
    }
    /// Calls a global function, if it exists. Its argument is `object`, or nil if that is null. Errors are traced.
    void LuaEventCall(const std::string& name, engine::Object* object);

    void AddChildToTarget(const std::string& target, engine::Node* node, int zOrder, const std::string& name);
    void AddChildToTarget(const std::string& target, engine::Node* node, int zOrder, int tag);

    // Functions that scripts call. `name` is the registered name. Exceptions of the registered function are traced.
    void OnLuaEvent(const std::string& name, const engine::ScriptValue& sender);
    void OnLuaFunction(const std::string& name, const engine::ScriptValue& argument);
    engine::ScriptValue OnLuaReturner(const std::string& name, const engine::ScriptValue& argument);

    // Convert an argument that must be a node of the script module `engine`. Return null if the argument is nil. If it has the wrong type,
    // trace that and return null, too. Throw a ScriptError if the node has been destroyed.
    static engine::Node* ConvertNode(const LuaParameter& parameter);
    static engine::ClippingNode* ConvertClippingNode(const LuaParameter& parameter);
    static engine::Layer* ConvertLayer(const LuaParameter& parameter);
    static engine::Vec2 ConvertVec2(const engine::ScriptValue& table);  // {x, y}
    static engine::Size ConvertSize(const engine::ScriptValue& table);  // {width, height}

private:
    void RegisterLua();

    int m_state = 0;  // number of the Lua state in which the native classes are registered; a new Lua state needs them again
    LuaRegistry<engine::Weak<engine::Node>> m_nodes{"Node"};
    LuaRegistry<engine::Slot> m_events{"Event"};
    LuaRegistry<Function> m_functions{"Function"};
    LuaRegistry<Returner> m_returners{"Returner"};
};

}
