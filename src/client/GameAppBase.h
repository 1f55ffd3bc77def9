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

/// What the application does beside its stages: it hands them what the platform and the host report, tells the player of money that has
/// come in and of a missing network, and keeps quiet in the background. Main thread only.
class GameAppBase : public FinanceClientCallbacks {
public:
    GameAppBase() = default;
    GameAppBase(const GameAppBase&) = delete;
    GameAppBase& operator=(const GameAppBase&) = delete;

    /// In the next frame; of several requests the last one counts.
    void ChangeStage(GAME_STAGE id);

    void OnAppStatusChanged(APP_STATUS status);
    void GetGameConfig();  // asked for once, as soon as there is a network

    virtual std::string GetCommentURL() const { return {}; }  // the store's page for a rating
    void OnAttainTotalIcoin(int amount, const std::string& text) override;
    void OnAttainTotalMoney(unsigned kind, int amount, const std::string& text) override;

protected:
    ~GameAppBase();

    void InitBaseSetting();
    void GameBaseLoop(float dt);  // first in every frame
    void EventProcess();          // one event
    void NetProcess(const NetNotify& notification, StageBase& stage);
    GameStage* Stage() const;  // the present one; null: there is none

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
    std::uint64_t m_soundRestoreTime = kNever;  // of the tick clock
    bool m_musicPaused = false;
    bool m_configRequested = false;
    bool m_noNetworkBoxShown = false;  // once in the life of the process
    bool m_attainPending = false;
    std::array<Attain, 2> m_attains;  // coins, diamonds
    std::uint32_t m_noticesOf = 0;    // an account
};

}
