#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>

#include "app/gateway/GameStageId.h"
#include "app/store/StorePurchase.h"
#include "engine/Callback.h"

namespace Pv2 {
class IGameClient;
class IUserClient;
class RankingMultipleModel;
}

namespace PvMobile {

/// What this folder asks of those above it. `src/client` fills it at start-up; tests fill what they need. What is unset does nothing.
struct AppHooks {
    // The stage machine
    std::function<void(GAME_STAGE)> changeStage;
    std::function<bool(GAME_STAGE)> isCurrentStage;
    std::function<void()> requestConfig;  // once the network is known to be there
    std::function<void(const std::string& mode)> checkAutoLogin;

    // Message boxes and the loading view
    std::function<void(int type, const std::string& text, engine::Slot onClick)> requestMsgBox;  // 1: one button
    std::function<void()> showLoading;
    std::function<void(float delay)> hideLoading;  // 0: at once
    std::function<void(int tip)> setDownloadTip;

    // What the host brings
    std::function<void(int code, const std::string& text, const Pv2::GoogleRequestPurchase&)> storeAnswered;
    std::function<void(std::span<const std::uint8_t> picture)> pictureChosen;

    // The rankings of a game that was joined, asked for at once
    std::function<std::shared_ptr<Pv2::RankingMultipleModel>(Pv2::IUserClient*, Pv2::IGameClient*)> makeRankingModel;
};
AppHooks& GetAppHooks();

/// Facts that the whole program shares. Main thread only.
struct AppState {
    bool hasNetwork = false;
    GAME_STAGE previousStage = STAGE_NONE;
    GAME_STAGE nextStage = STAGE_NONE;  // for the stage that is ending
    bool canPlayOpenSound = false;
    bool connectPending = true;  // the next lobby stage signs in at the base server
    std::string transferText;    // the lobby shows it once after it has connected
    bool hasPokerPlayerData = false;
    bool checksRatingPrize = false;  // the lobby asks for the rating prize after a play, and clears this
};
AppState& GetAppState();

}

// Functions on the one application object, as the host's entry points and the screens call them.
void ChangeGameAppStage(PvMobile::GAME_STAGE stage);
bool IsCurrentStage(PvMobile::GAME_STAGE stage);
void GetGameAppConfig();
bool GetAppIsHaveNetWork();
void SetAppCanPlayOpenSound(bool can);
bool GetAppCanPlayOpenSound();
void SetAppTransferText(const std::string& text);
bool CheckPokerPlayerData();
/// The login stage signs in by itself, "FB" through Facebook. Nothing happens at another stage, or without a network.
void CheckGameAppAutoLogin(const std::string& mode);
void OnClickCheckDisconnect();  // the button of the box about a lost connection; nobody here hears its event
