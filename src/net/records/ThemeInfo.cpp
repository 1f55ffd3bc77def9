/*
 * Shows a room's listing to a visitor field by field; the custom status goes through as a raw
 * buffer, without being interpreted.
 */
#include "net/records/ThemeInfo.h"

namespace Pv2 {

void ThemeInfo::Fields(Velkor::FieldVisitor& v) {
    v.Text("themeName", themeName);
    v.WideText("themeTitle", themeTitle);
    v.WideText("themeDesc", themeDesc);
    v.U32("maxPlayers", maxPlayers);
    v.U32("numPlayers", numPlayers);
    v.U32("maxRooms", maxRooms);
    v.U32("numPlayingRooms", numPlayingRooms);
    v.U8("gameServerType", gameServerType);
    v.Buffer("customStatus", customStatus);
}

}
