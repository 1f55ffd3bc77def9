#include "client/Hooks.h"

#include <set>

#include "app/AppHooks.h"
#include "bridges/Bridges.h"
#include "client/Games.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/system/Developer.h"
#include "lobby/avatar/AvatarController.h"
#include "lobby/news/NewsController.h"
#include "models/ModelHooks.h"
#include "models/missions/DepositFavorModel.h"
#include "net/memory/OrvelDebug.h"
#include "ui/UiHooks.h"

namespace PvMobile {
namespace {

class TraceToLog : public Velkor::Trace::Listener {
    void Write(Velkor::Trace::Level level, const std::string& text) override {
        // Everything goes to the trace file. Errors also go to the terminal, or on a phone to its log. On a desktop, the terminal also
        // shows each warning once, and the indented details below a warning or an error.
        const bool isDetail = engine::IsDesktop() && level == Velkor::Trace::Info && text.starts_with("  ");
        const bool isNewWarning = engine::IsDesktop() && level == Velkor::Trace::Warning && m_warnings.insert(text).second;
        if (!isDetail) m_isShown = isNewWarning || level == Velkor::Trace::Error;
        engine::Log(text, m_isShown);
    }

    std::set<std::string> m_warnings;
    bool m_isShown = false;  // true if the last line that isn't a detail also went to the terminal; its details then follow it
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
