#pragma once
#include "lobby/hosted/CrossGameRecords.h"
#include "lobby/pages/PopoverLayer.h"
#include "lobby/pages/ScriptHost.h"

namespace PvMobile {

/// A pop-over that a script draws. It leaves the tree when it hides.
class LuaPopoverLayer : public PopoverLayer {
public:
    static LuaPopoverLayer* create(const PopoverLayerObject& record);
    explicit LuaPopoverLayer(PopoverLayerObject record);
    bool Init() override;

    void RunShow() override;  // hides again at once when its script didn't run: nothing could close it
    void Hide();

private:
    const PopoverLayerObject m_record;
    ScriptHost m_script;
    bool m_hasScriptRun = false;
};

}
