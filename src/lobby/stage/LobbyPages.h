#pragma once
#include "app/names/LobbyLayerType.h"
#include "lobby/stage/CommonStageMenuEntryV2.h"

namespace PvMobile {

class SwitchLayer;

/// What a page is made from.
struct PageRequest {
    const CommonStageMenuEntryV2& entry;
    engine::Object* sender;  // who asked; may be null
    int tab;
};

/// A page of the program's own. Those of games and services are registered with the switcher while the lobby runs.
struct LobbyPage {
    LOBBY_LAYER_TYPE type;
    bool (*mayOpen)();                         // null: always
    SwitchLayer* (*make)(const PageRequest&);  // may give null
};

/// For a page whose `create` asks for nothing.
template <class Page>
SwitchLayer* MakePlain(const PageRequest&) {
    return Page::create();
}

const LobbyPage* FindLobbyPage(LOBBY_LAYER_TYPE type);  // null: there is none

}
