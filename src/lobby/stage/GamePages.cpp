/*
 * Answers what the lobby must do around a page by searching a small constant table for the page's
 * type. Callers get a reference in every case, so they need no null check.
 */
#include "lobby/stage/GamePages.h"

#include <algorithm>

#include "net/PlatformGames.h"

namespace PvMobile {
namespace {

namespace PlatformGame = Pv2::PlatformGame;

// clang-format off
constexpr GamePage kGamePages[] = {
    // type                     game                          "more"   rooms   tables  missions
    {LOBBY_LAYER_MAIN,          0,                            true,    false,  false,  GamePage::Unasked},
    {LOBBY_LAYER_BLACK_JACK,    PlatformGame::Blackjack,      true,    true,   true,   GamePage::AfterTable},
    {LOBBY_LAYER_POKER_13,      PlatformGame::ThirteenCards,  true,    true,   true,   GamePage::AfterTable},
    {LOBBY_LAYER_FAN_TAN,       PlatformGame::Fantan,         true,    true,   true,   GamePage::AfterTable},
    {LOBBY_LAYER_BIG_2,         PlatformGame::BigTwo,         true,    true,   true,   GamePage::OnEntering},
    {LOBBY_LAYER_LUMO_MJ_MAIN,  PlatformGame::Mahjong,        true,    true,   true,   GamePage::OnEntering},
    {LOBBY_LAYER_LUMO_MJ,       PlatformGame::Mahjong,        false,   false,  false,  GamePage::AfterTable},
    {LOBBY_LAYER_NEW_FPK,       {},                           true,    true,   false,  GamePage::Unasked},
    {LOBBY_LAYER_FRIEND_THEME,  {},                           true,    false,  true,   GamePage::Unasked},
};
// clang-format on

constexpr GamePage kNoGamePage;

}

const GamePage& GamePageOf(LOBBY_LAYER_TYPE type) {
    const auto* page = std::ranges::find(kGamePages, type, &GamePage::type);
    // A type without a row, such as `LOBBY_LAYER_NEWS`, gets the shared default, which has no game
    // id and leaves the missions `Unasked`. The table and the default last as long as the program,
    // so the reference may be kept.
    return page == std::end(kGamePages) ? kNoGamePage : *page;
}

}
