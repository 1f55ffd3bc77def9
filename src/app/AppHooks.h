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

/// Functions of higher layers that lower ones such as `src/app` call. `src/client` sets them at start-up, and tests set those that they
/// need. Callers skip a function that isn't set.
struct AppHooks {
    // Hooks for stages, the configuration and signing in
    std::function<void(GAME_STAGE)> changeStage;
    std::function<bool(GAME_STAGE)> isCurrentStage;
    std::function<void()> requestConfig;  // downloads the configuration for `ConfigReader`, once, if there is a network
    std::function<void(const std::string& mode)> checkAutoLogin;

    // Hooks for message boxes and the loading view
    std::function<void(int type, const std::string& text, engine::Slot onClick)> requestMsgBox;  // `type` 1 means one button
    std::function<void()> showLoading;
    std::function<void(float delay)> hideLoading;  // `delay` is in seconds; 0 means at once
    std::function<void(int tip)> setDownloadTip;

    // Hooks for results that the host app delivers
    std::function<void(int code, const std::string& text, const Pv2::GoogleRequestPurchase&)> storeAnswered;
    std::function<void(std::span<const std::uint8_t> picture)> pictureChosen;

    // Makes the model of a joined game's rankings, and requests them
    std::function<std::shared_ptr<Pv2::RankingMultipleModel>(Pv2::IUserClient*, Pv2::IGameClient*)> makeRankingModel;
};
AppHooks& GetAppHooks();

/// State that the whole program shares. Main thread only.
struct AppState {
    bool hasNetwork = false;
    GAME_STAGE previousStage = STAGE_NONE;
    GAME_STAGE nextStage = STAGE_NONE;  // for `StageEnd`: the stage that comes next
    bool canPlayOpenSound = false;
    bool connectPending = true;  // the next lobby stage must connect to the base server
    std::string transferText;    // the lobby shows this text once after it has connected
    bool hasPokerPlayerData = false;
    bool checksRatingPrize = false;  // lets the lobby offer a prize for rating the app, once, after a game; nothing sets this yet
};
AppState& GetAppState();

}

// Shortcuts to `AppHooks` and `AppState`, for screens and for the functions that the Java host calls.
void ChangeGameAppStage(PvMobile::GAME_STAGE stage);
bool IsCurrentStage(PvMobile::GAME_STAGE stage);
void GetGameAppConfig();
bool GetAppIsHaveNetWork();
void SetAppCanPlayOpenSound(bool can);
bool GetAppCanPlayOpenSound();
void SetAppTransferText(const std::string& text);
bool CheckPokerPlayerData();
/// Makes the login stage sign in without a touch, if it can; the mode "FB" signs in through Facebook. Does nothing at another stage or
/// without a network.
void CheckGameAppAutoLogin(const std::string& mode);
/// Called when the player closes the message box that says why the lobby's connection has failed or ended. Sends an event for scripts; no
/// C++ code listens to it.
void OnClickCheckDisconnect();
