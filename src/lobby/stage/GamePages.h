#pragma once
#include <cstdint>
#include <optional>

#include "app/names/LobbyLayerType.h"

namespace PvMobile {

/// What is true of a page that belongs to a game, or to all of them. Of any other page nothing of it is.
struct GamePage {
    /// When the game's missions are asked for. A game with a stage of its own comes back to a new page.
    enum Missions { Unasked, OnEntering, AfterTable };

    LOBBY_LAYER_TYPE type = LOBBY_LAYER_NONE;
    std::optional<std::uint16_t> gameId{};  // 0 for the main page; nothing: it leaves the game as it is
    bool hasMoreMenu = false;               // entering the page renews it, and makes the page's game the current one
    bool isRoomList = false;                // it gets the top bar alone, whoever asks for it
    bool leadsToTables = false;             // where his star and his emotes show
    Missions missions = Unasked;
};

const GamePage& GamePageOf(LOBBY_LAYER_TYPE type);

}
