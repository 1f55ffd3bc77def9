#include "client/Hooks.h"

#include "app/AppHooks.h"
#include "bridges/Bridges.h"
#include "client/Games.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "lobby/avatar/AvatarController.h"
#include "lobby/news/NewsController.h"
#include "models/ModelHooks.h"
#include "models/missions/DepositFavorModel.h"
#include "net/memory/OrvelDebug.h"
#include "ui/UiHooks.h"

namespace PvMobile {
namespace {

struct TraceToLog : Velkor::Trace::Listener {
    void Write(Velkor::Trace::Level level, const std::string& text) override { engine::Log(text, level == Velkor::Trace::Error); }
};

}

void FillHooks() {
    static Velkor::Trace::ListenerHolder trace(new TraceToLog, Velkor::Trace::Info);
    SetDeviceLog([](const char* tag, const char* text) { engine::Log(std::string(tag) + ": " + text); });
    FillAppHooks();
    SetClientGames();
    FillLuaBridges();
    Pv2::FillModelHooks();
    GetAppHooks().storeAnswered = [](int code, const std::string& text, const Pv2::GoogleRequestPurchase& purchase) {
        Pv2::DepositFavorModel::Instance()->OnGooglePlayResult(code, text, purchase);
    };
    GetAppHooks().pictureChosen = &AvatarController::SendImageData;
    GetUiHooks().nextAdFile = [] { return NewsController::Instance()->GetAdFile(); };
}

}
