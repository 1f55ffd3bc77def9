/*
 * Plays the part of one or two game clients at the practice platform's table and checks what the
 * table sends back. Constructing a Client signs it in and has a table assigned to it; Open and
 * TakeDeal then bring it to the start of play and must be called in that order. After that, a test
 * sends commands and takes the answers, while Pass moves the table's clock and the platform object
 * lays the cards and changes or reads the accounts.
 */
#include <gmock/gmock.h>

#include "games/fantan/rules/CardGen.h"
#include "games/fantan/wire/RoomRecords.h"
#include "tests/games/fantan/Deals.h"
#include "tests/support/WireTable.h"

// Tests the practice platform's Fantan table, command by command.
namespace fantan {
namespace {

using namespace Table;

const std::string kRoom = "FTGame_1";
// Bots answer without a pause in this world, so the time that a test lets pass goes to the
// clients' own turns.
const std::string kQuick = R"({"games": [{"name": "Fantan", "themes": [{"name": "FTGame_1", "own": {"botPause": 0}}]}]})";
constexpr int kValue = 5;
constexpr std::uint8_t kYes = 1, kNo = 0;

struct Client {
    Client(WireTable& table, const std::string& name) : wire(table.SignIn(name)) {
        wire.Join(kRoom);
        wire.Send(CLIENT_VALIDATE, std::uint16_t{0});
        id = wire.Take<Validate>(SERVER_VALIDATE).id;
        wire.Send(CLIENT_FIRST_DATA, kNo);
        wire.Take(SERVER_AUTO_TABLE);
        wire.Send(FT_CLIENT_GAME_AUTO_ASSIGN, kYes);
        wire.Take(FT_SERVER_GAME_AUTO_ASSIGN);
    }
    void Open() {
        wire.Take(SERVER_GAME_START);
        wire.Send(CLIENT_PLAY_READY, Ready{id});
        wire.Send(CLIENT_SINGLE_TABLE_PLAYERS, kYes);
    }
    void TakeDeal() {
        deal = wire.Take<tagFT_SERVER_PLAY_BASE>(SERVER_PLAY_BASE);
        wire.Send(CLIENT_PLAY_START, kYes);
    }
    tagFT_SERVER_THROW_CARDS TakePlay() { return wire.Take<tagFT_SERVER_THROW_CARDS>(FT_SERVER_GAME_PLAY_THROW); }
    // Reads plays, the client's own included, until one names this client as next. The play that
    // gives it the turn must still be unread. The player who opens the round has no such play
    // before their first turn.
    void AwaitTurn() {
        while (TakePlay().nextId != id) continue;
    }
    // Use this only for a card that the table must refuse: it takes an error as the answer, and an
    // accepted card brings none.
    Refusal Refused(Card card) {
        wire.Send(FT_CLIENT_GAME_PLAY_THROW, card);
        return static_cast<Refusal>(wire.Take<Request>(FT_SERVER_GAME_PLAY_ERROR).value);
    }

