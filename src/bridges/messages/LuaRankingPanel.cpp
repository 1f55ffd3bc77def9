/*
 * Puts a game's ranking panel into this layer and creates it anew if it is gone when a script
 * shows it. `InitView` stores the creation with its arguments, and `RunShow` reuses it. The
 * placing functions act on the inner panel, not on this layer.
 */
#include "bridges/messages/LuaRankingPanel.h"

#include "lobby/ranking/GameRanking.h"
#include "script/LuaBridges.h"

namespace PvMobile {

void LuaRankingPanel::RegisterLua() {
    using Self = LuaRankingPanel;
    OpenLuaNode<Self>("LuaRankingPanel")
        .Has({
            {"InitView", &Self::InitView},
            {"RunShow", &Self::RunShow},
            {"IsShowIcon", [](Self& self) { return self.IsShowIcon(); }},
            {"SetAnchorPoint", [](Self& self, const engine::ScriptValue& point) { self.SetPanelAnchor(point); }},
            {"SetPosition", [](Self& self, const engine::ScriptValue& point) { self.SetPanelPosition(point); }},
            {"SetScale", [](Self& self, float scale) { self.SetPanelScale(scale); }},
            {"SetVisible", [](Self& self, bool visible) { self.SetPanelVisible(visible); }},
        });
}

void LuaRankingPanel::InitView(GameClientId gameClientId, int layerType) {
    m_make = [=, this] {
        m_panel = GameRanking::MakePanel(gameClientId, layerType);
        AddChild(m_panel);
    };
    m_make();
}

void LuaRankingPanel::RunShow() {
    if (!m_make) return;
    // A closed panel may still exist outside the tree, so a valid reference alone isn't enough.
    if (!m_panel || !m_panel->Parent()) m_make();
    m_panel->RunShow();
}

}
