#pragma once
#include <functional>
#include <string>

namespace PvMobile {

/// What this folder asks of those above it. `src/client` fills it at start-up. What is unset does nothing.
struct UiHooks {
    /// The next news picture for the loading screen: a file of "Lua/BillBoardAd/"; empty when there is none.
    std::function<std::string()> nextAdFile;
};
UiHooks& GetUiHooks();

/// Answers what `AppHooks` asks of message boxes and the loading view.
void FillAppHooks();

}
