#pragma once
#include <cstdint>
#include <optional>

#include "app/names/LobbyLayerType.h"

namespace PvMobile {

/// Facts about the main page, or a page that belongs to a game. Pages without a row in GamePages.cpp have the default values.
struct GamePage {
    /// When the lobby requests the game's missions: never, when the page opens, or when the player leaves a table. If the table is a stage
    /// of its own, `OnEntering` covers both, because the page opens again after it.
    enum Missions { Unasked, OnEntering, AfterTable };

    LOBBY_LAYER_TYPE type = LOBBY_LAYER_NONE;
    std::optional<std::uint16_t> gameId{};  // 0 for the main page; without a value, the page doesn't change the current game
    bool hasMoreMenu = false;               // opening the page rebuilds the "more" menu and makes `gameId` the current game
    bool isRoomList = false;                // the page always has the top bar and no bottom bar
    bool leadsToTables = false;             // opening the page updates the player's figure and emotes, which tables show
    Missions missions = Unasked;
};

const GamePage& GamePageOf(LOBBY_LAYER_TYPE type);

}
