#pragma once
#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/tree/Node.h"
#include "lobby/rooms/ThemeRecords.h"

namespace PvMobile {

/// What the cell of one room shows.
struct CommonThemeCellEntry {
    std::int32_t index = -1;  // chosen by the game's layer
    std::int32_t userMoney = 0;
    std::string lowerImageFile;
    std::string upperImageFile;  // empty: the cell draws nothing
    engine::Size cellSize;
    engine::Strong<engine::Node> background;
    BasicThemeData themeData;
    std::uint8_t tag = 255;
    std::vector<std::string> iconFiles;  // the first two show
};

/// One of the three choices beside a game's rooms.
struct GameOptionCellEntry {
    enum Kind : std::int32_t { Rooms = 0, Contests = 1, AutoSeat = 2 };

    Kind kind = Rooms;
    engine::Strong<engine::Node> normalNode;
    engine::Strong<engine::Node> selectedNode;
    engine::Strong<engine::Node> lockNode;  // shown while locked
    engine::Size cellSize;
};

/// What a game's layer hands to its option list.
struct GameOptionEntry {
    std::string titleImageFile;
    std::string optionLabel;  // of the third cell
    engine::Slot handler;     // gets the clicked cell

    void Clear() { *this = {}; }
};

}
