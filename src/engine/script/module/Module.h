#pragma once
#include "engine/Callback.h"
#include "engine/script/Binding.h"

namespace engine::module {

/// Puts the module `engine` into the scripts: what they need to draw pages. Functions are named and called as natively; a point or a size
/// is two numbers there, and a function stands where C++ takes a callback.
void Register();

const ScriptNamespace& Space();

/// Calls the script's function with the sender; none for nil.
Slot ToSlot(const ScriptValue& function);
inline ScriptValue Reference(Object* object) { return ScriptValue(object, ObjectKind::Engine); }

void RegisterNodes();
void RegisterActions();
void RegisterEvents();
void RegisterControls();

}
