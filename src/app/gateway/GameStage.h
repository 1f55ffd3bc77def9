#pragma once
#include "app/gateway/GameStageId.h"

namespace PvMobile {

/// Life-cycle callbacks of a stage. The application object calls them on the main thread. Every stage also derives from `StageBase`.
class GameStage {
public:
    virtual ~GameStage() = default;

    virtual void StageBegin() {}         // called once, when the stage becomes the current one, before it is shown
    virtual void StageEnd() {}           // called once, before the next stage begins
    virtual void StageProcess(float) {}  // called about 30 times a second, with the time step in seconds
    virtual void SetInputShow(bool) {}   // nothing calls it
    virtual void KeyBackClicked() {}
    virtual void UpdateUserMoney() {}
    virtual void SetKeyBoardIsShow(bool) {}
    virtual void OnAppStatusChanged(APP_STATUS) {}  // called when the app goes to the background or comes back
};

}
