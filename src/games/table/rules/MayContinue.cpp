#include "games/table/rules/MayContinue.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "lobby/rooms/ThemeInfoManager.h"

namespace Table {

bool FitsRoom(std::span<const PvMobile::BasicThemeData> offered, const std::string& themeName, std::int64_t money) {
    const auto room =
        std::find_if(offered.rbegin(), offered.rend(), [&](const auto& entry) { return entry.themeInfo.themeName == themeName; });
    return room == offered.rend() || (money >= room->minMoney && (room->maxMoney <= 0 || money < room->maxMoney));
}

bool MayContinue(const std::string& themeName, bool serverAssignsTables) {
    return serverAssignsTables && FitsRoom(PvMobile::ThemeInfoManager::Instance()->GetOptionalThemeData(), themeName,
                                           PvMobile::UserApplication::sharedUserApplication()->GetMoney());
}

}
