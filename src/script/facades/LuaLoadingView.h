#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The loading view for scripts.
class LuaLoadingView : public LuaController<LuaLoadingView> {
public:
    static void RegisterLua();
};

}
