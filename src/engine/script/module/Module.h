#pragma once
#include "engine/Callback.h"
#include "engine/script/Binding.h"
#include "engine/tree/Node.h"

namespace engine::module {

/// Puts the module `engine` into the scripts: what they need to draw pages. Functions are named and called as natively; a point or a size
/// is two numbers there, and a function stands where C++ takes a callback.
void Register();

const ScriptNamespace& Space();

/// A script's function that belongs to a node and ends with its clean-up: one that mentions its own page would keep that for ever.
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

/// Calls the script's function with the sender; none for nil.
Slot OnClickOf(Node& node, const ScriptValue& function);
inline ScriptValue Reference(Object* object) { return ScriptValue(object, ObjectKind::Engine); }

void RegisterNodes();
void RegisterActions();
void RegisterEvents();
void RegisterControls();
void RegisterJson();

}
