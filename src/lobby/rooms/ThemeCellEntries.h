#pragma once
#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/tree/Node.h"
#include "lobby/rooms/ThemeRecords.h"

namespace PvMobile {

/// The contents of one cell in the room list.
struct CommonThemeCellEntry {
    std::int32_t index = -1;  // position in the room list; never read
    std::int32_t userMoney = 0;
    std::string lowerImageFile;
    std::string upperImageFile;  // if empty, the cell stays blank
    engine::Size cellSize;
    engine::Strong<engine::Node> background;
    BasicThemeData themeData;
    std::uint8_t tag = 255;              // number of the game's page; never read
    std::vector<std::string> iconFiles;  // only the first two are shown
};

/// One of the three buttons on the panel beside a game's rooms.
struct GameOptionCellEntry {
    enum Kind : std::int32_t { Rooms = 0, Contests = 1, AutoSeat = 2 };

    Kind kind = Rooms;
    engine::Strong<engine::Node> normalNode;
    engine::Strong<engine::Node> selectedNode;
    engine::Strong<engine::Node> lockNode;  // shown while the button is disabled
    engine::Size cellSize;
};

/// What differs between games on the panel beside the rooms.
struct GameOptionEntry {
    std::string titleImageFile;
    std::string optionLabel;  // text on the `AutoSeat` button
    engine::Slot handler;     // called with the tapped cell

    void Clear() { *this = {}; }
};

}
