#pragma once
#include "engine/tree/Layer.h"
#include "script/LuaBridges.h"

namespace PvMobile {

/// A script's handle on the lobby's waiting layer. It shows nothing itself, and owns the function behind the cancel button.
class LuaWaitJoinLayer : public engine::Layer {
public:
    static void RegisterLua();
    LuaWaitJoinLayer() { SetVisible(false); }
};

}
