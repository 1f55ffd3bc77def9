#include "lobby/stage/GamePages.h"

#include "lobby/rooms/ThemeInfoManager.h"

namespace PvMobile {
namespace {

struct GamePage {
    LOBBY_LAYER_TYPE type;
    std::optional<std::uint16_t> gameId;
    bool isGameLobby;
};

// clang-format off
constexpr GamePage kGamePages[] = {
    {LOBBY_LAYER_MAIN,          0,                            false},
    {LOBBY_LAYER_BLACK_JACK,    PlatformGame::Blackjack,      true},
    {LOBBY_LAYER_POKER_13,      PlatformGame::ThirteenCards,  true},
    {LOBBY_LAYER_FAN_TAN,       PlatformGame::Fantan,         true},
    {LOBBY_LAYER_BIG_2,         PlatformGame::BigTwo,         true},
    {LOBBY_LAYER_LUMO_MJ_MAIN,  PlatformGame::Mahjong,        true},
    {LOBBY_LAYER_NEW_FPK,       {},                           true},
    {LOBBY_LAYER_FRIEND_THEME,  {},                           false},
};
// clang-format on

const GamePage* Find(LOBBY_LAYER_TYPE type) {
    for (const GamePage& page : kGamePages) {
        if (page.type == type) return &page;
    }
    return nullptr;
}

}

bool HasTopBar(LOBBY_LAYER_TYPE type) { return Find(type); }
bool IsGameLobby(LOBBY_LAYER_TYPE type) { return Find(type) && Find(type)->isGameLobby; }
std::optional<std::uint16_t> GameIdOf(LOBBY_LAYER_TYPE type) { return Find(type) ? Find(type)->gameId : std::nullopt; }

}
