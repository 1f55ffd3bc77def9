/*
 * Describes how a player enters, plays and leaves one room of BigTwo, as a row whose three
 * functions `Visits` calls in turn.
 */
#include "games/ruv2/wire/Codes.h"
#include "tests/games/every/GameRow.h"

namespace {

using namespace PvMobile;

// The player exchanges their lowest card, and leaves the rest to automatic play.
const GameRow::Entry s_row({
    .name = "BigTwo",
    .game = "Ruv2",
    .clientId = GameClient::BigTwo,
    .changes = R"({"games": [{"name": "Ruv2", "themes!": [{"name": "Ruv2_4", "title": "換牌廳", "serverType": 1, "own": {"botArrival": 300},
        "setting": {"lobbyId": 13, "minMoney": 500, "scoreIndex": 5, "matchScore": 32, "roundCount": 1, "changeThree": 1, "themeGroup": 1,
                    "isJoinable": true}}]}]})",
    .result = Ruv2::G2U_ROUND_RESULT,
    .enter =
        [](InLobby& player) {
            player.Open(LOBBY_LAYER_BIG_2);
            player.Tap("room0");
        },
    .move =
        [](InLobby& player) {
            // The card is tapped before the exchange is confirmed. `Visits::PlayUntil` calls this
            // function again after later passes, so a button that isn't on the screen yet gets its
            // turn then.
            if (player.Find("changeYes")) {
                player.app.Tap({40, 100});
                TapAny(player, {"changeYes"});
            }
            TapAny(player, {"levelClose", "autoOn"});
            return player.Find("leaveGame") != nullptr;
        },
    .leave = [](InLobby& player) { player.Tap("leaveGame"); },
});

}
