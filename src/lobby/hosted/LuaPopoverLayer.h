#pragma once
#include "lobby/hosted/CrossGameRecords.h"
#include "lobby/pages/PopoverLayer.h"
#include "lobby/pages/ScriptHost.h"

namespace PvMobile {

/// A pop-over that a script draws. `Hide` also removes it from its parent.
class LuaPopoverLayer : public PopoverLayer {
public:
    static LuaPopoverLayer* create(const PopoverLayerObject& record);
    explicit LuaPopoverLayer(PopoverLayerObject record);
    bool Init() override;

    void RunShow() override;  // if the script has failed, hides the pop-over again at once, because the player couldn't close it
    void Hide();

private:
    const PopoverLayerObject m_record;
    ScriptHost m_script;
    bool m_hasScriptRun = false;
};

}
