/*
 * Builds two rows for the same game from one template; they differ in name, in the settings for
 * exchange and allocation, and in the `special` number.
 */
#include "games/zavir13/wire/Codes.h"
#include "tests/games/every/GameRow.h"

namespace {

using namespace PvMobile;

/// A game of one round in the only room there is.
GameRow Room(const std::string& name, const std::string& setting, int special) {
    // `setting` follows a comma, so it must hold at least one member and no comma at its end.
    // `special` is written in decimal: 0x32 becomes 50.
    const std::string theme = R"({"name": "P13Game_1", "serverType": 1, "setting": {"lobbyId": 11, "minMoney": 200, "matchScore": 4,
        "roundCount": 1, "multiplier": 8, "themeGroup": 1, "isJoinable": true, )" +
                              setting + R"(}, "own": {"botArrival": 300, "special": )" + std::to_string(special) + "}}";
    return {
        .name = name,
        .game = "Zavir13",
        .clientId = GameClient::ThirteenCards,
        .changes = R"({"games": [{"name": "Zavir13", "themes!": [)" + theme + "]}]}",
        .result = Zavir13::PK13_SERVER_GAME_PLAY_WIN,
        .enter =
            [](InLobby& player) {
                player.Open(LOBBY_LAYER_POKER_13);
                player.Tap("room0");
            },
        .move =
            [](InLobby& player) {
                // "send" is tried only after a suggestion was tapped, and neither while a question
                // could be answered.
                if (!TapAny(player, {"specialYes", "exchangeNo"}) && TapAny(player, {"suggestion0"})) TapAny(player, {"send"});
                return player.Find("leaveGame") != nullptr;
            },
        .leave = [](InLobby& player) { player.Tap("leaveGame"); },
    };
}

const GameRow::Entry s_assigned(Room("ThirteenWithExchange", R"("isAutoAllocate": true, "changeThree": 1)", 0x32));
const GameRow::Entry s_chosen(Room("ThirteenByChoice", R"("changeThree": 2)", 0x20));

}
