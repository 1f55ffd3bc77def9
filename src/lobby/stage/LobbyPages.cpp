#include "lobby/stage/LobbyPages.h"

#include "app/gateway/UserApplication.h"
#include "app/settings/Whitelisting.h"
#include "lobby/hosted/FriendThemeLayer.h"
#include "lobby/mail/CollectView.h"
#include "lobby/news/NewsController.h"
#include "lobby/news/NewsLayer.h"
#include "lobby/pages/LobbyMainLayer.h"
#include "lobby/pages/SystemView.h"
#include "models/items/FinanceClient.h"

namespace PvMobile {
namespace {

SwitchLayer* MakeMain(const PageRequest&) { return LobbyMainLayer::create(); }

bool MayShowNews() { return !Whitelisting::IsOpen(); }

SwitchLayer* MakeNews(const PageRequest& request) {
    std::vector<NewsPageEntry> pages;
    if (!NewsController::Instance()->GetNewsPageEntry(pages, LOBBY_LAYER_MAIN)) return nullptr;
    return NewsLayer::create(request.entry.onLeave, pages, request.entry.accountId, request.entry.userClient);
}

SwitchLayer* MakeMail(const PageRequest& request) { return CollectView::create(request.entry.financeClient); }

SwitchLayer* MakeSettings(const PageRequest& request) {
    const CommonStageMenuEntryV2& entry = request.entry;
    return SystemView::create(entry.userClient, entry.clientKey, entry.layerFlag, entry.onLeave,
                              UserApplication::sharedUserApplication()->m_gameId, request.tab);
}

SwitchLayer* MakeFriendTables(const PageRequest&) { return FriendThemeLayer::create(); }

// clang-format off
constexpr LobbyPage kPages[] = {
    // type                       may open      make
    {LOBBY_LAYER_MAIN,            nullptr,      &MakeMain},
    {LOBBY_LAYER_NEWS,            &MayShowNews, &MakeNews},
    {LOBBY_LAYER_COLLECT,         nullptr,      &MakeMail},
    {LOBBY_LAYER_SYSTEM,          nullptr,      &MakeSettings},
    {LOBBY_LAYER_FRIEND_THEME,    nullptr,      &MakeFriendTables},
};
// clang-format on

}

const LobbyPage* FindLobbyPage(LOBBY_LAYER_TYPE type) {
    for (const LobbyPage& page : kPages) {
        if (page.type == type) return &page;
    }
    return nullptr;
}

}
