#include "games/niuniu/wire/Codes.h"
#include "tests/games/every/GameRow.h"

namespace {

using namespace PvMobile;

/// One round against the banker. Being the banker isn't tested here, since it brings no other commands.
const GameRow::Entry s_row({
    .name = "BullBull",
    .game = "NiuNiu",
    .clientId = GameClient::BullBull,
    .changes = R"({"games": [{"name": "NiuNiu", "themes!": [
        {"name": "NiuNiu_1", "own": {"minGate": 500, "bankerLimit": 6000, "minBet": 20, "commission": 2, "botArrival": 200}}]}]})",
    .result = NiuNiu::NIU_NIU_G2U_GAME_RESULT,
    .enter =
        [](InLobby& player) {
            player.Open(LOBBY_LAYER_NIU_NIU);
            player.Tap("asPlayer");
        },
    .move =
        [](InLobby& player) {
            if (player.Shows("請選擇押注金額")) TapAny(player, {"deal"});
            return player.Find("leaveTable") != nullptr;
        },
    .leave = [](InLobby& player) { player.Tap("back"); },
});

}
