/*
 * Sets up the `engine` module and ties script functions to the nodes they belong to.
 */
#include "engine/script/module/Module.h"

namespace engine::module {

const ScriptNamespace& Space() {
    static const ScriptNamespace space("engine", ObjectKind::Engine);
    return space;
}

// The node holds the only lasting strong pointer; the handler's weak one expires when the node
// drops the key.
Handler::Handler(Node& node, const std::string& key, const ScriptValue& function) {
    const auto kept = std::make_shared<ScriptValue>(function);
    m_function = kept;
    node.Keep(key, kept);
}

Slot OnClickOf(Node& node, const ScriptValue& function) {
    // Made even if `function` is nil, so that the earlier click function is replaced too.
    const Handler handler(node, "click", function);
    if (function.IsNil()) return {};
    return [handler](Object* sender) { handler(Reference(sender)); };
}

void Register() {
    RegisterNodes();
    RegisterActions();
    RegisterEvents();
    RegisterControls();
    RegisterJson();
}

}
