#pragma once
#include "engine/Callback.h"
#include "engine/script/Binding.h"
#include "engine/tree/Node.h"

namespace engine::module {

/// Registers the script module `engine`, with which scripts draw pages. Most functions have the same names and parameters as in C++. But a
/// script passes a point or a size as two numbers, and a Lua function as a callback.
void Register();

const ScriptNamespace& Space();  // the module's global table, `engine`

/// A script's function that belongs to a node, for example a click handler. It is released when the node is cleaned up. Otherwise a
/// function that refers to its own page could keep the page alive for ever.
class Handler {
public:
    Handler() = default;
    Handler(Node& node, const std::string& key, const ScriptValue& function);
    template <class... Args>
    ScriptValue operator()(const Args&... args) const {
        const auto function = m_function.lock();
        return function ? function->TryCall(args...) : ScriptValue();
    }

private:
    std::weak_ptr<ScriptValue> m_function;
};

/// Returns a callback that calls the script's function with the sender. Returns an empty callback if `function` is nil.
Slot OnClickOf(Node& node, const ScriptValue& function);
inline ScriptValue Reference(Object* object) { return ScriptValue(object, ObjectKind::Engine); }

void RegisterNodes();
void RegisterActions();
void RegisterEvents();
void RegisterControls();
void RegisterJson();

}
