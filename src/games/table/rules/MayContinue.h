#pragma once
#include <string>

namespace Table {

/// True if the player may be offered another game in this room: the server assigns its tables, and the player's money fits its limits.
bool MayContinue(const std::string& themeName, bool serverAssignsTables);

}
