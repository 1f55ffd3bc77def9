/*
 * Forwards a script's animation calls to the one shared `FlickAnimationPanel`. The templates turn
 * the script's parent value into a node and skip the call if they get none; the registration picks
 * the panel's method for each name. Calls with a callback also make this controller the panel's
 * receiver, and `OnAnimFinishCallback` then calls the script. Position, visibility and stop
 * commands go to the shared panel without naming a parent.
 */
#include "bridges/table/LuaFlickAnimation.h"

#include "engine/tree/ClippingNode.h"
#include "engine/tree/Layer.h"
#include "script/LuaConnecter.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;
using Panel = FlickAnimationPanel;

Panel& Animations() { return *Panel::Instance(); }

// `play` is a template argument, so one body serves the four panel methods that share this
// parameter list.
template <auto play>
void PlayWithCallback(LuaFlickAnimation& self, const ScriptValue& parent, int z, bool loop, const std::string& file,
                      const std::string& target, const std::string& function) {
    engine::Node* const node = LuaConnecter::ConvertNode({1, parent});
    if (!node) return;
    // Set before playing, so that the receiver is already in place if the animation ends at once.
    Animations().OnSetAnimFinsihCallBack(&self);
    (Animations().*play)(node, z, loop, file, target, function);
}

// `convert` decides which kind of node the script must pass, a layer or a clipping node.
template <auto convert, auto play>
void PlayOn(const ScriptValue& parent, int z, bool loop, unsigned framesPerSecond, const std::string& file) {
    if (engine::Node* const node = convert({1, parent})) (Animations().*play)(node, z, loop, framesPerSecond, file);
}

// Separate from `PlayOn` because this panel method takes no loop flag.
void FlickPlay(const ScriptValue& layer, int z, unsigned framesPerSecond, const std::string& file) {
    if (engine::Node* const node = LuaConnecter::ConvertLayer({1, layer})) Animations().FlickPlay(node, z, framesPerSecond, file);
}

// The script gets a node to place even if the animation couldn't be created; the node then has no
// child.
engine::Node* SetFLICKAnimated(const std::string& file, bool loop) {
    engine::Node* const node = engine::Node::Create();
    if (engine::Node* const animation = Animations().SetFLICKAnimated(file, loop)) node->AddChild(animation);
    return node;
}

}

// `FlickOnlyOnlyAnimationRunning` returns a table, not a boolean. A script must read its field
// `run`, since a table counts as true even when nothing is running.
void LuaFlickAnimation::RegisterLua() {
    // clang-format off
    OpenLuaController<LuaFlickAnimation>("LuaFlickAnimation").Has({
        {"FlickPlayWithCallback",         &PlayWithCallback<&Panel::FlickPlayWithCallback>},
        {"FlickPlay",                     &FlickPlay},
        {"SetPosition",                   [](engine::Vec2 position) { Animations().SetPosition(position); }},
        {"SetVisible",                    [](bool visible) { Animations().SetVisible(visible); }},
        {"FlickStop",                     [] { Animations().FlickStop(); }},
        {"FlickOnlyStop",                 [] { Animations().FlickOnlyStop(); }},
        {"FlickPlayAnimOnClippingNode",   &PlayOn<&LuaConnecter::ConvertClippingNode, &Panel::FlickPlayAnimOnClippingNode>},
        {"FlickPlayAnimOnLayer",          &PlayOn<&LuaConnecter::ConvertLayer, &Panel::FlickPlayAnimOnLayer>},
        {"SetFLICKAnimated",              &SetFLICKAnimated},
        {"FlickOnlyPlayWithCallback",     &PlayWithCallback<&Panel::FlickOnlyPlayWithCallback>},
        {"FlickLoop2PlayWithCallback",    &PlayWithCallback<&Panel::FlickLoop2PlayWithCallback>},
        {"FlickOnlyOnlyAnimationRunning", [] { return ScriptValue::NewTable({{"run", Animations().FlickOnlyOnlyAnimationRunning()}}); }},
        {"FlickLoopPlayWithCallback",     &PlayWithCallback<&Panel::FlickLoopPlayWithCallback>},
        {"FlickSetNil",                   [] { Animations().FlickSetNil(); }},
    });
    // clang-format on
}

// The names are taken by value, so they stay valid even if the called script function starts
// another animation.
void LuaFlickAnimation::OnAnimFinishCallback(std::string target, std::string function) {
    LuaConnecter::GetInstance()->TryLuaCall(target, function);
}

}
