#include "games/blackjack/wire/Codes.h"
#include "tests/games/every/GameRow.h"

namespace {

using namespace PvMobile;

/// One round, at a table with one bot.
const GameRow::Entry s_row({
    .name = "BlackJack",
    .game = "BlackJack",
    .clientId = GameClient::Blackjack,
    .changes = R"({"games": [{"name": "BlackJack", "themes": [{"name": "BlackJack_1", "own": {"players": 2}}]}]})",
    .result = BlackJack::BJ_G2U_ROUND_RESULT_NOTIFY,
    .enter =
        [](InLobby& player) {
            player.Open(LOBBY_LAYER_BLACK_JACK);
            player.Run(std::chrono::seconds(1));  // the page ignores a choice of room in its first frames
            player.Tap("room0");
        },
    .move =
        [](InLobby& player) {
            if (TapAny(player, {"chip0"})) TapAny(player, {"deal"});
            TapAny(player, {"no", "stand"});
            return player.Find("Win") || player.Find("Lose") || player.Find("Drew");
        },
    .leave =
        [](InLobby& player) {
            player.Tap("leave");
            player.AnswerBox();
        },
});

}
