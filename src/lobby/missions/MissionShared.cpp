#include "lobby/missions/MissionShared.h"

#include "app/gateway/UserApplication.h"
#include "models/PokerServiceManager.h"
#include "models/missions/BoxMissionModel.h"
#include "models/player/TitleSystemModel.h"

namespace PvMobile::Mission {

bool IsVip() {
    const auto titles = Pv2::PokerServiceManager::Instance()->GetTitleSystemModel();
    return titles && titles->IsTitleVip();
}

bool HasBoxToGet() {
    const auto missions = Pv2::PokerServiceManager::Instance()->GetBoxMissionModel();
    // Another game's may stay loaded after a way out of its page.
    return missions && missions->GetGameId() == UserApplication::sharedUserApplication()->m_gameId && missions->GetHasBoxMission() &&
           missions->GetIsHaveBoxToGet();
}

std::string ForTitle(std::string picture) { return IsVip() ? picture.insert(picture.rfind('.'), "_Vip") : picture; }

}
