#pragma once
#include "script/LuaBridges.h"
#include "ui/motion/FlickAnimationPanel.h"

namespace PvMobile {

/// Plays animations for scripts. When one ends, it calls the function that the script has named, if any.
class LuaFlickAnimation : public LuaController<LuaFlickAnimation>, public FlickAnimationCallbacks {
public:
    static void RegisterLua();

    void OnAnimFinishCallback(std::string target, std::string function) override;
};

}
