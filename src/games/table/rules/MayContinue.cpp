#include "games/table/rules/MayContinue.h"

#include "app/gateway/UserApplication.h"
#include "lobby/rooms/ThemeInfoManager.h"

namespace Table {

bool MayContinue(const std::string& themeName, bool serverAssignsTables) {
    // The room list can't be used here: it may lack rooms for which the player has too much money.
    const auto room = PvMobile::ThemeInfoManager::Instance()->GetExThemeInfo(themeName).setting;
    const std::int64_t money = PvMobile::UserApplication::sharedUserApplication()->GetMoney();
    return serverAssignsTables && money >= room.minMoney && (room.maxMoney <= 0 || money < room.maxMoney);
}

}
