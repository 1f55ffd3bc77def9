/*
 * Talks to the practice platform's Big Two table through bare commands, without the app. One test
 * lets two simulated clients play whole games by the client's rules, and the others send
 * hand-picked commands as one or two guests. A round starts when the guests have answered the
 * start, the dealing and the exchange of cards. The results are then checked against the accounts,
 * the penalties and the reasons that the table gives.
 */
#include <gmock/gmock.h>

#include "games/ruv2/rules/Decisions.h"
#include "games/ruv2/wire/PlayRecords.h"
#include "practice/games/table/Bots.h"
#include "tests/games/ruv2/Hands.h"
#include "tests/support/Runs.h"
#include "tests/support/WireTable.h"

// The practice platform's table, command by command.
namespace Ruv2 {
namespace {

using Guest = WireTable::Guest;

// Both accounts are large enough to survive many lost games, and the final check adds the winnings
// to this same amount.
constexpr char kRich[] = R"({"accounts": [{"name": "ana", "money": 50000000}, {"name": "bob", "money": 50000000}]})";

/// Plays by the client's rules: begins a round with the lowest card, and later plays the strongest type of combination that is allowed.
struct Client {
    // Answers one command of the table at a time, and keeps the hand, the cards on the table and
    // the running totals up to date between calls.
    void Hear(const practice::Message& command) {
        Velkor::MemoryReader content = command.Read();
        switch (command.type) {
            case G2U_GAME_START:
                guest.Send(U2G_REPLACEMENT_INFO);
                return guest.Send(U2G_ROUND_OPEN_INFO);
            case G2U_ROUND_OPEN_INFO: {
                const auto info = content.ReadObject<RoundOpenInfo>();
                hand.Initialize(info.cards);
                first = info.firstAccountId;
                // Cards left from the round before would otherwise limit the first play of this
                // one.
                table = {};
                return guest.Send(U2G_PLAYING);
            }
            case G2U_CHANGE_START:
                // Gives away between none and three cards from the front of the hand.
                return guest.Send(U2G_CHANGE_THREE,
                                  ChangeThreeInfo{{hand.GetCards().begin(), hand.GetCards().begin() + chance.Between(0, 3)}});
            case G2U_CHANGE_RESULT: {
                const auto result = content.ReadObject<ChangeThreeResult>();
                // The table sends just the changes, so the client has to work out its new hand
                // itself. The size check fails if the numbers of given and received cards differ.
                hand.Erase(result.givenCards);
                hand.Assign(result.receivedCards);
                EXPECT_EQ(hand.Size(), kHandSize);
                // The exchange may pass the opening card to somebody else, so the player who
                // begins is taken from this result.
                first = result.firstAccountId;
                return guest.Send(U2G_CHANGE_FINISH);
            }
            case G2U_CHANGE_FINISH:
                if (first == id) guest.Send(U2G_DISCARD, PokerHand{HAND_SINGLE, {hand.GetCards().front()}});
                return;
            case G2U_DISCARD:
            case G2U_PASS:
                return OnAction(content.ReadObject<PlayActionInfo>());
            case G2U_ROUND_RESULT:
                return OnResult(content.ReadObject<RoundResultInfo>());
            case G2U_GAME_RESULT:
                // Leaving is the client's part here. The game is counted when the table confirms
                // it with G2U_LEAVE_ROOM.
                return guest.Send(U2G_QUIT_GAME, std::uint8_t{LEAVE_GAME_OVER});
            case G2U_LEAVE_ROOM:
                EXPECT_EQ(content.ReadUint8(), LEAVE_GAME_OVER);
                ++games;
                return;
            case G2U_ACTION_ERROR:
                FAIL() << "the table has refused a play, for reason " << int{content.ReadUint8()};
        }
    }

    void OnAction(const PlayActionInfo& action) {
        // Cards leave the hand when the table reports the play, not when it is sent, so a refused
        // play wouldn't lose them.
        if (action.accountId == id) hand.Erase(action.hand.cards);
        // Bots have the account ids from kFirstAccountId upwards. Their passes are recorded as a
        // type too.
        if (action.accountId >= practice::Bots::kFirstAccountId) botsPlayed.insert(action.hand.type);
        if (action.hand.type != HAND_PASS) table = action.hand;
        // Must follow the line above: a flag of 0 clears the table even if this action has just
        // laid cards on it, and the next player may then lead freely.
        if (action.continueFlag == 0) table = {};
        if (action.nextAccountId != id) return;
        hand.ResetPokerHands(table);
        // The first type found from the top down is played, and the client passes if no type can
        // beat the table.
        for (int type = HAND_STRAIGHT_FLUSH; type >= HAND_SINGLE; --type) {
            if (hand.HasCombination(PokerHandType(type)))
                return guest.Send(U2G_DISCARD, hand.GetDiscardInfo(hand.GetIndexCombinationBy(PokerHandType(type)), table));
        }
        guest.Send(U2G_PASS);
    }

