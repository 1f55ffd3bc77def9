#pragma once
#include "app/names/LobbyLayerType.h"
#include "lobby/stage/CommonStageMenuEntryV2.h"

namespace PvMobile {

class SwitchLayer;

/// The arguments for creating a page.
struct PageRequest {
    const CommonStageMenuEntryV2& entry;
    engine::Object* sender;  // what requested the page, such as another page, a button or the menu; may be null
    int tab;
};

/// A page that is built into the program. The pages of most games, and of the services that scripts draw, are registered with
/// `CommonLobbyLayer` instead, while the lobby runs.
struct LobbyPage {
    LOBBY_LAYER_TYPE type;
    bool (*mayOpen)();                         // null if the page may always open
    SwitchLayer* (*make)(const PageRequest&);  // may return null
};

/// Creates a page whose `create` has no parameters.
template <class Page>
SwitchLayer* MakePlain(const PageRequest&) {
    return Page::create();
}

const LobbyPage* FindLobbyPage(LOBBY_LAYER_TYPE type);  // null if there is none

}
