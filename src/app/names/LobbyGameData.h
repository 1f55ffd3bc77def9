#pragma once
#include <string>

namespace PvMobile {

/// A game in the list that the platform's web service `CommonLobbySetting` returns. The app doesn't use this list: the scripts' catalogue
/// has the lobby's games.
struct LobbyGameData {
    int appId = 0;
    int gameKind = -1;
    int variation = 0;
    int hotNew = -1;
    int prizeAmount = 0;
    bool download = false;
    bool prizeEnabled = false;
    int publishState = -1;
    std::string appName;
    std::string fileName;
    std::string packageName;
    std::string description;
    std::string prizeCode = "000020001";
};

}
