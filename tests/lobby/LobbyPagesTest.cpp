/*
 * Walks through pages of the lobby, takes a picture of each, and requires that going back leads to
 * the main page each time.
 */
#include <gmock/gmock.h>

#include "tests/support/InLobby.h"

using namespace PvMobile;
using namespace std::chrono_literals;

TEST(LobbyPages, Look) {
    InLobby player;
    player.Picture("main");
    player.Tap("MoreBtn");
    player.Run(1s);
    player.Picture("more");
    player.Tap("more2");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_SYSTEM));
    player.Picture("settings");
    player.Back();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    for (int type : {7, 38, 17, 46, 23}) {
        player.Open(LOBBY_LAYER_TYPE{type});
        player.Run(1s);
        player.Picture(std::to_string(type));
        player.Back();
        // A box that comes up on leaving must be answered before the main page can return.
        player.AnswerBox();
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    }
    player.SignOut();
}
