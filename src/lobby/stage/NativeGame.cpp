#include "lobby/stage/NativeGame.h"

#include <algorithm>

namespace PvMobile {
namespace {

std::span<const NativeGame> s_games;

}

std::span<const NativeGame> NativeGames() { return s_games; }
void SetNativeGames(std::span<const NativeGame> games) { s_games = games; }

const NativeGame* FindNativeGame(GameClientId gameClientId) {
    const auto found =
        std::find_if(s_games.begin(), s_games.end(), [&](const NativeGame& game) { return game.gameClientId == gameClientId; });
    return found == s_games.end() ? nullptr : &*found;
}

}
