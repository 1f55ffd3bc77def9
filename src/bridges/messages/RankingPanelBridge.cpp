#include "bridges/messages/RankingPanelBridge.h"

#include "app/gateway/UserApplication.h"
#include "app/settings/UserPreferences.h"

namespace PvMobile {

std::shared_ptr<Pv2::RankingMultipleModel> RankingPanelBridge::RankingsOf(int gameClientId) {
    return UserPreferences::Instance()->RequireMultipleRankingModel(static_cast<std::uint8_t>(gameClientId));
}

RankingPanelV2* RankingPanelBridge::MakePanel(std::shared_ptr<Pv2::RankingMultipleModel> rankings, int layerType) {
    RankingPanelV2* panel = RankingPanelV2::Create(std::move(rankings), UserApplication::sharedUserApplication()->GetUserClient(),
                                                   static_cast<LOBBY_LAYER_TYPE>(layerType), true);
    m_panel = panel;
    return panel;
}

void RankingPanelBridge::SetPanelAnchor(const engine::ScriptValue& point) {
    if (m_panel) m_panel->SetAnchor(LuaConnecter::ConvertVec2(point));
}

void RankingPanelBridge::SetPanelPosition(const engine::ScriptValue& point) {
    if (m_panel) m_panel->SetPosition(LuaConnecter::ConvertVec2(point));
}

void RankingPanelBridge::SetPanelScale(float scale) {
    if (m_panel) m_panel->SetScale(scale);
}

void RankingPanelBridge::SetPanelVisible(bool visible) {
    if (m_panel) m_panel->SetVisible(visible);
}

}
