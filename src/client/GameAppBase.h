#pragma once
#include <array>
#include <string>

#include "app/gateway/GameStageId.h"
#include "app/gateway/StageBase.h"
#include "core/Alive.h"
#include "models/items/FinanceClient.h"

namespace PvMobile {

class GameStage;
struct NetNotify;

/// Base class of the application object. It passes notifications from the platform and the host to the current stage, shows messages about
/// received money and a missing network, and turns off the sound in the background. Main thread only.
class GameAppBase : public FinanceClientCallbacks {
public:
    GameAppBase() = default;
    GameAppBase(const GameAppBase&) = delete;
    GameAppBase& operator=(const GameAppBase&) = delete;

    /// Requests a stage, which begins in one of the next frames. If this is called several times before that, the last call counts.
    void ChangeStage(GAME_STAGE id);

    void OnAppStatusChanged(APP_STATUS status);
    void GetGameConfig();  // downloads the configuration, once, if there is a network

    virtual std::string GetCommentURL() const { return {}; }  // the app's page in the store, where players can rate it
    void OnAttainTotalIcoin(int amount, const std::string& text) override;
    void OnAttainTotalMoney(unsigned kind, int amount, const std::string& text) override;

protected:
    ~GameAppBase();

    void InitBaseSetting();
    void GameBaseLoop(float dt);  // the first part of the game loop
    void EventProcess();          // handles one event
    void NetProcess(const NetNotify& notification, StageBase& stage);
    GameStage* Stage() const;  // the current stage, or null

    engine::Weak<StageBase> m_stage;
    GAME_STAGE m_stageId = STAGE_NONE;
    GAME_STAGE m_nextStageId = STAGE_NONE;
    Velkor::Alive m_alive;

private:
    struct Attain {
        std::string text;
        int amount = 0;
    };

    void RestoreSound();
    void NetworkLoop();
    void OnNetworkNoAvailable();
    void FinanceProcess();
    void ShowAttain(unsigned kind, const Attain& attain) const;
    void CreateFinanceClient();
    static void DestroyFinanceClient();

    static constexpr std::uint64_t kNever = ~0ull;
    std::uint64_t m_soundRestoreTime = kNever;  // a time of `TickClock`
    bool m_musicPaused = false;
    bool m_configRequested = false;
    bool m_noNetworkBoxShown = false;  // the message about a missing network is shown only once
    bool m_attainPending = false;
    std::array<Attain, 2> m_attains;  // received coins, received diamonds
    std::uint32_t m_noticesOf = 0;    // account whose notices wait in `ActivityMessage`; 0 after the player has signed out
};

}
