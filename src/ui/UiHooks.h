#pragma once
#include <functional>
#include <string>

namespace PvMobile {

/// Functions that `src/ui` calls, but that belong to folders which it can't include. `src/client` sets them at start-up.
struct UiHooks {
    /// Returns the next news picture for the loading view: the name of a file in "Lua/BillBoardAd/", or an empty text if there is none. If
    /// the hook isn't set, a default picture shows.
    std::function<std::string()> nextAdFile;
};
UiHooks& GetUiHooks();

/// Sets those hooks of `AppHooks` that show message boxes and the loading view.
void FillAppHooks();

}
