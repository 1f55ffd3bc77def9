#pragma once
#include "engine/tree/Layer.h"
#include "script/LuaBridges.h"
#include "ui/effects/JackPotPanel.h"

namespace PvMobile {

/// The jackpot's display for scripts. Until `InitView` the other functions do nothing.
class LuaJackPotPanel : public engine::Layer {
public:
    static void RegisterLua();

private:
    void InitView(const engine::ScriptValue& layer, int z, float effectSeconds);
    void SetJPMin(unsigned value);
    void SetJPReNewValue(unsigned value);
    void SetPanelPosition(engine::Vec2 position);
    void SetPanelScale(float scale);
    void SetPanelVisible(bool visible);

    engine::Weak<JackPotPanel> m_jackPotPanel;
};

}
