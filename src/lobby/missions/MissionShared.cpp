/*
 * Picks the VIP pictures for players with a VIP title.
 */
#include "lobby/missions/MissionShared.h"

#include "models/PokerServiceManager.h"
#include "models/player/TitleSystemModel.h"

namespace PvMobile::Mission {

bool IsVip() {
    const auto titles = Pv2::PokerServiceManager::Instance()->GetTitleSystemModel();
    return titles && titles->IsTitleVip();
}

// "Tab.png" becomes "Tab_Vip.png". Without a dot in the name, `insert` would throw.
std::string ForTitle(std::string picture) { return IsVip() ? picture.insert(picture.rfind('.'), "_Vip") : picture; }

}
