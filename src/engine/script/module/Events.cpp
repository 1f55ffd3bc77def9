#include "engine/Events.h"

#include "engine/script/module/Module.h"
#include "engine/tree/Node.h"

namespace engine::module {
namespace {

/// Hears events as long as the script keeps it, or until it ends it.
class EventListener : public Object {
public:
    void End() { subscription.End(); }
    Subscription subscription;
};

// The payloads that native code declares for its events, as far as scripts can hold them.
template <class T>
bool Take(const Event& event, ScriptValue& value) {
    const T* payload = event.As<T>();
    if (payload) value = ToScript(*payload, ObjectKind::Engine);
    return payload;
}
template <class... T>
ScriptValue PayloadOf(const Event& event) {
    ScriptValue value;
    static_cast<void>((Take<T>(event, value) || ...));
    return value;
}

void Send(const std::string& name, const ScriptValue& payload) {
    switch (payload.GetKind()) {
        case ScriptValue::Kind::Nil:
            return Events::Send(name);
        case ScriptValue::Kind::Bool:
            return Events::Send(name, payload.ToBool());
        case ScriptValue::Kind::Number:
            return Events::Send(name, payload.ToInt());
        case ScriptValue::Kind::Text:
            return Events::Send(name, payload.ToText());
        case ScriptValue::Kind::Object:
            return Events::Send(name, payload.To<Node>(ObjectKind::Engine));
        default:
            return Events::Send(name, payload);
    }
}

}

void RegisterEvents() {
    Space().Class<EventListener>("EventListener").Has({{"End", &EventListener::End}});
    Space().Has({
        {"Send", &Send},
        {"Listen",
         [](const std::string& name, const ScriptValue& function) {
             auto listener = Strong<EventListener>::Adopt(new EventListener);
             listener->subscription = Events::Listen(name, [function](const Event& event) {
                 function.TryCall(PayloadOf<int, bool, std::uint8_t, float, double, std::string, Node*, ScriptValue>(event));
             });
             return listener;
         }},
    });
}

}
