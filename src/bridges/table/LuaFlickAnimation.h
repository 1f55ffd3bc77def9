#pragma once
#include "script/LuaBridges.h"
#include "ui/motion/FlickAnimationPanel.h"

namespace PvMobile {

/// Drawn animations for scripts. The end of one is told to the function that the script has named.
class LuaFlickAnimation : public LuaController<LuaFlickAnimation>, public FlickAnimationCallbacks {
public:
    static void RegisterLua();

    void OnAnimFinishCallback(std::string target, std::string function) override;
};

}
