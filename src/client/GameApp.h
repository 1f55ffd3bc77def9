#pragma once
#include <deque>

#include "client/GameAppBase.h"
#include "engine/motion/Scheduler.h"

namespace PvMobile {

/// The application object: it runs its stages thirty times a second, and switches them. One at a time may be initialised.
class GameApp : public GameAppBase {
public:
    ~GameApp();

    void Initialize();  // shows the loading stage and starts the frames
    /// The login stage signs in by itself.
    void CheckAutoLogin(const std::string& mode) const;
    std::string GetCommentURL() const override;

private:
    void FillHooks();
    void GameLoop(float dt);
    void StageCreateLoop();
    GAME_STAGE NextStage() const;
    void DropNotifications();
    bool TakeNotification(std::shared_ptr<NetNotify>& out);  // the oldest
    void BeginNextStage();
    bool TryStage(GAME_STAGE id);  // false: it can't be made, or throws while it begins
    void EndStage();
    static void KeepUnreadNews();
    void BeginStage(GAME_STAGE id, StageBase* stage);

    engine::Timers m_timers;
    std::deque<std::shared_ptr<NetNotify>> m_keptNotifications;  // from the last stage
};

}