    WireTable::Guest& wire;
    PlayerId id = 0;
    tagFT_SERVER_PLAY_BASE deal;
};

TEST(FantanDealer, RefusesWhatTheRulesForbidAndWaitsOnlySoLong) {
    WireTable table(kQuick);
    // The door card KH makes hearts the opening suit. The four laid cards go to ana, so she holds
    // 7H and must begin.
    table.platform.Lay(kRoom, "door=KH 7H 7S 9H 8S");
    Client ana(table, "ana");
    ana.Open();
    ana.TakeDeal();
    EXPECT_EQ(ana.deal.firstId, ana.id);
    ana.wire.Take(SERVER_ALL_READY);
    EXPECT_EQ(ana.wire.Count(FT_SERVER_GAME_PLAY_START), 4);

    // At this moment only 7H may be played. 7S therefore doesn't fit although it is a seven, and
    // covering 9H is forbidden while 7H can be played.
    EXPECT_EQ(ana.Refused(CardOf("7S")), Refusal::DoesNotFit);
    EXPECT_EQ(ana.Refused(CardOf("9H") | kCovered), Refusal::MustPlay);
    EXPECT_EQ(ana.Refused(CardOf("7H") | kDevil), Refusal::NotHeld);

    // A turn has 15 s, and 3 s for the network. One extension adds 8 s.
    for (int times = 0; times < 2; ++times) ana.wire.Send(FT_CLIENT_GAME_PAUSE, kNo);
    table.Pass(25000);
    EXPECT_EQ(std::pair(ana.wire.Count(FT_SERVER_GAME_PAUSE), ana.wire.Count(FT_SERVER_GAME_PLAY_THROW)), std::pair(1, 0));
    // The limit is 15 + 3 + 8 = 26 s, and 26.5 s have now passed. If the second request had been
    // granted too, the limit would be 34 s and no play would have come yet.
    table.Pass(1500);
    ASSERT_GT(ana.wire.Count(FT_SERVER_GAME_PLAY_THROW), 0);
    EXPECT_EQ(ana.TakePlay().card, CardOf("7H"));

    ana.AwaitTurn();
    // The request carries the id 0, and the answer must carry ana's: the table fills in who has
    // sent it.
    ana.wire.Send(FT_CLIENT_GAME_MATION, IdWithValue{0, 1});
    EXPECT_EQ(ana.wire.Take<IdWithValue>(FT_SERVER_GAME_MATION).id, ana.id);
    // Five seconds are far less than a turn's 15, so a play in this time can't come from a turn
    // that has run out.
    table.Pass(5000);
    EXPECT_GT(ana.wire.Count(FT_SERVER_GAME_PLAY_THROW), 0) << "in automatic play, the table must play for ana";
}

TEST(FantanDealer, TwoPlayersSeeOneGameAndTheOneWhoLeavesPaysAPenalty) {
    WireTable table(kQuick);
    table.platform.Lay(kRoom, "door=7H " + kEveryFeat);
    Client ana(table, "ana"), bob(table, "bob");
    // Both clients must report that they are ready before either takes its deal, because the table
    // deals only when all players are ready. In a single loop, ana would wait for a deal that
    // still waits for bob.
    for (Client* client : {&ana, &bob}) client->Open();
    for (Client* client : {&ana, &bob}) client->TakeDeal();
    EXPECT_EQ(ana.wire.Take<Replacement>(SERVER_REPLACEMENT).ids, bob.wire.Take<Replacement>(SERVER_REPLACEMENT).ids);
    for (int played = 0; played < 8; ++played) {
        const auto hers = ana.TakePlay(), his = bob.TakePlay();
        EXPECT_EQ(std::pair(hers.id, hers.nextId), std::pair(his.id, his.nextId));
        // In this deal only ana has to cover, so for the other seats both clients must see the
        // same card.
        EXPECT_EQ(his.card, hers.id == ana.id ? kCovered : hers.card) << "bob must not learn which card ana has covered";
    }
    // An older play that names ana as next would end AwaitTurn too early, and bob's card would
    // then not be tested during her turn.
    ana.wire.Forget();
    ana.AwaitTurn();
    EXPECT_EQ(bob.Refused(bob.deal.cards[0]), Refusal::OutOfTurn);

    ana.wire.Send(CLIENT_QUIT, Quit{ana.id, 1});
    ana.wire.Take(FT_SERVER_GAME_FORCE_BACK);
    EXPECT_EQ(bob.wire.Take<PlayerLostLink>(FT_SERVER_GAME_PLAYER_LEAVE).id, ana.id);
    bob.wire.Send(FT_CLIENT_GAME_MATION, IdWithValue{0, 1});
    const auto result = bob.wire.Take<tagFT_SERVER_GAME_RESULT>(FT_SERVER_GAME_PLAY_WIN);
    // The winner has 20 points and the others have 15. Each loser pays the difference of 5 points,
    // 25 coins, and the winner gets three times that, 75.
    for (int place = 0; place < kSeats; ++place) EXPECT_EQ(result.players[place].settlement, place == 0 ? 15 * kValue : -5 * kValue);
    EXPECT_EQ(table.platform.Money("ana"), 100000u - 600 * kValue) << "ana must pay the penalty, and nothing for the round";

    table.platform.EndGames(kRoom);
    bob.wire.Send(FT_CLIENT_GAME_SCORE_NOTIFY, ScoreNotify{bob.id});
    bob.wire.Send(CLIENT_RESULT_OK, kNo);
    const auto points = bob.wire.Take<GameForceFinish>(FT_SERVER_GAME_FORCE_FINISH).points;
    EXPECT_THAT(points, testing::ElementsAre(15 * kValue, -5 * kValue, -5 * kValue, -5 * kValue))
        << "ana's penalty must not count in the game's result";
    EXPECT_EQ(bob.wire.Count(SERVER_PLAY_BASE), 0);
}

TEST(FantanDealer, ABankruptcyEndsTheGameAndLeavingBringsNoNewTable) {
    WireTable table(kQuick);
    table.platform.Lay(kRoom, "door=7H " + kEveryFeat);
    Client ana(table, "ana");
    ana.Open();
    ana.TakeDeal();
    // Ana keeps 7 coins. They are taken away after the deal, so she has joined the table with her
    // full account.
    table.platform.Pay("ana", 7 - 100000);
    ana.wire.Send(FT_CLIENT_GAME_MATION, IdWithValue{0, 1});
    const auto result = ana.wire.Take<tagFT_SERVER_GAME_RESULT>(FT_SERVER_GAME_PLAY_WIN);
    EXPECT_EQ(std::tuple(result.players[3].id, result.players[3].settlement, result.players[3].money), std::tuple(ana.id, -7, 0));
    // Ana owes 25 coins but can pay only 7. The winner gets these and 25 from each of the other
    // two, 57 together, and nobody makes up the rest.
    EXPECT_EQ(result.players[0].settlement, 7 + 10 * kValue);
    ana.wire.Send(FT_CLIENT_GAME_SCORE_NOTIFY, ScoreNotify{ana.id});
    EXPECT_EQ(ana.wire.Take<GameFinish>(FT_SERVER_GAME_FINISH).ids[0], result.winnerId);

    ana.wire.Forget();
    // When Client is constructed, CLIENT_FIRST_DATA brings SERVER_AUTO_TABLE. After leaving, it
    // must not, and the second request to leave must get no second answer.
    for (const std::uint8_t code : {CLIENT_RESULT_OK, CLIENT_LEAVE_TABLE, CLIENT_LEAVE_TABLE, CLIENT_FIRST_DATA}) ana.wire.Send(code, kNo);
    table.Pass(1000);
    EXPECT_EQ(std::pair(ana.wire.Count(FT_SERVER_GAME_FORCE_BACK), ana.wire.Count(SERVER_AUTO_TABLE)), std::pair(1, 0));
}

}
}
