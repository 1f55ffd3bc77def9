/*
 * Checks what surrounds a hand of mahjong: getting and giving up a seat, leaving a game, and
 * private tables for friends. The players mostly play by themselves, and a test steps in only to
 * ask, leave or answer. It then compares the replies they heard with the money and career stored
 * by the platform. Settle is used where an answer must come at once, and a longer run where timers
 * have to fill the table or play the game.
 */
#include <gtest/gtest.h>

#include <numeric>

#include "practice/Hub.h"
#include "tests/games/mahjong/dealer/Parlour.h"

namespace {

using namespace Mj;
using practice::Message;
using test::Parlour;
using test::ScreenlessPlayer;

int Reason(const ScreenlessPlayer& player) { return player.Last<AssignAck>(ServerCode::AssignAck).reason; }
// Gets the career as a client would, by writing the room's reply and reading it back.
std::string Career(Parlour& parlour, const std::string& user) {
    std::string text;
    parlour.platform.Run([&](practice::Hub& hub) {
        const Message reply(0, hub.GetRoom("MJ_303").CareerReply(hub.GetPlayer(user)));
        const auto career = reply.Read().ReadObject<UserGameCareer>();
        text = std::to_string(career.entireLoss) + " lost, " + std::to_string(career.lostLink) + " left";
    });
    return text;
}
// The answer travels as a number: 1 to stay for the next game, 0 to leave.
Message Continue(bool stays) { return Message::Of(ClientCode::Continue, PvMobile::tagRequest{stays}); }

// Ana's request differs from a real choice only in its tai, and bob asks for a real choice that
// his 5000 don't suffice for. Both get the same reason.
TEST(MahjongRoom, TheRoomRefusesUnknownStakesAndTooLittleMoney) {
    Parlour parlour("MJ_Rich");
    ScreenlessPlayer &ana = parlour.Enter("ana"), &bob = parlour.Enter("bob");
    MobileGameServerInfo other = parlour.server;
    other.tai = 1;
    ana.AskFor(other);
    bob.AskFor(parlour.server);
    parlour.Settle();
    EXPECT_EQ(Reason(ana), AAR_VALIDATE_FAIL);
    EXPECT_EQ(Reason(bob), AAR_VALIDATE_FAIL);
}

// Cancelling works while the seat is still being sought and brings no further answer to the
// request, so the last reason stays "allocating". Once the game has started, the same command
// fails.
TEST(MahjongRoom, ASeatCanBeCancelledUntilTheTableIsFull) {
    Parlour parlour("MJ_303");
    ScreenlessPlayer& ana = parlour.Enter("ana");
    const auto cancel = [&] {
        ana.send(Message::Of(ClientCode::CancelAssign, CancelAssign()));
        parlour.Settle();
        return ana.Last<TableQuitAck>(ServerCode::TableQuit).result;
    };
    ana.AskFor(parlour.server);
    EXPECT_EQ(cancel(), GQRA_CANCEL_SUCCESS);
    EXPECT_EQ(Reason(ana), AAR_ALLOCATING);
    ana.AskFor(parlour.server);
    parlour.RunUntilHeard(ana, ServerCode::GameStart);
    EXPECT_EQ(Reason(ana), AAR_SUCCESS);
    EXPECT_EQ(cancel(), GQRA_CANCEL_FAILED);
}

// Leaving first costs 5 * 100 = 500. The amount is only held: when the others have finished, bob's
// account shows his real result instead.
TEST(MahjongRoom, PlayerWhoLeavesIsChargedFiveBaseStakesUntilTheGameEnds) {
    Parlour parlour("MJ_303");
    ScreenlessPlayer &ana = parlour.Enter("ana"), &bob = parlour.Enter("bob");
    ana.AskFor(parlour.server);
    bob.AskFor(parlour.server);
    // Runs up to a discard, so bob has seen the table and can be charged for leaving it.
    parlour.RunUntilHeard(ana, ServerCode::Throw);
    bob.send(Message::Of(ClientCode::Emote, Tw16::MjClientEmote{bob.id, 13}));
    bob.send(Message::Of(ClientCode::GameQuit, MjGameQuitReq()));
    parlour.Settle();
    EXPECT_EQ(ana.Last<Emote>(ServerCode::Emote).emote, 13);
    EXPECT_EQ(ana.Last<LostLink>(ServerCode::LostLink).userId, bob.id);
    EXPECT_EQ(parlour.platform.Money("bob"), 5000u - 500);

    ASSERT_TRUE(parlour.RunUntilHeard(ana, ServerCode::Finish));
    EXPECT_EQ(parlour.platform.Money("bob"), 5000u + ana.Last<GameFinish>(ServerCode::Finish).money[bob.seat]);
}

// The table may fill while the player cancels, or may never appear on the player's screen.
TEST(MahjongRoom, PlayerWhoLeavesBeforeSeeingTheTablePaysNothing) {
    Parlour parlour("MJ_303");
    // A silent player answers nothing, so the room can't tell that the table ever appeared on his
    // screen.
    ScreenlessPlayer &ana = parlour.Enter("ana"), &bob = parlour.Enter("bob", ScreenlessPlayer::Silent);
    ana.AskFor(parlour.server);
    bob.AskFor(parlour.server);
    ASSERT_TRUE(parlour.RunUntilHeard(bob, ServerCode::GameStart));
    bob.send(Message::Of(ClientCode::GameQuit, MjGameQuitReq()));
    ASSERT_TRUE(parlour.RunUntilHeard(ana, ServerCode::Finish));
    EXPECT_EQ(ana.Last<LostLink>(ServerCode::LostLink).userId, bob.id);
    EXPECT_EQ(parlour.platform.Money("bob"), 5000u);
    // Neither a loss nor a left game may be recorded, although the others were told that he had
    // gone.
    EXPECT_EQ(Career(parlour, "bob"), "0 lost, 0 left");
}

// The figures depend on chance, so several seeds are tried. A set drops duplicates and would be
// smaller than the list.
TEST(MahjongRoom, NoTwoPlayersAreTheSameFigure) {
    for (std::uint32_t seed = 1; seed <= 6; ++seed) {
        Parlour parlour("MJ_303", seed);
        ScreenlessPlayer& ana = parlour.Enter("ana");
        ana.AskFor(parlour.server);
        ASSERT_TRUE(parlour.RunUntilHeard(ana, ServerCode::RoleSelectEnd));
        const auto roles = ana.Last<RoleSelectEnd>(ServerCode::RoleSelectEnd).roles;
        EXPECT_EQ(std::set(roles.begin(), roles.end()).size(), roles.size()) << seed;
    }
}

// Nobody is left whose commands could drive the table, and the test runs no timers. The room has
// to finish the game by itself within a few passes.
TEST(MahjongRoom, ADesertedGameIsPlayedOutAndPaid) {
    Parlour parlour("MJ_Gold");
    ScreenlessPlayer& ana = parlour.Enter("ana");
    ana.AskFor(parlour.server);
    parlour.RunUntilHeard(ana, ServerCode::Throw);
    parlour.Leave(ana);
    bool isClosed = false;
    for (int pass = 0; pass < 3 && !isClosed; ++pass)
        parlour.platform.Run([&](practice::Hub& hub) { isClosed = practice::TableRoom::Of(hub, "MJ_Gold").Dealers().empty(); });
    EXPECT_TRUE(isClosed);
    // Her loss is limited to the charge for leaving, 5 * 300 = 1500.
    EXPECT_GE(parlour.platform.Money("ana"), 100000u - 5 * 300);
}

// A table that ana owns and bob has joined by its number. The third player, "poor", is in the room
// but has no seat. The parlour is declared first because the players are created from it.
struct MahjongFriends : testing::Test {
    // Returns the room's answer, which must come without a timer.
    FriendTableAnswer::Result Enter(ScreenlessPlayer& player, std::uint32_t number) {
        player.send(Message::Of(ClientCode::EnterFriendTable, RoomKey{number}));
        parlour.Settle();
        return player.Last<FriendTableAnswer>(ServerCode::FriendTableEntered).result;
    }
    void SetUp() override {
        ana.send(Message::Of(ClientCode::OpenFriendTable, FriendStakes{100, 20, 0}));
        parlour.Settle();
        key = ana.Last<FriendTableAnswer>(ServerCode::FriendTableOpened).key;
        // A fatal failure here keeps the test itself from running, so each test can rely on bob
        // having a seat.
        ASSERT_EQ(Enter(bob, key), FriendTableAnswer::Ok);
    }

