#pragma once
#include <deque>

#include "client/GameAppBase.h"
#include "engine/motion/Scheduler.h"

namespace PvMobile {

/// The application object. It runs the current stage thirty times a second, and switches to the next one. Only one object at a time may be
/// initialised.
class GameApp : public GameAppBase {
public:
    ~GameApp();

    void Initialize();  // shows the loading stage and starts the game loop
    /// Makes the login stage sign in without a touch, if it can; the mode "FB" signs in through Facebook. Does nothing at another stage or
    /// without a network.
    void CheckAutoLogin(const std::string& mode) const;
    std::string GetCommentURL() const override;

private:
    void FillHooks();
    void GameLoop(float dt);
    void StageCreateLoop();
    GAME_STAGE NextStage() const;
    void DropNotifications();
    bool TakeNotification(std::shared_ptr<NetNotify>& out);  // takes the oldest one
    void BeginNextStage();
    bool TryStage(GAME_STAGE id);  // returns false if the stage can't be created, or throws at its start
    void EndStage();
    static void KeepUnreadNews();
    void BeginStage(GAME_STAGE id, StageBase* stage);

    engine::Timers m_timers;
    std::deque<std::shared_ptr<NetNotify>> m_keptNotifications;  // notifications for the next stage
};

}
