#pragma once
#include "lobby/ranking/RankingPanelV2.h"

namespace PvMobile {

/// What both bridges to the script ranking panel do with it. Without a panel: nothing.
class RankingPanelBridge {
public:
    bool IsShowIcon() const { return m_panel && m_panel->IsShowIcon(); }
    void SetPanelAnchor(const engine::ScriptValue& point);
    void SetPanelPosition(const engine::ScriptValue& point);
    void SetPanelScale(float scale);
    void SetPanelVisible(bool visible);

protected:
    static std::shared_ptr<Pv2::RankingMultipleModel> RankingsOf(int gameClientId);
    RankingPanelV2* MakePanel(std::shared_ptr<Pv2::RankingMultipleModel> rankings, int layerType);

    engine::Weak<RankingPanelV2> m_panel;  // its parent owns it
};

}
