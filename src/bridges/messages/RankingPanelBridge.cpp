/*
 * Each setter asks the derived class for its panel at the time of the call and changes that panel
 * directly. No setting is stored here, so none is passed on to a panel created later.
 */
#include "bridges/messages/RankingPanelBridge.h"

namespace PvMobile {

void RankingPanelBridge::SetPanelAnchor(const engine::ScriptValue& point) {
    if (RankingPanelV2* panel = Panel()) panel->SetAnchor(LuaConnecter::ConvertVec2(point));
}

void RankingPanelBridge::SetPanelPosition(const engine::ScriptValue& point) {
    if (RankingPanelV2* panel = Panel()) panel->SetPosition(LuaConnecter::ConvertVec2(point));
}

void RankingPanelBridge::SetPanelScale(float scale) {
    if (RankingPanelV2* panel = Panel()) panel->SetScale(scale);
}

void RankingPanelBridge::SetPanelVisible(bool visible) {
    if (RankingPanelV2* panel = Panel()) panel->SetVisible(visible);
}

}
