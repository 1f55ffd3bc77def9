#pragma once
#include <cstdint>
#include <string>

namespace PvMobile {

/// The app's stages, which are its full-screen parts.
enum GAME_STAGE : std::uint32_t {
    STAGE_INIT = 0,
    STAGE_LOADING = 1,
    STAGE_LOGIN = 2,
    STAGE_LOBBY = 3,
    STAGE_STORE = 4,
    STAGE_PLAY = 5,
    STAGE_NONE = 6,  // before the first stage
};

std::string Translate(GAME_STAGE stage);  // the enumerator's name; a number for STAGE_NONE

enum APP_STATUS : std::uint32_t { APP_ENTER_BACKGROUND = 0, APP_ENTER_FOREGROUND = 1 };

}
