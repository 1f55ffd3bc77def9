/*
 * Connects native code and Lua in both directions. For calls into Lua, the Find overloads resolve
 * a global function or one in a table, and the resulting Method is called with or without
 * protection from script errors. For calls from Lua, native code registers nodes, events,
 * functions and returners by name, and the OnLua methods look them up and run them. Exceptions
 * from those handlers are caught and traced, so that they don't unwind into the script engine. The
 * Convert methods turn a script's arguments into engine types.
 */
#include "script/LuaConnecter.h"

#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "engine/script/Binding.h"
#include "engine/script/ScriptEngine.h"
#include "engine/system/Developer.h"
#include "engine/system/Files.h"
#include "engine/tree/ClippingNode.h"
#include "engine/tree/Layer.h"
#include "script/LuaBridges.h"

namespace PvMobile {

using engine::ScriptValue;
using Velkor::Trace::WriteInfo;
using Velkor::Trace::WriteWarning;

// Opens the script engine on each call and compares its state with the one served last. A new
// state knows none of the native classes, so everything is registered again, while the names
// registered by native code stay in the instance.
LuaConnecter* LuaConnecter::GetInstance() {
    static LuaConnecter* const instance = new LuaConnecter;
    if (const int state = engine::ScriptEngine::Open(); instance->m_state != state) {
        // Stored before the registration starts, so that a GetInstance call made during it sees a
        // known state and doesn't register everything a second time.
        instance->m_state = state;
        instance->RegisterLua();
        RegisterLuaBridges();
    }
    return instance;
}

// The result tells only whether the file exists; what the script itself returned isn't passed on.
bool LuaConnecter::ExecuteLuaFile(const std::string& path) {
    if (!engine::Files::Exists(path)) return false;
    engine::ScriptEngine::Run(path);
    return true;
}

// Nodes, events, functions and returners are kept in separate registries, so the same name can
// stand for one of each.
LuaRegistration LuaConnecter::RegisterNode(const std::string& name, engine::Node* node) { return m_nodes.Register(name, node); }
LuaRegistration LuaConnecter::RegisterEvent(const std::string& name, engine::Slot handler) {
    return m_events.Register(name, std::move(handler));
}
LuaRegistration LuaConnecter::RegisterFunction(const std::string& name, Function function) {
    return m_functions.Register(name, std::move(function));
}
LuaRegistration LuaConnecter::RegisterReturner(const std::string& name, Returner returner) {
    return m_returners.Register(name, std::move(returner));
}
engine::Node* LuaConnecter::GetParentNode(const std::string& name) const { return m_nodes.Find(name); }

namespace {

/// A function of a script, and the table that it belongs to. If it doesn't exist, `Call` returns nil.
struct Method {
    ScriptValue function, table;