    Parlour parlour{"MJ_Friends"};
    ScreenlessPlayer &ana = parlour.Enter("ana"), &bob = parlour.Enter("bob"), &poor = parlour.Enter("poor");
    std::uint32_t key = 0;
};

// Until the game starts only the two friends are listed, with the owner first. Then the free seats
// are filled up to four.
TEST_F(MahjongFriends, FindTheirTableByItsNumber) {
    EXPECT_EQ(bob.Last<RoomKey>(ServerCode::RoomKey).key, key);
    EXPECT_EQ(bob.Last<FriendSeats>(ServerCode::FriendsSeated).names, (std::vector<std::wstring>{L"安娜", L"小博"}));
    EXPECT_EQ(Enter(poor, key + 1), FriendTableAnswer::NoSuchTable);
    EXPECT_EQ(Enter(poor, key), FriendTableAnswer::MoneyDoesNotFit);
    ASSERT_TRUE(parlour.RunUntilHeard(bob, ServerCode::ManualGameStart));
    EXPECT_EQ(ana.Last<FriendSeats>(ServerCode::FriendsSeated).names.size(), 4u);
    // The answer for the same player and number has changed, so a full table is reported before
    // the lack of money.
    EXPECT_EQ(Enter(poor, key), FriendTableAnswer::TableIsFull);
}

TEST_F(MahjongFriends, PlayAgainForAsLongAsTheOwnerDoes) {
    parlour.RunUntilHeard(ana, ServerCode::Finish);
    bob.send(Continue(true));
    // Bob alone can't start the next game. The run ends with false because the table has nothing
    // more to do until the owner answers.
    EXPECT_FALSE(parlour.RunUntilHeard(bob, ServerCode::GameStart));
    EXPECT_EQ(ana.Last<StayResponse>(ServerCode::StayResponse).userId, bob.id);
    ana.send(Continue(true));
    ASSERT_TRUE(parlour.RunUntilHeard(bob, ServerCode::Finish));
    EXPECT_EQ(bob.Last<PvMobile::tagRequest>(ServerCode::OwnerDecision).type, 1);

    bob.send(Continue(false));
    // Bob's refusal must be delivered before ana's answer, so that his seat is already free when
    // she goes on.
    parlour.Settle();
    ana.send(Continue(true));
    ASSERT_TRUE(parlour.RunUntilHeard(ana, ServerCode::Finish)) << "a bot must take the free seat, so that the next game can begin";
    EXPECT_EQ(bob.Count(ServerCode::Finish), 2);
}

// Here the owner answers first. The table then waits for bob, but only until its timer runs out.
TEST_F(MahjongFriends, AreNotTakenIntoTheNextGameBeforeTheyAnswer) {
    parlour.RunUntilHeard(ana, ServerCode::Finish);
    ana.send(Continue(true));
    parlour.Settle();
    // Ana has seen just the first game start, and bob hasn't been told of her decision yet.
    EXPECT_EQ(std::pair(ana.Count(ServerCode::GameStart), bob.Count(ServerCode::OwnerDecision)), std::pair(1, 0))
        << "the next game must not begin before bob has answered";
    bob.send(Continue(true));
    ASSERT_TRUE(parlour.RunUntilHeard(bob, ServerCode::Finish));

    const std::uint32_t money = parlour.platform.Money("bob");
    ana.send(Continue(true));
    ASSERT_TRUE(parlour.RunUntilHeard(ana, ServerCode::Finish)) << "if bob doesn't answer, the next game must begin without him";
    // Bob has finished two games, and the third neither reaches him nor changes his money.
    EXPECT_EQ(std::pair(bob.Count(ServerCode::Finish), parlour.platform.Money("bob")), std::pair(2, money));
}

// Unlike in a public room, leaving costs nothing and isn't recorded in the career. The results of
// the four seats must still add up to zero.
TEST_F(MahjongFriends, MayLeaveAGameAndPayNothing) {
    parlour.RunUntilHeard(ana, ServerCode::Throw);
    parlour.Leave(bob);
    ASSERT_TRUE(parlour.RunUntilHeard(ana, ServerCode::Finish));
    EXPECT_EQ(parlour.platform.Money("bob"), 5000u);
    EXPECT_EQ(Career(parlour, "bob"), "0 lost, 0 left");
    const auto money = ana.Last<GameFinish>(ServerCode::Finish).money;
    EXPECT_EQ(std::accumulate(money.begin(), money.end(), 0), 0);
}

// The decision 0 must reach bob without any timer, as Leave only settles the table.
TEST_F(MahjongFriends, AreToldAtOnceIfTheOwnerLeavesBeforeAGame) {
    parlour.Leave(ana);
    EXPECT_EQ(bob.Last<PvMobile::tagRequest>(ServerCode::OwnerDecision).type, 0);
    EXPECT_EQ(Enter(bob, key), FriendTableAnswer::NoSuchTable)
        << "bob must still be in the room and get an answer, but ana's table must be gone";
}

// Leave has delivered all waiting commands, so the count of 0 shows that the news is held back
// while the game goes on.
TEST_F(MahjongFriends, AreToldAfterTheGameIfTheOwnerLeavesDuringIt) {
    parlour.RunUntilHeard(ana, ServerCode::Throw);
    parlour.Leave(ana);
    EXPECT_EQ(bob.Count(ServerCode::OwnerDecision), 0);
    parlour.RunUntilHeard(bob, ServerCode::Finish);
    EXPECT_EQ(bob.Last<PvMobile::tagRequest>(ServerCode::OwnerDecision).type, 0);
    EXPECT_EQ(Enter(bob, key), FriendTableAnswer::NoSuchTable);
}

}