    void OnResult(const RoundResultInfo& result) {
        int sum = 0;
        for (const RoundResultUserInfo& user : result.users) {
            sum += user.resultValue2;
            if (user.accountId != id) continue;
            won += user.resultValue2;
            // The winner's last cards come with the result and not as a play, so the winner's hand
            // here still holds them. For a loser, the entry lists the cards left over.
            EXPECT_EQ(result.winnerAccountId == id ? result.cards : user.cards, hand.GetCards());
        }
        // What one player wins, the others pay, so the table itself keeps nothing.
        EXPECT_EQ(sum, 0);
        guest.Send(U2G_NEXT_ROUND);
    }

    Guest& guest;
    std::uint32_t id;
    // Seeded with the account id, so a client makes the same choices in every run. This needs id
    // to be declared before it.
    practice::Chance chance{id};
    UserHandCard hand = Holding({});
    PokerHand table = {};
    std::uint32_t first = 0;
    int games = 0, won = 0;
    std::set<PokerHandType> botsPlayed = {};
};

TEST(BigTwoDealer, TwoClientsPlayGameAfterGame) {
    WireTable table(kRich);
    // The numbers are the account ids of ana and bob. A wrong one would leave its client waiting
    // for a turn that it doesn't recognise.
    Client clients[] = {{table.SignIn("ana"), 1001}, {table.SignIn("bob"), 1002}};
    for (Client& client : clients) ASSERT_TRUE(client.guest.Join("Ruv2_2"));
    const int games = test::Runs(3, 300);
    // The clock moves this far in each check below: about the time that a bot takes for a move.
    constexpr std::uint64_t kBotsThought = 1500;
    for (int game = 1; game <= games; ++game) {
        for (Client& client : clients) client.guest.Send(U2G_OPEN_ROOM_AUTO, MatchOption{true, 20});
        // Called again and again by Await: it hands the clients their commands, moves the clock
        // on, and then looks whether both have finished this game.
        const auto isOver = [&] {
            for (Client& client : clients) {
                for (const practice::Message& command : client.guest.TakeAll()) client.Hear(command);
            }
            Velkor::TickClock::Advance(kBotsThought);
            return clients[0].games == game && clients[1].games == game;
        };
        ASSERT_TRUE(table.Await(isOver, 900000)) << "game " << game;
    }
    for (const Client& client : clients) EXPECT_EQ(table.platform.Money(client.guest.name), 50000000 + client.won);
    EXPECT_GE(clients[0].botsPlayed.size(), test::Runs(4, 8));
    table.Pass(1000);
    // The table must be closed once both players have left it.
    EXPECT_EQ(table.NumTables("Ruv2_2"), 0u);
}

TEST(BigTwoDealer, PlayerWhoLeavesDoesNotReduceAnybodysWin) {
    // The first entry is an empty function: Bob stays, and this gives the win that the other two
    // must match.
    const std::function<void(Guest&)> ways[] = {
        {},
        [](Guest& bob) { bob.Disconnect(); },
        [](Guest& bob) { bob.Send(U2G_QUIT_GAME, std::uint8_t{LEAVE_IN_PLAY}); },
    };
    std::vector<std::int64_t> wins;
    for (const auto& leave : ways) {
        WireTable table(R"({"accounts": [{"name": "bob", "money": 100000}]})");
        // Ana gets a hand with one card of each rank, which wins in a single play. The three other
        // twos go to three different opponents.
        table.platform.Lay("Ruv2_3", "3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C  2D ?12  2H ?12  2S");
        Guest &ana = table.SignIn("ana"), &bob = table.SignIn("bob");
        for (Guest* guest : {&ana, &bob}) {
            ASSERT_TRUE(guest->Join("Ruv2_3"));
            guest->Send(U2G_OPEN_ROOM_AUTO, MatchOption{false, 50});
            guest->Take(G2U_PERMIT_OPEN_ROOM_AUTO);  // "ana" comes first, and so gets the first hand
        }
        for (Guest* guest : {&ana, &bob}) {
            guest->Take(G2U_GAME_START);
            for (const RequestCode request : {U2G_REPLACEMENT_INFO, U2G_ROUND_OPEN_INFO, U2G_PLAYING}) guest->Send(request);
        }
        ana.Take(G2U_CHANGE_FINISH);
        if (leave) {
            leave(bob);
            // Wait for this notice, or ana might win before the table knows that Bob is gone.
            ana.Take(G2U_PLAYER_LOST_LINK);
        }
        ana.Send(U2G_DISCARD, HandOf("3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C"));
        ana.Take(G2U_ROUND_RESULT);
        wins.push_back(table.platform.Money("ana") - 100000);
    }
    EXPECT_THAT(wins, testing::Each(wins.front()));
}

class BigTwoTable : public testing::Test {
protected:
    /// Joins a room and plays up to the first turn.
    void Begin(const std::string& cards, const std::string& room = "Ruv2_1", std::uint32_t stake = 10) {
        table.platform.Lay(room, cards);
        ASSERT_TRUE(ana.Join(room));
        ana.Send(U2G_OPEN_ROOM_AUTO, MatchOption{false, stake});
        ana.Take(G2U_GAME_START);
        for (const RequestCode request : {U2G_REPLACEMENT_INFO, U2G_ROUND_OPEN_INFO, U2G_PLAYING}) ana.Send(request);
        ana.Take(G2U_CHANGE_FINISH);
    }

