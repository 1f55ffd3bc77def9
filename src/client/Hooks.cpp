#include "client/Hooks.h"

#include "core/Trace.h"
#include "engine/Loop.h"
#include "lobby/NativeGame.h"
#include "lobby/NewsController.h"
#include "net/OrvelDebug.h"
#include "ui/UiHooks.h"

namespace PvMobile {
namespace {

struct TraceToPlatform : Velkor::Trace::Listener {
    void Write(Velkor::Trace::Level, const std::string& text) override { engine::Log(text); }
};

}

void FillHooks() {
    static Velkor::Trace::ListenerHolder trace(new TraceToPlatform, Velkor::Trace::Info);
    SetDeviceLog([](const char* tag, const char* text) { engine::Log(std::string(tag) + ": " + text); });
    FillAppHooks();
    GetUiHooks().nextAdFile = [] { return NewsController::Instance()->GetAdFile(); };
}

}
