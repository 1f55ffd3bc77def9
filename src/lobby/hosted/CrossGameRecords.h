#pragma once
#include <string>
#include <vector>

#include "app/gateway/GameClientId.h"
#include "app/names/LobbyLayerType.h"
#include "core/records/Fields.h"

// The lobby's catalogue of games, as the script "CrossGame" returns it.
namespace PvMobile {

struct CrossGameObject {
    GameClientId gameClientId = GameClient::None;
    std::uint16_t gameId = 0xFFFF;  // the platform's number of the game
    std::int16_t gameKind = -3;
    std::string gameName;  // the platform's name of the game, in requests for rooms and statistics
    std::wstring gameTitle;

    void Fields(Velkor::FieldVisitor& v);
};

/// A game's page in the lobby.
struct LobbyLayerObject {
    GameClientId gameClientId = GameClient::None;
    LOBBY_LAYER_TYPE layerType = LOBBY_LAYER_NONE;
    std::string layerName;
    std::int32_t gameType = 255;  // a number that the script gives each game; not used

    void Fields(Velkor::FieldVisitor& v);
};

/// A pop-over that a script draws.
struct PopoverLayerObject {
    LOBBY_LAYER_TYPE layerType = LOBBY_LAYER_NONE;
    std::string layerName;
    std::string luaFileName;

    void Fields(Velkor::FieldVisitor& v);
};

/// A game's version, which the app sends when it joins the game.
struct CrossGameVersion {
    std::int32_t phase = 0;
    std::int32_t number = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct CrossGameList {
    std::vector<CrossGameObject> gameList;
    void Fields(Velkor::FieldVisitor& v);
};
struct LobbyLayerList {
    std::vector<LobbyLayerObject> layerList;
    void Fields(Velkor::FieldVisitor& v);
};
struct PopoverLayerList {
    std::vector<PopoverLayerObject> layerList;
    void Fields(Velkor::FieldVisitor& v);
};

/// Files that a page needs, including script packages.
struct FileList {
    std::vector<std::string> list;
    void Fields(Velkor::FieldVisitor& v);
};

}
