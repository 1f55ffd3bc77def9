#pragma once
#include <span>
#include <string>

namespace PvMobile {
struct BasicThemeData;
}

namespace Table {

/// Does the money still fit the limits of the room of this name? One that isn't offered has none.
bool FitsRoom(std::span<const PvMobile::BasicThemeData> offered, const std::string& themeName, std::int64_t money);

/// Is the player offered another game in this room? Only where the server assigns the tables, and while his money fits.
bool MayContinue(const std::string& themeName, bool serverAssignsTables);

}
