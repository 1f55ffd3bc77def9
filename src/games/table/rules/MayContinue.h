#pragma once
#include <string>

namespace Table {

/// Is the player offered another game in this room? Only where the server assigns the tables, and while his money fits its limits.
bool MayContinue(const std::string& themeName, bool serverAssignsTables);

}
