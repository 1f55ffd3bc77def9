/*
 * Signs in a player for whom a prize is waiting, and reads the announcement and the money from the
 * screen, also after a second sign-in.
 */
#include <gtest/gtest.h>

#include "tests/support/InLobby.h"

TEST(WaitingPrizes, AreAnnouncedAndRaiseTheShownMoneyOnce) {
    InLobby player({.user = "bob", .changes = R"({"finance": {"waiting": [{"users": ["bob"], "prize": {"amount": 4321}}]}})"});
    EXPECT_TRUE(player.AwaitText("獲得 4321 i幣"));
    EXPECT_TRUE(player.AwaitText("9,321"));
    player.Picture("waiting-prize");

    player.SignOut();
    player.SignIn("bob");
    player.platform.Give("bob", {.amount = 100}, practice::Prize::Waiting);
    // 9,321 and the new 100. Had the first prize been added again, this would be 13,742.
    EXPECT_TRUE(player.AwaitText("9,421"));
}
