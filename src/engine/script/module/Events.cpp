/*
 * Connects scripts to the engine's events in both directions. `Send` turns script values into
 * event values, and a listener made by `Listen` turns them back before it calls the script's
 * function. Kinds without an event type of their own, such as tables, travel inside a `std::any`
 * and come out as the same ScriptValue.
 */
#include "engine/Events.h"

#include "engine/script/module/Module.h"
#include "engine/tree/Node.h"

namespace engine::module {
namespace {

Events::Value FromScript(const ScriptValue& value) {
    switch (value.GetKind()) {
        case ScriptValue::Kind::Nil:
            return {};
        case ScriptValue::Kind::Bool:
            return value.ToBool();
        case ScriptValue::Kind::Number:
            return value.ToNumber();
        case ScriptValue::Kind::Text:
            return value.ToText();
        case ScriptValue::Kind::Object:
            // An engine object that isn't a `Node` raises a ScriptError here. The cast to
            // `Object*` selects the type that `ForScript` looks for.
            return static_cast<Object*>(value.To<Node>(ObjectKind::Engine));
        default:
            return std::any(value);
    }
}

/// Returns nil for values that scripts can't use.
ScriptValue ForScript(Events::Values values, std::size_t index) {
    // An event may carry fewer values than the three that a listener asks for.
    if (index >= values.size()) return {};
    const Events::Value& value = values[index];
    if (const auto* on = std::get_if<bool>(&value)) return ToScript(*on, ObjectKind::Engine);
    if (const auto* number = std::get_if<double>(&value)) return ToScript(*number, ObjectKind::Engine);
    if (const auto* text = std::get_if<std::string>(&value)) return ToScript(*text, ObjectKind::Engine);
    if (const auto* object = std::get_if<Object*>(&value)) return Reference(*object);
    // Both casts pass null on, so `own` is null if the value isn't a `std::any` or holds something
    // other than a ScriptValue.
    const auto* own = std::any_cast<ScriptValue>(std::get_if<std::any>(&value));
    return own ? *own : ScriptValue();
}

// The prefix keeps listeners apart from other things kept on the node: an event named "click" gets
// the key "event click" and doesn't replace the click handler, whose key is "click".
std::string KeyOf(const std::string& event) { return "event " + event; }

// Events from scripts always carry three values. Arguments that are nil are sent as default
// values.
void Send(const std::string& name, const ScriptValue& first, const ScriptValue& second, const ScriptValue& third) {
    const Events::Value values[] = {FromScript(first), FromScript(second), FromScript(third)};
    Events::SendByName(name, values);
}

// A node has at most one listener for each event: `function` replaces it, and nil removes it.
void Listen(Required<Node> node, const std::string& name, const ScriptValue& function) {
    if (function.IsNil()) return node->Keep(KeyOf(name), nullptr);
    node->Keep(KeyOf(name), std::make_shared<Subscription>(Events::ListenByName(name, [function](Events::Values values) {
                   function.TryCall(ForScript(values, 0), ForScript(values, 1), ForScript(values, 2));
                   return true;
               })));
}

}

void RegisterEvents() { Space().Has({{"Send", &Send}, {"Listen", &Listen}}); }

}
