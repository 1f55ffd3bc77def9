#pragma once
#include <vector>

#include "lobby/LobbyRecords.h"

namespace PvMobile {

/// The tool buttons that the script doesn't hide. Players only see those of the "more" menu. The others are in `CommonLobbyMenu`, which is
/// always hidden.
struct ToolMenuList {
    std::vector<AddItemImage> top;   // buttons of `CommonLobbyMenu`, from right to left
    std::vector<AddItemImage> more;  // buttons of the "more" menu, from top to bottom
};

constexpr std::size_t GetTopMenuMax() { return 758; }  // so high on purpose: in practice, `top` has no limit

ToolMenuList GetAddToolMenuList();  // arranges the buttons that the platform's script "CommonLobby" lists
ToolMenuList GetAddToolMenuList(std::vector<ToolButtonObject> buttons);

}
