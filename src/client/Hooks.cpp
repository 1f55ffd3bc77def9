#include "client/Hooks.h"

#include "engine/Loop.h"
#include "lobby/NativeGame.h"
#include "lobby/NewsController.h"
#include "net/OrvelDebug.h"
#include "ui/UiHooks.h"

namespace PvMobile {

void FillHooks() {
    SetDeviceLog([](const char* tag, const char* text) { engine::Log(std::string(tag) + ": " + text); });
    FillAppHooks();
    GetUiHooks().nextAdFile = [] { return NewsController::Instance()->GetAdFile(); };
}

}