    WireTable table;
    // Refers to a guest kept by the table, so the table must be declared first.
    Guest& ana = table.SignIn("ana");
};

TEST_F(BigTwoTable, TheTableRefusesForbiddenPlaysAndAPlayerWhoLeavesPaysAPenalty) {
    Begin("3C 3D 3H 5C 7C 9C JC 4D 6H 8S TD QH 2S", "Ruv2_3", 50);
    // The first two plays are proper combinations from ana's hand, but this room doesn't allow
    // their types. The ace of spades isn't in her hand at all.
    for (const auto& [cards, hint] : {std::pair("3C 5C 7C 9C JC", NO_FLUSH), {"3C 3D 3H", NO_THREE_OF_A_KIND}, {"AS", WRONG_HAND_TYPE}}) {
        ana.Send(U2G_DISCARD, HandOf(cards));
        EXPECT_EQ(ana.Take(G2U_ACTION_ERROR).content.at(0), hint) << cards;
    }
    ana.Send(U2G_DISCARD, HandOf("4D"));
    EXPECT_EQ(ana.Take<PlayActionInfo>(G2U_DISCARD).hand, HandOf("4D")) << "in this room, the 3 of clubs need not lead";
    // Her turn ended with the accepted 4D, so even a pass is refused now.
    ana.Send(U2G_PASS);
    EXPECT_EQ(ana.Take(G2U_ACTION_ERROR).content.at(0), WRONG_DISCARD_PLAYER);

    // The second request must not cost a second penalty.
    for (int twice = 0; twice < 2; ++twice) ana.Send(U2G_QUIT_GAME, std::uint8_t{LEAVE_IN_PLAY});
    table.Pass(5000);
    // After the 4D, 12 of the 13 cards are left, and the penalty is counted with that number at
    // the stake of 50.
    EXPECT_EQ(100000 - table.platform.Money("ana"), FineForLeaving({50, RULE_LAST_THREE_DOUBLES, 3, true, 12, true, 1}));
    EXPECT_EQ(table.NumTables("Ruv2_3"), 0u);
}

TEST_F(BigTwoTable, PlayerWhoLeavesPaysOnlyWhatTheAppCouldNameAndWinsNothing) {
    const std::string dragon = "3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C";  // a hand that would win at once
    // Returns what leaving has cost, measured on the platform's account.
    const auto leave = [&] {
        const std::uint32_t before = table.platform.Money("ana");
        ana.Send(U2G_QUIT_GAME, std::uint8_t{LEAVE_IN_PLAY});
        table.Pass(5000);
        return before - table.platform.Money("ana");
    };
    Begin(dragon);
    // She still holds all 13 cards, and the winning hand is worth nothing because it was never
    // played.
    EXPECT_EQ(leave(), FineForLeaving({10, 0, 2, true, 13, true, 0}));

    table.platform.Lay("Ruv2_1", dragon);
    ana.Send(U2G_OPEN_ROOM_AUTO, MatchOption{false, 10});
    ana.Take(G2U_GAME_START);
    // U2G_PLAYING is left out on purpose, so the table doesn't yet count her as playing.
    for (const RequestCode request : {U2G_REPLACEMENT_INFO, U2G_ROUND_OPEN_INFO}) ana.Send(request);
    EXPECT_EQ(leave(), 10u * 50) << "the round hasn't begun for ana, so leaving must cost only the least penalty";
}

TEST_F(BigTwoTable, TheTablePaysEachSignetAndRemovesAPlayerWhoDoesNotGoOn) {
    Begin("3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C  2D 2H 2S");
    ana.Send(U2G_DISCARD, HandOf("3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C"));
    const auto result = ana.Take<RoundResultInfo>(G2U_ROUND_RESULT);
    EXPECT_EQ(ana.Count(G2U_DISCARD), 0) << "the winning hand must come with the result, not as a play before it";
    std::vector<int> changes;
    for (const RoundResultUserInfo& user : result.users) changes.push_back(user.resultValue2);
    // The amounts are multiples of 130, the stake of 10 times 13 cards. The winner gets 130 * 32,
    // which is the sum of the shares 16, 8 and 8.
    EXPECT_THAT(changes, testing::UnorderedElementsAre(130 * 32, -130 * 16, -130 * 8, -130 * 8));
    // Ana never sends U2G_NEXT_ROUND, so the table gives up on her after a while.
    EXPECT_EQ(ana.Take(G2U_LEAVE_ROOM).content.at(0), LEAVE_ROUND_RESULT_TIMEOUT);
}

TEST_F(BigTwoTable, TheFreeRoomGoesOnWithAPlayerWhoHasNoCoins) {
    // Takes away the whole starting balance.
    table.platform.Pay("ana", -100000);
    const std::string dragon = "3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C";
    Begin(dragon, "Ruv2_5", 0);
    ana.Send(U2G_DISCARD, HandOf(dragon));
    ana.Take(G2U_ROUND_RESULT);
    ana.Send(U2G_NEXT_ROUND);
    table.Pass(5000);
    // A game result would mean that the table has ended the game for lack of money.
    EXPECT_EQ(ana.Count(G2U_GAME_RESULT), 0);
}

TEST_F(BigTwoTable, AResultStaysDueForALetterUntilTheClientHasShownIt) {
    Begin("3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C");
    ana.Send(U2G_DISCARD, HandOf("3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C"));
    ana.Take(G2U_ROUND_RESULT);
    ana.Send(U2G_NEXT_ROUND);
    // Reports the app as active and then reads the amount still due at ana's seat. Settle comes
    // between the two so that the table has handled the report. Each call sends a new report,
    // which is why two calls can give different amounts.
    const auto unshown = [&] {
        std::int64_t coins = 0;
        ana.Send(U2G_AGENT, false);
        table.Settle();
        table.platform.Run([&](practice::Hub& hub) { coins = hub.GetPlayer("ana").Seats().front()->unshown; });
        return coins;
    };
    EXPECT_GT(unshown(), 0) << "the client has only begun to show the result, so it must still be due for a letter";
    EXPECT_EQ(unshown(), 0);
}

TEST_F(BigTwoTable, TheTableWaitsForAPlayerInAnotherAppAndGivesThemTheFullTime) {
    Begin("3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C");
    ana.Send(U2G_DISCARD, HandOf("3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C"));
    ana.Take(G2U_ROUND_RESULT);
    // Drops what has arrived so far. The first round's G2U_ROUND_OPEN_INFO might otherwise satisfy
    // the last line of this test.
    ana.Forget();
    ana.Send(U2G_MOBILE_AGENT, true);
    // In this time a player who hadn't reported being away would be removed for not going on.
    table.Pass(80000);
    ana.Send(U2G_MOBILE_AGENT, false);
    table.Pass(25000);  // the player sees the rest of the result
    ana.Send(U2G_NEXT_ROUND);
    ana.Take(G2U_ROUND_OPEN_INFO);
}

TEST_F(BigTwoTable, PlayerWhoNeverSawTheirCardsPaysNothing) {
    ana.Join("Ruv2_1");
    ana.Send(U2G_OPEN_ROOM_AUTO, MatchOption{false, 10});
    // Ana doesn't answer the start of the game, so she is removed before any cards are shown to
    // her, and the account below stays whole.
    EXPECT_EQ(ana.Take(G2U_LEAVE_ROOM).content.at(0), LEAVE_REPLACEMENT_TIMEOUT);
    EXPECT_EQ(table.platform.Money("ana"), 100000u);
}

}
}
