/*
 * Breaks one player's connection and signs in another, to show that the manager then hands out a
 * new model and that no score is carried over.
 */
#include "models/PokerServiceManager.h"
#include "models/chance/PokerSlotModel.h"
#include "tests/support/InLobby.h"

using namespace Pv2;

TEST(NextPlayer, GetsNoDataOfThePlayerWhoseConnectionBroke) {
    InLobby player;
    PokerServiceManager& manager = *PokerServiceManager::Instance();
    // Fetches the model anew in each call, since a kept pointer could go on showing ana's score.
    const auto score = [&] { return manager.GetPokerRankingModel()->GetDefaultRankingModel()->GetCurrentScore(); };
    ASSERT_TRUE(player.Await([&] { return manager.GetPokerRankingModel()->GetDefaultRankingModel()->HasRanking(); }));
    player.platform.ReportRound("ana", "Echo1", 100, 700);
    ASSERT_TRUE(player.Await([&] { return score() == 700; }));
    // Holding the old model keeps it alive, so the new one can't take over its address and look
    // equal.
    const auto anasSlot = manager.GetPokerSlotModel();

    // Shut the login server, so that the login stage doesn't sign ana in again by itself.
    player.platform.Shut("login");
    player.platform.Fault({.kind = practice::Fault::Reset, .user = "ana"});
    player.platform.Pay("ana", 1);
    player.AnswerBox();
    player.platform.Open("login");
    player.SignIn("bob");
    EXPECT_NE(manager.GetPokerSlotModel(), anasSlot);
    EXPECT_TRUE(player.Await([&] { return manager.GetPokerSlotModel()->IsRunning(); }));
    EXPECT_EQ(score(), 0);
}
