/*
 * Finds and creates the pages that are compiled into the lobby. Each row of the table joins a page
 * type to an optional check and to a function that builds the page from a `PageRequest`. A caller
 * gets the row from `FindLobbyPage`, asks `mayOpen` if it isn't null, and then calls `make`. The
 * checks read shared managers, so their answers can change while the lobby runs and should be
 * asked for right before the page is made.
 */
#include "lobby/stage/LobbyPages.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "app/settings/Whitelisting.h"
#include "lobby/contests/ContestDetailPanel.h"
#include "lobby/finance/FinanceLayer.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/hosted/FriendThemeLayer.h"
#include "lobby/hosted/LobbyMainLayer.h"
#include "lobby/mail/CollectView.h"
#include "lobby/missions/MissionLayerV2.h"
#include "lobby/news/NewsController.h"
#include "lobby/news/NewsLayer.h"
#include "lobby/pages/SystemView.h"
#include "lobby/signin/SignInLayer.h"
#include "lobby/slot/SlotLayer.h"
#include "lobby/stage/NativeGame.h"
#include "lobby/store/DepositFavorLayer.h"
#include "lobby/store/DepositView.h"
#include "models/PokerServiceManager.h"
#include "models/items/FinanceClient.h"
#include "models/items/InventoryClient.h"

namespace PvMobile {
namespace {

bool MayShowNews() { return !Whitelisting::IsOpen(); }

SwitchLayer* MakeNews(const PageRequest& request) {
    std::vector<NewsPageEntry> pages;
    // `MayShowNews` looks at the whitelisting alone, so a request can pass that check and still
    // fail here. The null tells the caller that there is no page to open.
    if (!NewsController::Instance()->GetNewsPageEntry(pages, LOBBY_LAYER_MAIN)) return nullptr;
    return NewsLayer::create(request.entry.onLeave, pages, request.entry.accountId, request.entry.userClient);
}

SwitchLayer* MakeMail(const PageRequest& request) { return CollectView::create(request.entry.financeClient); }

// Of the functions here, this is the one that uses `request.tab`. The game id is read when the
// page is created, so a later change of the current game doesn't reach this argument.
SwitchLayer* MakeSettings(const PageRequest& request) {
    const CommonStageMenuEntryV2& entry = request.entry;
    return SystemView::create(entry.userClient, entry.clientKey, entry.layerFlag, entry.onLeave,
                              UserApplication::sharedUserApplication()->m_gameId, request.tab);
}

SwitchLayer* MakeStore(const PageRequest& request) { return DepositView::create(request.entry.userClient, request.entry.layerFlag); }

SwitchLayer* MakeOffer(const PageRequest& request) { return DepositFavorLayer::create(request.entry.depositFavorPic); }

SwitchLayer* MakeTreasureBox(const PageRequest& request) {
    const CommonStageMenuEntryV2& entry = request.entry;
    return FinanceLayer::create(entry.userClient, entry.financeClient, entry.inventoryClient, entry.layerFlag);
}

// Apart from the user client, the sender is all that the panel receives, so the caller has to pass
// an object that the panel can work with.
SwitchLayer* MakeContest(const PageRequest& request) { return ContestDetailPanel::create(request.entry.userClient, request.sender); }

SwitchLayer* MakeMissions(const PageRequest& request) {
    const Pv2::PokerServiceManager& services = *Pv2::PokerServiceManager::Instance();
    return MissionLayerV2::create(ACTIVITY_TYPE_LOBBY, 0, request.entry.userClient,
                                  {services.GetBoxMissionModel(), services.GetPrizeActivityModel(), services.GetDepositActivityModel(),
                                   services.GetLimitedDepositModel()});
}

bool MayShowSlot() {
    const auto slot = Pv2::PokerServiceManager::Instance()->GetPokerSlotModel();
    // The model may be null, so it is tested first. A running slot still stays closed if
    // `CrossGame` doesn't contain Big Two.
    return slot && slot->IsRunning() && CrossGame::Instance()->Contains(GameClient::BigTwo);
}

SwitchLayer* MakeSlot(const PageRequest& request) { return SlotLayer::create(request.entry.userClient, request.entry.layerFlag); }

bool MayShowSignIn() {
    const auto calendar = Pv2::PokerServiceManager::Instance()->GetSignInModel();
    return calendar && calendar->GetIsHaveSigninData();
}

SwitchLayer* MakeSignIn(const PageRequest& request) { return SignInLayer::create(request.entry.userClient); }

// clang-format off
constexpr LobbyPage kPages[] = {
    // type                       may open        make
    {LOBBY_LAYER_MAIN,            nullptr,        &MakePlain<LobbyMainLayer>},
    {LOBBY_LAYER_NEWS,            &MayShowNews,   &MakeNews},
    {LOBBY_LAYER_COLLECT,         nullptr,        &MakeMail},
    {LOBBY_LAYER_DEPOSIT,         nullptr,        &MakeStore},
    {LOBBY_LAYER_DEPOSITFAVOR,    nullptr,        &MakeOffer},
    {LOBBY_LAYER_SYSTEM,          nullptr,        &MakeSettings},
    {LOBBY_LAYER_FINANCE,         nullptr,        &MakeTreasureBox},
    {LOBBY_LAYER_FRIEND_THEME,    nullptr,        &MakePlain<FriendThemeLayer>},
    {LOBBY_LAYER_CONTEST_DETAIL,  nullptr,        &MakeContest},
    {LOBBY_LAYER_MISSION,         nullptr,        &MakeMissions},
    {LOBBY_LAYER_SLOT,            &MayShowSlot,   &MakeSlot},
    {LOBBY_LAYER_SIGNIN,          &MayShowSignIn, &MakeSignIn},
};
// clang-format on

const LobbyPage* FindIn(std::span<const LobbyPage> pages, LOBBY_LAYER_TYPE type) {
    const auto found = std::ranges::find(pages, type, &LobbyPage::type);
    // Points into the searched array, not at a copy, so the pointer is valid as long as that
    // array.
    return found == pages.end() ? nullptr : &*found;
}

}

const LobbyPage* FindLobbyPage(LOBBY_LAYER_TYPE type) {
    const LobbyPage* page = FindIn(kPages, type);
    for (const NativeGame& game : NativeGames()) {
        // The first match is kept. If a game listed a type that `kPages` has too, the game's row
        // would be ignored.
        if (!page) page = FindIn(game.pages, type);
    }
    return page;
}

}
