#pragma once
#include "engine/tree/Layer.h"
#include "script/LuaBridges.h"

namespace PvMobile {

/// Lets scripts control the layer that the lobby shows while the player waits for a table. This node itself is invisible: it only owns the
/// script's function for the cancel button.
class LuaWaitJoinLayer : public engine::Layer {
public:
    static void RegisterLua();
    LuaWaitJoinLayer() { SetVisible(false); }
};

}
