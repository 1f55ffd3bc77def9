#pragma once
#include "core/records/Fields.h"
#include "core/records/SharedBuffer.h"

namespace Pv2 {

/// One game room as the platform lists it. Copies share the custom status, whose format depends on the game.
struct ThemeInfo {
    std::string themeName;
    std::wstring themeTitle;
    std::wstring themeDesc;
    std::uint32_t maxPlayers = 0;
    std::uint32_t numPlayers = 0;
    std::uint32_t maxRooms = 0;
    std::uint32_t numPlayingRooms = 0;
    std::uint8_t gameServerType = 0;
    Velkor::SharedBuffer customStatus;

    void Fields(Velkor::FieldVisitor& v);
};

}
