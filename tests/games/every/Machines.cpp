/*
 * Registers two games that share one set of steps. Machine wraps a game's betting check and its
 * play taps into a row: enter resets the round counter and lays the cards before the game opens,
 * and move deals while the game is betting and plays otherwise. Both rows use the same counter, so
 * a game has to start with enter.
 */
#include "games/dragon/stage/DragonShootLayer.h"
#include "games/fpk/stage/FPKLayer.h"
#include "tests/games/every/GameRow.h"

// Dragon-gate and video poker have no end, so a game is two rounds here.
namespace {

using namespace PvMobile;

int s_rounds = 0;

template <class Layer>
bool IsIn(InLobby& player, auto state) {
    // The cast gives null if there is no page or a different one, which counts as not being in the
    // state.
    const auto* game = dynamic_cast<Layer*>(player.Page());
    return game && game->State() == state;
}

GameRow Machine(const char* name, GameClientId id, LOBBY_LAYER_TYPE type, int result, std::vector<std::string> laid,
                std::function<bool(InLobby&)> isBetting, std::function<void(InLobby&)> play) {
    return {
        .name = name,
        .game = name,
        .clientId = id,
        .result = result,
        .enter =
            [=](InLobby& player) {
                s_rounds = 0;
                for (const std::string& cards : laid) player.platform.Lay(std::string(name) + "_2", cards);
                player.Open(type);
            },
        .move =
            [=](InLobby& player) {
                // While betting, the counter's values 0 and 1 lead to a deal, and 2 ends the game,
                // so the third betting call returns true.
                if (!isBetting(player))
                    play(player);
                else if (s_rounds++ == 2)
                    return true;
                else
                    TapAny(player, {"deal"});
                return false;
            },
        .leave = [](InLobby& player) { player.Tap("back"); },
    };
}

const GameRow::Entry s_dragon(Machine(
    "DragonShoot", GameClient::DragonGate, LOBBY_LAYER_DRAGON_SHOOT, DragonShoot::Code::LastCard, {"3C JD 7H", "8C 8D 3H"},
    [](InLobby& player) { return IsIn<DragonShoot::DragonShootLayer>(player, DragonShoot::DS_BLIND_BET); },
    [](InLobby& player) {
        TapAny(player, {"shoot", "big"});
        TapAny(player, {"small"});
    }));

const GameRow::Entry s_poker(Machine(
    "FPK", GameClient::VideoPoker, LOBBY_LAYER_FPK, FPK::G2U_DEAL_TWO, {"9C 9D 9H 2S 5D"},
    [](InLobby& player) { return IsIn<FPK::FPKLayer>(player, FPK::FPK_BETTING); },
    [](InLobby& player) {
        // TapAny stops at its first hit, so the other three are tried only if there is no "red".
        if (!TapAny(player, {"red"})) TapAny(player, {"double", "feverHold", "hold"});
        TapAny(player, {"takePool"});
    }));

}
