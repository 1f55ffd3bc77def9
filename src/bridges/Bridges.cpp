/*
 * Hands the native bridge classes to the script layer, one call per class, with the class as the
 * template argument and its name as text. These names are not always the ones that scripts use:
 * `LuaPlayerInfo` opens its functions as `PlayerInformation`, and `LuaStarAgentLayerView` as
 * `MallModel`.
 */
#include "bridges/Bridges.h"

#include "bridges/LuaCollapseView.h"
#include "bridges/LuaPlayerInfo.h"
#include "bridges/LuaStarAgentLayerView.h"
#include "bridges/LuaThemeInfoManager.h"
#include "bridges/LuaTopBottomBar.h"
#include "bridges/LuaUserApp.h"
#include "bridges/messages/LuaBroadcastView.h"
#include "bridges/messages/LuaNewsController.h"
#include "bridges/messages/LuaNewsTableView.h"
#include "bridges/messages/LuaRankingPanel.h"
#include "bridges/messages/LuaRankingPanelV2.h"
#include "bridges/table/LuaChatroomModel.h"
#include "bridges/table/LuaFlickAnimation.h"
#include "bridges/table/LuaJackPotPanel.h"
#include "bridges/table/LuaMissionLayer.h"
#include "bridges/table/LuaMoss2dORVEL.h"
#include "bridges/table/LuaRollNumber.h"
#include "bridges/table/LuaWaitJoinLayer.h"
#include "lobby/avatar/AvatarLoader.h"

namespace PvMobile {

// A further bridge class needs its header included above as well as a line here, because the
// template argument must be a known type. Keep the text equal to the class name, as in the
// existing lines.
void FillLuaBridges() {
    SetLuaBridge<LuaMoss2dORVEL>("LuaMoss2dORVEL");
    SetLuaBridge<LuaFlickAnimation>("LuaFlickAnimation");
    SetLuaBridge<LuaStarAgentLayerView>("LuaStarAgentLayerView");
    SetLuaBridge<LuaPlayerInfo>("LuaPlayerInfo");
    SetLuaBridge<LuaUserApp>("LuaUserApp");
    SetLuaBridge<LuaCollapseView>("LuaCollapseView");
    SetLuaBridge<LuaThemeInfoManager>("LuaThemeInfoManager");
    SetLuaBridge<LuaTopBottomBar>("LuaTopBottomBar");
    SetLuaBridge<LuaJackPotPanel>("LuaJackPotPanel");
    SetLuaBridge<LuaBroadcastView>("LuaBroadcastView");
    SetLuaBridge<LuaRankingPanel>("LuaRankingPanel");
    SetLuaBridge<LuaRankingPanelV2>("LuaRankingPanelV2");
    SetLuaBridge<LuaNewsController>("LuaNewsController");
    SetLuaBridge<LuaNewsTableView>("LuaNewsTableView");
    SetLuaBridge<LuaChatroomModel>("LuaChatroomModel");
    SetLuaBridge<LuaMissionLayer>("LuaMissionLayer");
    SetLuaBridge<LuaRollNumber>("LuaRollNumber");
    // This class comes from the lobby's code and not from `src/bridges`, but is entered in the
    // same way.
    SetLuaBridge<AvatarLoader>("AvatarLoader");
    SetLuaBridge<LuaWaitJoinLayer>("LuaWaitJoinLayer");
}

}
