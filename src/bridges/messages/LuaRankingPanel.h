#pragma once
#include "bridges/messages/RankingPanelBridge.h"

namespace PvMobile {

/// A layer that a script places, with a game's ranking panel in it.
class LuaRankingPanel : public engine::Layer, public RankingPanelBridge {
public:
    static void RegisterLua();

    void InitView(int gameClientId, int layerType);
    void RunShow();

private:
    std::function<void()> m_make;  // a panel that was closed is gone
};

}
