/*
 * Keeps one jackpot panel in this node and passes the script's calls on to it. `InitView` creates
 * or replaces the panel. The setters store nothing here, so values given to an earlier panel
 * aren't repeated for the next one.
 */
#include "bridges/table/LuaJackPotPanel.h"

#include "script/LuaConnecter.h"

namespace PvMobile {

void LuaJackPotPanel::RegisterLua() {
    OpenLuaNode<LuaJackPotPanel>("LuaJackPotPanel")
        .Has({
            {"InitView", &LuaJackPotPanel::InitView},
            {"SetJPMin", &LuaJackPotPanel::SetJPMin},
            {"SetJPReNewValue", &LuaJackPotPanel::SetJPReNewValue},
            {"SetPosition", &LuaJackPotPanel::SetPanelPosition},
            {"SetScale", &LuaJackPotPanel::SetPanelScale},
            {"SetVisible", &LuaJackPotPanel::SetPanelVisible},
        });
}

void LuaJackPotPanel::InitView(const engine::ScriptValue& layer, int z, float effectSeconds) {
    engine::Layer* const parent = LuaConnecter::ConvertLayer({1, layer});
    // Returns before the old panel is touched, so a wrong layer leaves the current display as it
    // was.
    if (!parent) return;
    if (m_jackPotPanel) m_jackPotPanel->RemoveFromParent();
    m_jackPotPanel = JackPotPanel::Create(parent, z, effectSeconds);
    // The script's layer is only handed to `Create`. The panel becomes a child of this node and is
    // placed relative to it.
    if (m_jackPotPanel) AddChild(m_jackPotPanel.Get());
}

void LuaJackPotPanel::SetJPMin(unsigned value) {
    if (m_jackPotPanel) m_jackPotPanel->SetJPMin(value, 0);
}

void LuaJackPotPanel::SetJPReNewValue(unsigned value) {
    if (m_jackPotPanel) m_jackPotPanel->SetJPReNewValue(value);
}

void LuaJackPotPanel::SetPanelPosition(engine::Vec2 position) {
    if (m_jackPotPanel) m_jackPotPanel->SetPosition(position);
}

void LuaJackPotPanel::SetPanelScale(float scale) {
    if (m_jackPotPanel) m_jackPotPanel->setScale(scale);
}

void LuaJackPotPanel::SetPanelVisible(bool visible) {
    if (m_jackPotPanel) m_jackPotPanel->SetVisible(visible);
}

}
