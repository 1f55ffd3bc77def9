#pragma once
#include <vector>

#include "lobby/LobbyRecords.h"

namespace PvMobile {

/// The tool buttons that show, where they show.
struct ToolMenuList {
    std::vector<AddItemImage> top;   // from right to left
    std::vector<AddItemImage> more;  // from top to bottom
};

constexpr std::size_t GetTopMenuMax() { return 758; }

ToolMenuList GetAddToolMenuList();  // of the lobby's configuration
ToolMenuList GetAddToolMenuList(std::vector<ToolButtonObject> buttons);

}
