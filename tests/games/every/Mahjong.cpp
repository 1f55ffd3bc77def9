/*
 * Registers a game whose cards are laid in advance and whose moves are made by MahjongFinger.
 * World fills the platform's world with copies of one hand, and BreakOff takes the place of the
 * back key for leaving the table.
 */
#include "games/mahjong/wire/Codes.h"
#include "tests/games/every/GameRow.h"
#include "tests/support/MahjongFinger.h"

namespace {

using namespace PvMobile;

// One short round, with a pung, a declared ready hand, a flower and a self-draw.
constexpr char kWorld[] = R"({"games": [{"name": "LumoMJ", "themes": [{"name": "MJ_303", "own": {"botArrival": 300, "laid": [LAID]}}]}]})";
constexpr char kHand[] =
    R"("banker: left; me: 123m 456m 789m 55p 23s 77z 1z; draws: 5p 9p 9p 9s 1f 3z 3z 3z 1s; tail: 2z; idle: right across left")";

std::string World() {
    std::string hands = kHand;
    // Together with the first copy this makes 301 hands. Each has its own quotes, so joined by
    // commas they form the items of the JSON list in kWorld.
    for (int i = 0; i < 300; ++i) hands += std::string(",") + kHand;  // enough for a long run
    std::string world = kWorld;
    return world.replace(world.find("LAID"), 4, hands);
}

bool BreakOff(InLobby& player) {
    if (!MahjongFinger::Table()) return false;
    // One step per call: "system" is tapped only if none of the three is visible, and a later call
    // can use what has opened by then.
    if (!TapAny(player, {"cancel", "leaveGame", "leave"})) TapAny(player, {"system"});
    return true;
}

const GameRow::Entry s_row({
    .name = "Mahjong",
    .game = "LumoMJ",
    .clientId = GameClient::Mahjong,
    .changes = World(),
    .result = Mj::ServerCode::Win,
    .enter =
        [](InLobby& player) {
            player.Open(LOBBY_LAYER_LUMO_MJ_MAIN);
            player.Tap("room1");
        },
    .move = [](InLobby& player) { return MahjongFinger(player).Move(); },
    .leave = [](InLobby& player) { player.Tap("leaveGame"); },
    .breakOff = BreakOff,
});

}
