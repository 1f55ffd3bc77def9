#include "games/table/rules/MayContinue.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "lobby/rooms/ThemeInfoManager.h"

namespace Table {

bool FitsRoom(std::span<const PvMobile::BasicThemeData> offered, const std::string& themeName, std::int64_t money) {
    const auto isRoom = [&](const auto& entry) { return entry.themeInfo.themeName == themeName; };
    return std::ranges::none_of(offered, isRoom) || std::ranges::any_of(offered, [&](const auto& entry) {
               return isRoom(entry) && money >= entry.limitMoney && (entry.maxMoney <= 0 || money < entry.maxMoney);
           });
}

bool MayContinue(const std::string& themeName, bool serverAssignsTables) {
    return serverAssignsTables && FitsRoom(PvMobile::ThemeInfoManager::Instance()->GetOptionalThemeData(), themeName,
                                           PvMobile::UserApplication::sharedUserApplication()->GetMoney());
}

}
