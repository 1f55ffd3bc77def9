/*
 * Holds the table of native classes for scripts and registers them in the table's order. Rows
 * without a function are places kept for classes that this code can't reach; SetLuaBridge fills
 * them in. That has to happen before RegisterLuaBridges runs, which passes over rows that are
 * still empty. The table has no lock.
 */
#include "script/LuaBridges.h"

#include <stdexcept>

#include "app/settings/LuaUserPreferences.h"
#include "script/facades/LuaDeviceCross.h"
#include "script/facades/LuaGameApp.h"
#include "script/facades/LuaGoogleAnalytics.h"
#include "script/facades/LuaLoadingView.h"
#include "script/facades/LuaMsgBoxMgr.h"
#include "script/facades/LuaResourceManager.h"
#include "script/facades/LuaSoundController.h"

namespace PvMobile {
namespace {

// The order is part of the interface with scripts: if two rows register the same function, scripts see that of the later row. The interface
// has LuaUserPreferences twice; registering it again changes nothing.
LuaBridge s_bridges[] = {
    {"LuaMoss2dORVEL"},
    {"LuaMsgBoxMgr", &LuaMsgBoxMgr::RegisterLua},
    {"LuaLoadingView", &LuaLoadingView::RegisterLua},
    {"LuaFlickAnimation"},
    {"LuaStarAgentLayerView"},
    {"LuaPlayerInfo"},
    {"LuaUserPreferences", &LuaUserPreferences::RegisterLua},
    {"LuaUserApp"},
    {"LuaGameApp", &LuaGameApp::RegisterLua},
    {"LuaDeviceCross", &LuaDeviceCross::RegisterLua},
    {"LuaSoundController", &LuaSoundController::RegisterLua},
    {"LuaGoogleAnalytics", &LuaGoogleAnalytics::RegisterLua},
    {"LuaCollapseView"},
    {"LuaResourceManager", &LuaResourceManager::RegisterLua},
    {"LuaThemeInfoManager"},
    {"LuaMissionLayer"},
    {"LuaUserPreferences", &LuaUserPreferences::RegisterLua},
    {"LuaNewsController"},
    {"LuaTopBottomBar"},
    {"LuaJackPotPanel"},
    {"LuaRankingPanel"},
    {"LuaRankingPanelV2"},
    {"LuaBroadcastView"},
    {"LuaChatroomModel"},
    {"LuaRollNumber"},
    {"LuaNewsTableView"},
    {"LuaWaitJoinLayer"},
    {"AvatarLoader"},
};

}

// The span refers to the table itself, so it shows later changes by SetLuaBridge too.
std::span<const LuaBridge> LuaBridges() { return s_bridges; }

// The name has to match a row of the table, which fixes the class's place in the order. A misspelt
// name therefore throws instead of leaving its row silently empty.
void SetLuaBridge(std::string_view nativeClass, void (*registerLua)()) {
    bool known = false;
    for (LuaBridge& bridge : s_bridges) {
        if (bridge.nativeClass != nativeClass) continue;
        // The loop goes on after a match, because a class can have two rows, as LuaUserPreferences
        // does, and both must get the same function.
        bridge.registerLua = registerLua;
        known = true;
    }
    if (!known) throw std::invalid_argument("no script class " + std::string(nativeClass) + " is planned");
}

// LuaConnecter::GetInstance calls this for each new script state, so the functions in the table
// have to cope with being called again.
void RegisterLuaBridges() {
    for (const LuaBridge& bridge : s_bridges) {
        if (bridge.registerLua) bridge.registerLua();
    }
}

}
