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

/// An argument of the script's call that is being answered: its place, not counting the object, and its value.
struct LuaParameter {
    int index;
    engine::ScriptValue value;
};

/// The switchboard between native code and scripts: named nodes, events and functions that scripts reach, and calls into scripts.
/// The first use registers every class that scripts know. Main thread only.
class LuaConnecter : public engine::Object {
public:
    using Function = engine::Callback<void(const engine::ScriptValue& argument)>;
    using Returner = engine::Callback<Pv2::LuaObject(const engine::ScriptValue& argument)>;

    static LuaConnecter* GetInstance();

    /// Says whether there is such a file; its errors are traced.
    bool ExecuteLuaFile(const std::string& path);

    // What scripts reach by name, as long as the registration is kept.
    [[nodiscard]] LuaRegistration RegisterNode(const std::string& name, engine::Node* node);
    [[nodiscard]] LuaRegistration RegisterEvent(const std::string& name, engine::Slot handler);
    [[nodiscard]] LuaRegistration RegisterFunction(const std::string& name, Function function);
    [[nodiscard]] LuaRegistration RegisterReturner(const std::string& name, Returner returner);
    engine::Node* GetParentNode(const std::string& name) const;

    // Calls a script's function: a global one, target:function(argument) or object.target:function(argument). What is missing is traced
    // and gives nil. For callers that must go on whatever the script does: an error is traced and gives nil.
    engine::ScriptValue TryLuaCall(const LuaTarget& target, const engine::ScriptValue& argument = {});
    engine::ScriptValue TryLuaCall(const std::string& target, const std::string& function, const engine::ScriptValue& argument = {});
    /// The same for callers that must know: none when it is missing or has failed.
    std::optional<engine::ScriptValue> TryLuaRun(const LuaTarget& target, const engine::ScriptValue& argument);

    // The same for callers that handle a script's error themselves: it comes as an `engine::ScriptError`.
    engine::ScriptValue LuaReturnCall(const std::string& function, const engine::ScriptValue& argument);
    engine::ScriptValue LuaReturnCall(const std::string& target, const std::string& function, const engine::ScriptValue& argument);
    engine::ScriptValue LuaReturnCall(const std::string& object, const std::string& target, const std::string& function,
                                      const engine::ScriptValue& argument);
    engine::ScriptValue LuaReturnCall(const LuaTarget& target, const engine::ScriptValue& argument);
    template <class... Names>
    void LuaFunctionCall(const Names&... namesAndArgument) {
        LuaReturnCall(namesAndArgument...);
    }
    /// Calls the global function, if there is one, with the object or nil. Errors are traced.
    void LuaEventCall(const std::string& name, engine::Object* object);

    void AddChildToTarget(const std::string& target, engine::Node* node, int zOrder, const std::string& name);
    void AddChildToTarget(const std::string& target, engine::Node* node, int zOrder, int tag);

    // What scripts call
    void OnLuaEvent(const std::string& name, const engine::ScriptValue& sender);
    void OnLuaFunction(const std::string& name, const engine::ScriptValue& argument);
    engine::ScriptValue OnLuaReturner(const std::string& name, const engine::ScriptValue& argument);

    // Nodes of the module `engine` among the arguments of a script's call. Null for nil and, with a warning, for anything else.
    static engine::Node* ConvertNode(const LuaParameter& parameter);
    static engine::ClippingNode* ConvertClippingNode(const LuaParameter& parameter);
    static engine::Layer* ConvertLayer(const LuaParameter& parameter);
    static engine::Vec2 ConvertVec2(const engine::ScriptValue& table);  // {x, y}
    static engine::Size ConvertSize(const engine::ScriptValue& table);  // {width, height}

private:
    void RegisterLua();

    int m_state = 0;  // of the scripts that know the classes
    LuaRegistry<engine::Weak<engine::Node>> m_nodes{"Node"};
    LuaRegistry<engine::Slot> m_events{"Event"};
    LuaRegistry<Function> m_functions{"Function"};
    LuaRegistry<Returner> m_returners{"Returner"};
};

}