    // With a table, the table goes first as self, as in Lua's table:function(argument). A global
    // function gets the argument alone.
    ScriptValue Call(const ScriptValue& argument) const { return table ? function.Call(table, argument) : function.Call(argument); }
};

// The path serves only the warning. The table is returned even if the field is nil, so callers
// have to test the method's function.
Method FindField(const ScriptValue& table, const std::string& path, const std::string& function) {
    const ScriptValue field = table.Get(function);
    if (!field) WriteWarning("Can't Find Lua Function %s:%s !!", path, function);
    return {field, table};
}

Method Find(const std::string& function) {
    const ScriptValue global = engine::ScriptEngine::Global(function);
    if (!global) WriteWarning("Can't Find Lua Function %s !!", function);
    return {global, {}};
}

Method Find(const std::string& target, const std::string& function) {
    const ScriptValue table = engine::ScriptEngine::Global(target);
    if (table) return FindField(table, target, function);
    WriteWarning("Can't Find Lua Target %s !!", target);
    return {};
}

// Resolves one level at a time, so that the warning names the first part that doesn't exist: for
// A.B.F that is A, then A.B, then A.B:F.
Method Find(const std::string& object, const std::string& target, const std::string& function) {
    const ScriptValue outer = engine::ScriptEngine::Global(object);
    if (!outer) {
        WriteWarning("Can't Find Lua Object %s !!", object);
        return {};
    }
    const ScriptValue table = outer.Get(target);
    if (table) return FindField(table, object + "." + target, function);
    WriteWarning("Can't Find Lua Target %s.%s !!", object, target);
    return {};
}

// The first part that isn't empty decides how deep the search goes. With only target Lobby and
// func Open, it looks for Open in the global Lobby; with func alone, for a global function. If all
// three are empty, the result is an empty Method without a warning.
Method Find(const LuaTarget& target) {
    if (!target.object.empty()) return Find(target.object, target.target, target.func);
    if (!target.target.empty()) return Find(target.target, target.func);
    return target.func.empty() ? Method() : Find(target.func);
}

}

// An empty optional means that the function wasn't found or raised a script error. A function that
// ran and returned nil gives an optional that holds nil, so callers can tell these cases apart.
std::optional<ScriptValue> LuaConnecter::TryLuaRun(const LuaTarget& target, const ScriptValue& argument) {
    try {
        // The lookup is inside the try block as well, so a script error raised while a table is
        // read is handled like one from the function.
        if (const Method method = Find(target); method.function) return method.Call(argument);
    } catch (const engine::ScriptError& error) {
        Velkor::Trace::Report("WARNING", "TryLuaCall", error.what()).Info("%s", error.Calls());
    }
    return std::nullopt;
}

// Gives up the distinction that TryLuaRun makes: a function that wasn't found, one that failed and
// one that returned nil all give nil.
ScriptValue LuaConnecter::TryLuaCall(const LuaTarget& target, const ScriptValue& argument) {
    return TryLuaRun(target, argument).value_or(ScriptValue());
}

ScriptValue LuaConnecter::TryLuaCall(const std::string& target, const std::string& function, const ScriptValue& argument) {
    return TryLuaCall(LuaTarget{{}, target, function}, argument);
}

// Unlike TryLuaCall, the LuaReturnCall overloads don't catch script errors, so these reach the
// caller. A function that isn't found still only causes a warning and gives nil.
ScriptValue LuaConnecter::LuaReturnCall(const std::string& function, const ScriptValue& argument) { return Find(function).Call(argument); }

ScriptValue LuaConnecter::LuaReturnCall(const std::string& target, const std::string& function, const ScriptValue& argument) {
    return Find(target, function).Call(argument);
}

ScriptValue LuaConnecter::LuaReturnCall(const std::string& object, const std::string& target, const std::string& function,
                                        const ScriptValue& argument) {
    return Find(object, target, function).Call(argument);
}

ScriptValue LuaConnecter::LuaReturnCall(const LuaTarget& target, const ScriptValue& argument) { return Find(target).Call(argument); }

// Looks up the whole name as one global, without splitting it or going through Find, so there is
// no warning from Find if it doesn't exist.
void LuaConnecter::LuaEventCall(const std::string& name, engine::Object* object) {
    engine::ScriptEngine::Global(name).TryCall(ScriptValue(object));
}

// If the target isn't registered or the node is null, nothing is added and the caller learns of it
// only from the trace.
void LuaConnecter::AddChildToTarget(const std::string& target, engine::Node* node, int zOrder, const std::string& name) {
    engine::Node* const parent = GetParentNode(target);
    if (parent && node) return parent->AddChild(node, zOrder, name);
    WriteInfo("LuaConnecter::AddChildToTarget Fail!! Target: %s name: %s ZOrder: %d ", target, name, zOrder);
}

void LuaConnecter::AddChildToTarget(const std::string& target, engine::Node* node, int zOrder, int tag) {
    engine::Node* const parent = GetParentNode(target);
    if (parent && node) return parent->AddChild(node, zOrder, tag);
    WriteInfo("LuaConnecter::AddChildToTarget Fail!! Target: %s Tag: %d ZOrder: %d ", target, tag, zOrder);
}

namespace {

void ReportThrow(const char* function, const char* reason, const std::string& name) {
    Velkor::Trace::Report("WARNING", function, reason).Info("Target: %s", name);
}

}

// The sender's value isn't used, only whether there is one. The object comes from the last
// argument of the current script call, so this has to run during such a call when a sender is
// given.
void LuaConnecter::OnLuaEvent(const std::string& name, const ScriptValue& sender) {
    engine::Object* object = nullptr;
    if (sender) {
        const auto& call = engine::ScriptCall::Current();
        // Arguments are counted from 1, so Value(Count()) is the last one.
        const ScriptValue last = call.Value(call.Count());
        // For an argument of another kind, the object stays null and the handler still runs, so
        // handlers have to expect null.
        if (last.IsObject(engine::ObjectKind::Engine)) object = last.To<engine::Object>(engine::ObjectKind::Engine);
    }
    const engine::Slot handler = m_events.Find(name);
    if (!handler) return engine::TellDeveloper("OnLuaEvent: no event is called " + name);
    // The catcher runs the handler and keeps an exception from leaving it.
    const Velkor::ExceptionCatcher call(handler, object);
    if (call.IsCaught()) ReportThrow("OnLuaEvent", "OnEventCall throws", name);
}

void LuaConnecter::OnLuaFunction(const std::string& name, const ScriptValue& argument) {
    // Held in a local variable, so the function object lasts until the call is over even if its
    // name is unregistered meanwhile.
    const Function function = m_functions.Find(name);
    if (!function) return engine::TellDeveloper("OnLuaFunction: no function is called " + name);
    const Velkor::ExceptionCatcher call(function, argument);
    if (call.IsCaught()) ReportThrow("OnLuaFunction", "OnFunctionCall throws", name);
}

// The script gets nil for an unknown name, for a returner that throws and for one that returns
// nil; only the trace shows the difference.
ScriptValue LuaConnecter::OnLuaReturner(const std::string& name, const ScriptValue& argument) {
    const Returner returner = m_returners.Find(name);
    if (!returner) {
        WriteWarning(" OnLuaReturner Fail!!");
        return {};
    }
    Velkor::ExceptionCatcher call(returner, argument);
    if (!call.IsCaught()) return call.GetResult();
    ReportThrow("OnLuaReturner", "OnLuaReturner throws", name);
    return {};
}

namespace {

// Returns null if the argument is nil, isn't an engine object or is of a class other than T. A nil
// is accepted silently, as a way to pass no node; the other cases leave a warning.
template <class T>
T* Convert(const LuaParameter& parameter, const char* function) {
    if (!parameter.value) return nullptr;
    const auto& call = engine::ScriptCall::Current();
    // The index counts from 0 but Value counts from 1: index 2 needs at least three arguments and
    // reads Value(3).
    if (call.Count() <= parameter.index) {
        WriteWarning("%s Parameter %d Less Than argc %d !!", function, parameter.index, call.Count());
        return nullptr;
    }
    const ScriptValue value = call.Value(parameter.index + 1);
    T* node = nullptr;
    // The kind only says that it is an engine object; the dynamic_cast then checks for the class
    // that the caller wants.
    if (value.IsObject(engine::ObjectKind::Engine)) node = dynamic_cast<T*>(value.To<engine::Object>(engine::ObjectKind::Engine));
    if (!node) WriteWarning("LuaConnecter::%s Fail!!", function);
    return node;
}

}

engine::Node* LuaConnecter::ConvertNode(const LuaParameter& parameter) { return Convert<engine::Node>(parameter, "ConvertNode"); }
engine::ClippingNode* LuaConnecter::ConvertClippingNode(const LuaParameter& parameter) {
    return Convert<engine::ClippingNode>(parameter, "ConvertNode");
}
engine::Layer* LuaConnecter::ConvertLayer(const LuaParameter& parameter) { return Convert<engine::Layer>(parameter, "ConvertLayer"); }
// Reads the given table directly, so unlike the node conversions it doesn't depend on the current
// script call.
engine::Vec2 LuaConnecter::ConvertVec2(const ScriptValue& table) { return engine::FromScript<engine::Vec2>(table); }
engine::Size LuaConnecter::ConvertSize(const ScriptValue& table) { return engine::FromScript<engine::Size>(table); }

}
