#pragma once
#include <vector>

#include "lobby/LobbyRecords.h"

namespace PvMobile {

/// The visible tool buttons of the top bar and of the "more" menu.
struct ToolMenuList {
    std::vector<AddItemImage> top;   // from right to left
    std::vector<AddItemImage> more;  // from top to bottom
};

constexpr std::size_t GetTopMenuMax() { return 758; }  // so high on purpose: in practice, the top bar has no limit

ToolMenuList GetAddToolMenuList();  // for the buttons that the platform's script "CommonLobby" lists
ToolMenuList GetAddToolMenuList(std::vector<ToolButtonObject> buttons);

}
