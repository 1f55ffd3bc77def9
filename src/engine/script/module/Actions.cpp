/*
 * Gives scripts the engine's actions and a node's timers. Functions of the module build actions,
 * some of them out of other actions, and methods of `Node` run and stop them. Script functions
 * passed in as callbacks are copied into a C++ lambda and called with `TryCall`, so a failing
 * script is logged and doesn't throw into the code that runs the timer or action.
 */
#include "engine/motion/Action.h"
#include "engine/script/module/Module.h"
#include "engine/tree/Node.h"

namespace engine::module {
namespace {

// The callback has its own copy of `function`, which keeps the script's function referenced for as
// long as the callback exists. Unlike a `Handler`, it doesn't depend on what the node keeps.
Callback<void(float)> TimerCall(const ScriptValue& function) {
    return [function](float dt) { function.TryCall(dt); };
}

}

void RegisterActions() {
    Space().Class<Action>("Action").Has({
        {"Clone", &Action::Clone},
        {"Reverse", &Action::Reverse},
    });
    Space().Class<Node>("Node").Has({
        {"Run",
         [](Node& node, Required<Action> action, std::optional<int> tag) {
             // The tag is set before the action starts, so that it can be stopped by that tag from
             // the beginning. Without `tag`, the action keeps the one it has.
             if (tag) action->SetTag(*tag);
             node.RunAction(action);
         }},
        {"StopActions", &Node::StopAllActions},
        {"StopActionByTag", &Node::StopActionByTag},
        {"RunningActions", &Node::RunningActions},
        {"Every",
         [](Node& node, const std::string& key, float interval, const ScriptValue& call) { node.Every(key, interval, TimerCall(call)); }},
        {"Once", [](Node& node, const std::string& key, float delay, const ScriptValue& call) { node.Once(key, delay, TimerCall(call)); }},
        {"EndTimer", &Node::EndTimer},
    });

    // Lambdas fill in what a script leaves out: `ScaleTo(1, 2)` scales both axes to 2, and
    // `EaseInOut` without a rate uses 2.
    Space().Has({
        {"MoveTo", [](float seconds, float x, float y) { return MoveTo(seconds, {x, y}); }},
        {"MoveBy", [](float seconds, float x, float y) { return MoveBy(seconds, {x, y}); }},
        {"JumpBy", [](float seconds, float x, float y, float height, int jumps) { return JumpBy(seconds, {x, y}, height, jumps); }},
        {"ScaleTo", [](float seconds, float x, std::optional<float> y) { return ScaleTo(seconds, x, y.value_or(x)); }},
        {"RotateTo", &RotateTo},
        {"RotateBy", &RotateBy},
        {"FadeIn", &FadeIn},
        {"FadeOut", &FadeOut},
        {"FadeTo", &FadeTo},
        {"Blink", &Blink},
        {"Show", &ShowNode},
        {"Hide", &HideNode},
        {"RemoveSelf", [] { return RemoveSelf(); }},
        {"Delay", &Delay},
        {"Call", [](const ScriptValue& function) { return Call([function](Node* node) { function.TryCall(Reference(node)); }); }},
        {"Sequence", &Sequence},
        {"Together", &Together},
        {"Repeat", [](Required<Action> action, int times) { return Repeat(action, times); }},
        {"Forever", [](Required<Action> action) { return Forever(action); }},
        {"BackIn", [](Required<Action> action) { return BackIn(action); }},
        {"BackOut", [](Required<Action> action) { return BackOut(action); }},
        {"BounceOut", [](Required<Action> action) { return BounceOut(action); }},
        {"EaseInOut", [](Required<Action> action, std::optional<float> rate) { return EaseInOut(action, rate.value_or(2)); }},
    });
}

}
