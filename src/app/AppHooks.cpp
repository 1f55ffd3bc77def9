/*
 * Keeps one set of hooks and one shared state for the program, and offers global functions that
 * forward to them. A call whose hook isn't set does nothing, and IsCurrentStage then returns
 * false. The other queries read the state directly, without asking a higher layer.
 */
#include "app/AppHooks.h"

#include "app/names/LobbyEvents.h"
#include "engine/Events.h"

namespace PvMobile {

AppHooks& GetAppHooks() {
    // Made on first use and never destroyed, so static objects can use it while the program starts
    // or exits.
    static AppHooks& hooks = *new AppHooks;
    return hooks;
}

AppState& GetAppState() {
    static AppState& state = *new AppState;
    return state;
}

}

using PvMobile::GetAppHooks;
using PvMobile::GetAppState;

void ChangeGameAppStage(PvMobile::GAME_STAGE stage) {
    if (const auto& change = GetAppHooks().changeStage) change(stage);
}

bool IsCurrentStage(PvMobile::GAME_STAGE stage) {
    const auto& isCurrent = GetAppHooks().isCurrentStage;
    return isCurrent && isCurrent(stage);
}

void GetGameAppConfig() {
    if (const auto& request = GetAppHooks().requestConfig) request();
}

bool GetAppIsHaveNetWork() { return GetAppState().hasNetwork; }
void SetAppCanPlayOpenSound(bool can) { GetAppState().canPlayOpenSound = can; }
bool GetAppCanPlayOpenSound() { return GetAppState().canPlayOpenSound; }
void SetAppTransferText(const std::string& text) { GetAppState().transferText = text; }
bool CheckPokerPlayerData() { return GetAppState().hasPokerPlayerData; }

void CheckGameAppAutoLogin(const std::string& mode) {
    if (const auto& check = GetAppHooks().checkAutoLogin) check(mode);
}

void OnClickCheckDisconnect() { engine::Events::Send(PvMobile::LobbyEvent::kCheckDisconnect); }
