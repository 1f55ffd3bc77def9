#include "engine/script/module/Module.h"

namespace engine::module {

const ScriptNamespace& Space() {
    static const ScriptNamespace space("engine", ObjectKind::Engine);
    return space;
}

Slot ToSlot(const ScriptValue& function) {
    if (function.IsNil()) return {};
    return [function](Object* sender) { function.TryCall(Reference(sender)); };
}

void Register() {
    RegisterNodes();
    RegisterActions();
    RegisterEvents();
    RegisterControls();
}

}
