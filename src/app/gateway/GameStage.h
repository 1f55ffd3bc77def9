#pragma once
#include "app/gateway/GameStageId.h"

namespace PvMobile {

/// The life of a full-screen scene, as the application's core drives it. A stage is also a `StageBase`, in whichever order of bases.
class GameStage {
public:
    virtual ~GameStage() = default;

    virtual void StageBegin() {}         // once, when it becomes the current stage, before it is shown
    virtual void StageEnd() {}           // once, when the next stage replaces it
    virtual void StageProcess(float) {}  // every frame; seconds
    virtual void SetInputShow(bool) {}
    virtual void KeyBackClicked() {}
    virtual void UpdateUserMoney() {}
    virtual void SetKeyBoardIsShow(bool) {}
    virtual void OnAppStatusChanged(APP_STATUS) {}  // the app goes to the background, or has come back
};

}
