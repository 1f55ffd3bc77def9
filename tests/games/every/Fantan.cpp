/*
 * Registers two rows for the same game, which differ in name and in their changes to the
 * platform's world. Room pastes its arguments into a JSON theme and gives both rows the same
 * touches: enter opens the room, move plays from the hands, and leave taps the button whose
 * appearance made move return true.
 */
#include "games/fantan/views/HandCardsButton.h"
#include "games/fantan/wire/Codes.h"
#include "tests/games/every/GameRow.h"
#include "tests/support/Shown.h"

namespace {

using namespace PvMobile;

/// A game of one round in the only room there is, against bots that play without a pause.
GameRow Room(const std::string& name, const std::string& setting, int special) {
    // The setting is pasted right behind the last member of its JSON object, so it must be empty
    // or start with a comma. The special number is written in decimal: 0x18 becomes 24.
    const std::string theme = R"({"name": "FTGame_1", "serverType": 1, "setting": {"lobbyId": 11, "minMoney": 40, "matchScore": 2,
        "scoreIndex": 1, "roundCount": 1, "changeThree": 2, "multiplier": 4096, "themeGroup": 1, "isJoinable": true)" +
                              setting + R"(}, "own": {"botArrival": 300, "botPause": 0, "special": )" + std::to_string(special) + "}}";
    return {
        .name = name,
        .game = "Fantan",
        .clientId = GameClient::Fantan,
        .changes = R"({"games": [{"name": "Fantan", "themes!": [)" + theme + "]}]}",
        .result = Fantan::FT_SERVER_GAME_PLAY_WIN,
        .enter =
            [](InLobby& player) {
                player.Open(LOBBY_LAYER_FAN_TAN);
                player.Tap("room0");
            },
        .move =
            [](InLobby& player) {
                for (const auto* hand : player.All<Fantan::HandCardsButton>()) {
                    const auto card = std::ranges::find(hand->GetCards(), false, &Fantan::CardEntry::isDisabled);
                    if (hand->IsLocked() || card == hand->GetCards().end()) continue;
                    // Worked out once, before the first tap, so both taps hit the same spot even
                    // if the first one moves the card.
                    const engine::Vec2 uncovered = test::Corner(*card->sprite);
                    player.app.Tap(uncovered);
                    player.app.Tap(uncovered);
                }
                return player.Find("leaveGame") != nullptr;
            },
        .leave = [](InLobby& player) { player.Tap("leaveGame"); },
    };
}

const GameRow::Entry s_assigned(Room("Fantan", R"(, "isAutoAllocate": true)", 0x18));
const GameRow::Entry s_chosen(Room("FantanClosedByChoice", "", 0x44));

}
