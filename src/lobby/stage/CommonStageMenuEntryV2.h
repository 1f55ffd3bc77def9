#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "app/gateway/GameStageId.h"
#include "engine/Callback.h"
#include "lobby/store/DepositFavorPic.h"
#include "net/link/ConnectParameters.h"
#include "net/records/UserRecords.h"

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

class FinanceClient;
class InventoryClient;

struct GameMenuBackground {
    std::string ground;
    std::array<DepositFavorPic, 3> pictures;
    bool flag = false;
};

/// What the lobby's menu and pages need to know, such as the signed-in player and their clients. The lobby stage passes this to its menu,
/// which passes it on.
struct CommonStageMenuEntryV2 {
    std::int32_t accountId = 0;
    std::shared_ptr<Pv2::IUserClient> userClient;
    std::shared_ptr<FinanceClient> financeClient;
    std::shared_ptr<InventoryClient> inventoryClient;
    Pv2::UserClientKey clientKey;
    std::string userName;       // the nickname
    std::string transCheckKey;  // with the account's name, it signs the player in to an app that is launched from here
    std::string accountName;
    GAME_STAGE fromStage = STAGE_NONE;
    DepositFavorPic depositFavorPic;
    bool layerFlag = true;  // true if the slot machine shows the player's diamonds; has no effect on other pages
    engine::Slot onLeave;   // signs out

    // These values are set, but nothing reads them.
    std::uint32_t entryFlag = 0;
    std::uint16_t gameId = 0;
    Pv2::UserProfile profile;
    std::string urlScheme;
    std::string buttonSound;
    std::string gameName;
    std::string newsUrl;
    std::string productId;
    GameMenuBackground background;
};

}
