#pragma once
#include "app/gateway/GameClientId.h"
#include "bridges/messages/RankingPanelBridge.h"

namespace PvMobile {

/// A layer that a script places, with a game's ranking panel in it.
class LuaRankingPanel : public engine::Layer, public RankingPanelBridge {
public:
    static void RegisterLua();

    void InitView(GameClientId gameClientId, int layerType);
    void RunShow();

private:
    RankingPanelV2* Panel() const override { return m_panel; }

    engine::Weak<RankingPanelV2> m_panel;
    std::function<void()> m_make;  // creates the panel; called again if the panel was closed
};

}
