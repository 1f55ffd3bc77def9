/*
 * Plays whole games over the wire and checks the commands that come back, the players' money and
 * the number of open tables. A Client enters a room on construction; after that a round needs
 * AskForTable, Open, TakeDeal, Throw and TakeResult in this order, and NextRound before the
 * following deal. The Client keeps the table and the deal it last received, and Chair and the
 * expectations read them later. Lay fixes the cards of coming rounds, so that a test knows who
 * wins or loses.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "games/zavir13/wire/Codes.h"
#include "games/zavir13/wire/RoomRecords.h"
#include "practice/games/zavir13/rules/Bot.h"
#include "practice/games/zavir13/rules/Score.h"
#include "practice/services/Mail.h"
#include "tests/practice/ThirteenCards.h"
#include "tests/support/WireTable.h"

// Tests how the practice platform plays thirteen-card poker: the rooms that assign a table, the rooms that list their tables, and the
// dealer. The last test is about faults.
namespace {

using namespace Table;
using namespace Zavir13;
using namespace practice::thirteen;
using practice::GameFault;
using testing::ElementsAre;

// The first two rooms assign a table on request, with a base of 10 coins in kPlain and 100 in
// kExchange, where players also exchange cards before they arrange them. kChoosing lists its
// tables.
const std::string kPlain = "P13Game_1", kExchange = "P13Game_2", kChoosing = "P13Game_3";
constexpr std::uint8_t kYes = 1, kNo = 0;

// `kHomeRun` beats almost all other hands in every pile.
const std::string kHomeRun = "QC QD QH KC KD KH KS 2C AC AD AH AS 3C";
// Holds three pairs (twos, nines, kings), no five cards in sequence and at most four of a suit, so
// there is no straight or flush to build. It has no ace either, which the tests use when they need
// a card that the player does not hold.
const std::string kNothing = "2D 2H 3D 4S 5H 7C 8D 9S 9H JC QS KD KC";

// `members` is JSON text without the outer braces, because it is placed beside the room's name in
// the same object. Several members would need commas between them.
std::string RoomChange(const std::string& room, const std::string& members) {
    return R"({"games": [{"name": "Zavir13", "themes": [{"name": ")" + room + R"(", )" + members + "}]}]}";
}

/// The client of a player, which sends the same commands as the app.
struct Client {
    // `wire` is only a reference to the guest that SignIn returns, so a Client must not outlive
    // the WireTable it was made with.
    Client(WireTable& table, const std::string& name, const std::string& room) : wire(table.SignIn(name)) { Enter(room); }

    // The replies are taken in the order of the login. `id` comes from SERVER_VALIDATE and is
    // needed by later commands such as Ready and ScoreNotify; `kind` tells whether the room
    // assigns a table or lets the player choose one.
    void Enter(const std::string& room) {
        if (!wire.Join(room)) throw std::runtime_error("not admitted");
        wire.Send(CLIENT_HELLO, std::uint64_t{0});
        wire.Send(CLIENT_VALIDATE, std::uint16_t{0});
        id = wire.Take<Validate>(SERVER_VALIDATE).id;
        wire.Send(CLIENT_FIRST_DATA, kNo);
        kind = wire.Take<AutoTable>(SERVER_AUTO_TABLE).kind;
    }
    // Returns the server's answer, such as ASSIGN_REFUSED for a player without coins. Being
    // accepted does not open the table yet; that takes Open, once the game starts.
    int AskForTable() {
        wire.Send(PK13_CLIENT_GAME_AUTO_ASSIGN, kYes);
        return wire.Take<Request>(PK13_SERVER_GAME_AUTO_ASSIGN).value;
    }
    // Waits for the start of the game, reports ready and then stores the table and its players.
    // Chair depends on this, since it searches `table.ids`.
    void Open() {
        wire.Take(SERVER_GAME_START);
        wire.Send(CLIENT_RESULT_OK, kNo);
        wire.Send(CLIENT_PLAY_READY, Ready{id});
        table = wire.Take<tagPK13_SERVER_INFO_SINGLE_TABLE>(SERVER_SINGLE_TABLE).table;
        wire.Send(CLIENT_SINGLE_TABLE_PLAYERS, kYes);
        players = wire.Take<tagPK13_SINGLE_TABLE_PLAYER_INFO>(SERVER_SINGLE_TABLE_PLAYERS);
    }
    void Sit() {
        AskForTable();
        Open();
    }
    // Confirms the deal at once. In the exchange room the offer to choose cards waits for this
    // confirmation, so the test of that room takes its deal by hand.
    void TakeDeal() {
        deal = wire.Take<tagPK13_SERVER_PLAY_BASE>(SERVER_PLAY_BASE);
        wire.Send(CLIENT_PLAY_START, kYes);
    }
    void Throw(const Piles& piles) { wire.Send(PK13_CLIENT_GAME_PLAY_THROW, piles); }
    // Confirms the result as well, which lets the game go on. Tests that must look at the state
    // between a result and its confirmation take PK13_SERVER_GAME_PLAY_WIN themselves.
    Result TakeResult() {
        const auto result = wire.Take<Result>(PK13_SERVER_GAME_PLAY_WIN);
        wire.Send(PK13_CLIENT_GAME_SCORE_NOTIFY, ScoreNotify{id});
        return result;
    }
    // Throws the dealt cards as the rules' own Arrange sorts them, so the throw is a legal one as
    // long as no cards were exchanged.
    Result PlayRound() {
        TakeDeal();
        Throw(Arrange(deal.cards));
        return TakeResult();
    }
    void NextRound() { wire.Send(CLIENT_RESULT_OK, kNo); }
    // The index also fits `players.accountIds` and a Result's `players` and `hands`. If the id is
    // not at the table, the index lies one past the last chair.
    int Chair() const { return static_cast<int>(std::ranges::find(table.ids, id) - table.ids.begin()); }

    WireTable::Guest& wire;
    PlayerId id = 0;
    int kind = 0;
    TableData table;
    tagPK13_SINGLE_TABLE_PLAYER_INFO players;
    tagPK13_SERVER_PLAY_BASE deal;
};

// Gives 0 when the winners receive exactly what the losers pay.
std::int64_t SumOfSettlements(const Result& result) {
    return std::accumulate(result.players.begin(), result.players.end(), std::int64_t{0},
                           [](std::int64_t sum, const auto& player) { return sum + player.settlement; });
}

TEST(ThirteenTable, PlaysTwoRoundsPaysThemAndOffersAnotherGame) {
    WireTable world;
    Client ana(world, "ana", kPlain);
    EXPECT_EQ(ana.kind, AutoTable::kAssigned);
    ana.Sit();
    EXPECT_EQ(std::tuple(ana.table.base, ana.table.rounds, ana.table.seconds), std::tuple(10, 2, 40));
    EXPECT_EQ(ana.players.accountIds[ana.Chair()], 1001u);

    std::int32_t won = 0;
    for (int round = 0; round < 2; ++round) {
        if (round > 0) ana.NextRound();
        const Result result = ana.PlayRound();
        // Four hands of 13 different cards make 52. A card dealt twice would leave the set
        // smaller.
        std::set<Card> deck;
        for (const Piles& piles : result.hands) {
            EXPECT_TRUE(IsDeclared(piles) || !IsFouled(piles));
            for (const Card card : CardsOf(piles)) deck.insert(card);
        }
        EXPECT_EQ(deck.size(), 52u);
        EXPECT_EQ(SumOfSettlements(result), 0);
        const auto& own = result.players[ana.Chair()];
        EXPECT_EQ(own.settlement, 10 * Total(own));
        // `won` is updated inside this expectation, so the next line already includes this round.
        // With totals of 3 and then -5 points at base 10, the settlements are 30 and -50, the
        // cumulative values 30 and -20, and the money 100030 and 99980.
        EXPECT_EQ(own.cumulative, won += own.settlement);
        EXPECT_EQ(own.money, 100000 + won);
    }
    // Four seats times two rounds make 8 of both commands.
    EXPECT_EQ(std::pair(ana.wire.Count(PK13_SERVER_GAME_PLAY_START), ana.wire.Count(PK13_SERVER_GAME_PLAY_THROW)), std::pair(8, 8));
    const auto finish = ana.wire.Take<GameFinish>(PK13_SERVER_GAME_FINISH);
    // The finish brings its own list of ids, so the points are looked up there and not by Chair.
    EXPECT_EQ(finish.points[std::ranges::find(finish.ids, ana.id) - finish.ids.begin()], won);
    EXPECT_EQ(world.platform.Money("ana"), 100000u + won);

    ana.wire.Send(CLIENT_LEAVE_TABLE, kNo);
    EXPECT_EQ(ana.wire.Take<TableAnswer>(SERVER_TABLE_LEAVE).result, TableAnswer::kDone);
    // After leaving, the client asks for the first data again, as it did on entering, and can then
    // sit down anew. One table at the end shows that the finished one was not left open beside it.
    ana.wire.Send(CLIENT_FIRST_DATA, kNo);
    ana.wire.Take(SERVER_AUTO_TABLE);
    ana.Sit();
    ana.TakeDeal();
    EXPECT_EQ(world.NumTables(kPlain), 1u);
    world.platform.Run([](practice::Hub& hub) {
        const practice::Message reply(0, hub.GetRoom(kPlain).CareerReply(hub.GetPlayer("ana")));
        EXPECT_EQ(reply.Read().ReadObject<CareerRecord>().counts[0], 2u);
    });
}

// Compares all fields of a result as text. The pause before the first deal must not influence the
// cards or the bots' play, while another seed must.
TEST(ThirteenTable, TheSameSeedGivesTheSameGame) {
    const auto play = [](std::uint32_t seed, std::uint64_t hesitation) {
        WireTable world({}, seed);
        Client ana(world, "ana", kPlain);
        ana.Sit();
        world.Pass(hesitation);
        return Velkor::PrintFields(ana.PlayRound());
    };
    const std::string first = play(11, 0);
    EXPECT_EQ(play(11, 3000), first);
    EXPECT_NE(play(12, 0), first);
}

TEST(ThirteenTable, TwoPlayersSeeTheSameResultAndOneWhoLeavesStillPays) {
    WireTable world;
    Client ana(world, "ana", kPlain), bob(world, "bob", kPlain);
    // One Lay serves one round, in order, so `kHomeRun` is dealt in the second round, the one that
    // bob leaves.
    world.platform.Lay(kPlain, "");
    world.platform.Lay(kPlain, kHomeRun);
    // Both ask before either opens the table. If ana went through Sit first, her game could start
    // without bob.
    for (Client* player : {&ana, &bob}) player->AskForTable();
    for (Client* player : {&ana, &bob}) player->Open();
    for (Client* player : {&ana, &bob}) {
        player->TakeDeal();
        player->Throw(Arrange(player->deal.cards));
    }
    EXPECT_EQ(Velkor::PrintFields(ana.TakeResult()), Velkor::PrintFields(bob.TakeResult()));

    for (Client* player : {&ana, &bob}) player->NextRound();
    bob.TakeDeal();
    const std::uint32_t before = world.platform.Money("bob");
    // From here bob's chair is played on under `newId`, but the round is still settled with bob's
    // account. Bob's own `table` is unchanged, so his Chair still finds the seat in ana's result.
    bob.wire.Send(CLIENT_QUIT, Quit{bob.id, 1});
    bob.wire.Take(SERVER_TABLE_LEAVE);
    const auto lost = ana.wire.Take<PlayerLostLink>(PK13_SERVER_GAME_PLAYER_LEAVE);
    EXPECT_EQ(lost.id, bob.id);
    const auto his = ana.PlayRound().players[bob.Chair()];
    EXPECT_EQ(his.id, lost.newId);
    // Certain to be a loss because of the laid `kHomeRun`.
    EXPECT_LT(his.settlement, 0);
    // The sum is unsigned, but adding a negative settlement wraps round to the right amount: 4900
    // and -60 give 4840.
    EXPECT_EQ(world.platform.Money("bob"), before + his.settlement);
    EXPECT_EQ(ana.wire.Take<GameForceFinish>(PK13_SERVER_GAME_FORCE_FINISH).continueCode, CONTINUE_DISCONNECTED);
    // Counts are never negative, so a sum of 0 means that bob got no result for the round he left
    // and that ana got no ordinary finish beside the forced one.
    EXPECT_EQ(bob.wire.Count(PK13_SERVER_GAME_PLAY_WIN) + ana.wire.Count(PK13_SERVER_GAME_FINISH), 0);
}

TEST(ThirteenTable, PlayerWhoLeavesBeforeSeeingAResultGetsALetter) {
    // The reason given in Quit decides about the letter, although the client has taken the result
    // in both passes. A new WireTable for each reason keeps a letter of the first pass from being
    // found in the second.
    for (const std::uint8_t reason : {Quit::InRound, Quit::BetweenRounds}) {
        WireTable world;
        Client ana(world, "ana", kPlain);
        // Ana gets these cards and wins, so the amount in the letter has a plus sign.
        world.platform.Lay(kPlain, kHomeRun);
        ana.Sit();
        const int won = ana.PlayRound().players[ana.Chair()].settlement;
        ana.wire.Send(CLIENT_QUIT, Quit{ana.id, reason});
        ana.wire.Take(SERVER_TABLE_LEAVE);
        world.platform.Run([&](practice::Hub& hub) {
            const practice::Letter* const letter = hub.Find<practice::Mail>()->LatestOf(hub.GetPlayer("ana"));
            const bool isTold = letter && letter->text.find("：+" + std::to_string(won) + " ｉ幣") != std::string::npos;
            EXPECT_EQ(isTold, reason == Quit::InRound);
        });
    }
}

// Bob cancels when the start has already been announced to him. Ana must still get through a full
// round and into the next deal, and bob must keep his 5000 coins, which shows that no round was
// settled with him.
TEST(ThirteenTable, GameBeginsWithoutAPlayerWhoCancelsAsTheTableFills) {
    WireTable world;
    Client ana(world, "ana", kPlain), bob(world, "bob", kPlain);
    for (Client* player : {&ana, &bob}) player->AskForTable();
    bob.wire.Take(SERVER_GAME_START);
    bob.wire.Send(PK13_CLIENT_GAME_AUTO_ASSIGN_CANCEL, kNo);
    EXPECT_EQ(bob.wire.Take<Request>(PK13_SERVER_GAME_AUTO_ASSIGN).value, ASSIGN_CANCELLED);
    ana.Open();
    ana.PlayRound();
    ana.NextRound();
    ana.TakeDeal();
    EXPECT_EQ(world.platform.Money("bob"), 5000u);
}

TEST(ThirteenTable, TableClosesWithItsLastPlayerWhoStillPaysForTheRound) {
    // The player is lost in three ways: the connection breaks, the platform removes her, or the
    // client leaves the game itself.
    const std::function<void(WireTable&, Client&)> ways[] = {
        [](WireTable&, Client& ana) { ana.wire.Disconnect(); },
        [](WireTable& world, Client&) { world.platform.Kick("ana"); },
        [](WireTable&, Client& ana) { ana.wire.Game().Leave(); },
    };
    for (const auto& leave : ways) {
        WireTable world;
        Client ana(world, "ana", kPlain);
        // "?13" leaves the first thirteen cards open, and those are ana's. `kHomeRun` therefore
        // goes to another seat and she must lose.
        world.platform.Lay(kPlain, "?13 " + kHomeRun);
        ana.Sit();
        ana.TakeDeal();
        leave(world, ana);
        EXPECT_TRUE(Becomes([&] { return world.NumTables(kPlain) == 0; }));
        // Read only after the table has closed, when the round is paid. The same amount ten
        // seconds later shows that she is not charged twice.
        const std::uint32_t money = world.platform.Money("ana");
        EXPECT_LT(money, 100000u);
        world.Pass(10000);
        EXPECT_EQ(world.platform.Money("ana"), money);
    }
}

TEST(ThirteenTable, HandOfACheatingPlayerIsArrangedForThem) {
    const Hand hand = test::ThirteenHand(kNothing);
    // `noCard` is copied before `foreign` is changed, so each of the two has exactly one wrong
    // card.
    Piles foreign = Arrange(hand), noCard = foreign, declared;
    // Index 12 is the ace, because ThirteenCards subtracts 2 from the rank. The hand has no ace.
    foreign.piles[0].cards[0] = MakeCard(3, 12);
    // The 52 cards are numbered from 0 to 51, so 52 is just outside.
    noCard.piles[2].cards[4] = 52;
    declared.piles[0].type = PACK_DRAGON;
    // The first cheat has only cards of the hand but in a forbidden order: the pair of kings in
    // the small front pile beats the middle pile of 2H 3D 4S 5H 7C, which has no pair.
    const Piles cheats[] = {Lay(test::ThirteenHand("KD KC 2D 2H 3D 4S 5H 7C 8D 9S 9H JC QS")), foreign, noCard, declared};

    // One round for each of the four cheats; the room's usual game has two.
    WireTable world(RoomChange(kPlain, R"("setting": {"roundCount": 4})"));
    Client ana(world, "ana", kPlain);
    for (std::size_t i = 0; i < std::size(cheats); ++i) world.platform.Lay(kPlain, kNothing);
    ana.Sit();
    for (const Piles& cheat : cheats) {
        ana.TakeDeal();
        practice::Bytes bytes;
        for (const auto& pile : cheat.piles) std::ranges::copy(practice::Message::Of(0, pile).content, std::back_inserter(bytes));
        ana.wire.Game().SendCommand({PK13_CLIENT_GAME_PLAY_THROW, bytes.data(), bytes.size()});
        // The bad throw brings an error, and the round goes on with the arrangement that the
        // server makes from the dealt hand.
        ana.wire.Take(PK13_SERVER_GAME_PLAY_ERROR, 0);
        EXPECT_EQ(ana.TakeResult().hands[ana.Chair()], Arrange(hand));
        ana.NextRound();
    }
}

TEST(ThirteenTable, ShortRepeatedAndEarlyCommandsChangeNothing) {
    WireTable world;
    Client ana(world, "ana", kPlain);
    world.platform.Lay(kPlain, kNothing);
    // A legal arrangement, from a five-high front to two pairs at the back, but a weaker one than
    // Arrange finds. The commands that must be ignored carry `best`, so if one of them counted,
    // the result would not show `modest`.
    const Piles modest = Lay(test::ThirteenHand("3D 4S 5H 2D 2H 7C 8D JC 9S 9H QS KD KC"));
    const Piles best = Arrange(test::ThirteenHand(kNothing));
    ASSERT_NE(modest, best);
    ana.AskForTable();
    // Too early, as the table is not open and no cards are dealt.
    ana.Throw(best);
    ana.Open();
    ana.TakeDeal();
    // Too short, with two piles instead of three.
    ana.wire.Send(PK13_CLIENT_GAME_PLAY_THROW, best.piles[0], best.piles[1]);
    ana.wire.Send(PK13_CLIENT_GAME_SCORE_NOTIFY, ScoreNotify{ana.id});
    ana.Throw(modest);
    // A repeat: the first complete throw stands.
    ana.Throw(best);
    EXPECT_EQ(ana.TakeResult().hands[ana.Chair()], modest);
    // One throw for each seat. An accepted repeat would make it five.
    EXPECT_EQ(ana.wire.Count(PK13_SERVER_GAME_PLAY_THROW), 4);
    EXPECT_EQ(ana.wire.Count(PK13_SERVER_GAME_PLAY_ERROR), 0);
}

TEST(ThirteenTable, LatePlayerIsPlayedForAndSilentPlayerIsRemoved) {
    WireTable world(RoomChange(kPlain, R"("own": {"seconds": 5})"));
    Client ana(world, "ana", kPlain);
    ana.Sit();
    ana.TakeDeal();
    const std::uint64_t dealt = Velkor::TickClock::Now();
    // Asks twice, but only one extension of 15 seconds is granted. A second would bring the time
    // to 49 seconds, above the limit of 44 that is checked below.
    for (int i = 0; i < 2; ++i) ana.wire.Send(PK13_CLIENT_GAME_PAUSE, kNo);
    EXPECT_EQ(ana.wire.Take<tagPK13_PAUSE_REQUEST>(PK13_SERVER_GAME_PAUSE).seconds, 15);
    // Ana never throws, so this result comes only because the server plays her hand when the time
    // is up.
    ana.wire.Take(PK13_SERVER_GAME_PLAY_WIN);
    // Milliseconds for the deal, the offer of a special hand, the arranging, and one extension.
    constexpr std::uint64_t kTimeToPlay = 4000 + 10000 + 5000 + 15000;
    EXPECT_THAT(Velkor::TickClock::Now() - dealt, testing::AllOf(testing::Gt(kTimeToPlay), testing::Lt(kTimeToPlay + 10000)));

    constexpr std::uint64_t kShowdown = 60000, kAbsence = 60000;
    // She does not confirm the result either. The wait covers the time for the showdown and then
    // the time allowed for an absent player, 120 seconds together.
    EXPECT_TRUE(world.Await([&] { return ana.wire.IsOut(); }, kShowdown + kAbsence));
    EXPECT_EQ(ana.wire.Game().GetLeaveReason(), Pv2::LeaveGameReason::GameTimeout);
    EXPECT_EQ(world.NumTables(kPlain), 0u);
}

TEST(ThirteenTable, PlayerWhoStillLooksAtTheResultIsRemindedAndStays) {
    WireTable world;
    Client ana(world, "ana", kPlain);
    ana.Sit();
    const std::string result = Velkor::PrintFields(ana.PlayRound());
    // The result is sent again while she stays on it, and TakeResult confirms each copy. The
    // silent player of the test above confirms nothing and is removed.
    for (int minute = 0; minute < 4; ++minute) EXPECT_EQ(Velkor::PrintFields(ana.TakeResult()), result);
    ana.NextRound();
    ana.TakeDeal();
}

TEST(ThirteenTable, ExchangesCardsAndDoublesWhileTheDoorCardRepeats) {
    WireTable world(RoomChange(kExchange, R"("setting": {"roundCount": 4})"));
    Client ana(world, "ana", kExchange);
    // The four door cards are all sevens, though of different suits, so the multiplier runs 1, 2,
    // 4, 8. It is the rank that has to repeat.
    for (const char* cut : {"cut=7H ", "cut=7C ", "cut=7H ", "cut=7S "}) world.platform.Lay(kExchange, cut + kNothing);
    ana.Sit();
    // Stands for a player who makes no valid choice in time; the server then exchanges the cards
    // that PoorCards picks.
    constexpr int kLate = -1;
    int multiplier = 1;
    for (const int count : {3, 1, 0, kLate}) {
        SCOPED_TRACE(count);
        // Taken without TakeDeal, which would confirm at once. The choice must not be offered
        // before the confirmation, even after a second.
        ana.deal = ana.wire.Take<tagPK13_SERVER_PLAY_BASE>(SERVER_PLAY_BASE);
        EXPECT_EQ(ana.deal.multiplier, multiplier);
        world.Pass(1000);
        EXPECT_EQ(ana.wire.Count(PK13_SERVER_GAME_CHOICE_THREE_CARDS), 0);
        ana.wire.Send(CLIENT_PLAY_START, kYes);
        ana.wire.Take(PK13_SERVER_GAME_CHOICE_THREE_CARDS);

        Hand hand = ana.deal.cards;
        using Choice = tagPK13_CLIENT_ASSIGN_THREE_CARDS;
        // Two invalid choices, the same card twice and a card that is not in the hand. Neither may
        // use up the player's choice, so the valid one after them still decides `exchange.count`.
        ana.wire.Send(PK13_CLIENT_GAME_ASSIGN_THREE_CARDS, Choice{2, {hand[0], hand[0]}});
        ana.wire.Send(PK13_CLIENT_GAME_ASSIGN_THREE_CARDS, Choice{1, {MakeCard(3, 12)}});
        // Three cards are filled in whatever the count is; the count says how many of them are
        // given, so 1 means only `hand[2]` and 0 none.
        if (count != kLate) ana.wire.Send(PK13_CLIENT_GAME_ASSIGN_THREE_CARDS, Choice{std::uint32_t(count), {hand[2], hand[3], hand[4]}});
        const auto exchange = ana.wire.Take<tagPK13_SERVER_ASSIGN_TREE_CARDS>(PK13_SERVER_GAME_NEW_THREE_CARDS);
        EXPECT_EQ(exchange.count, count == kLate ? PoorCards(hand).size() : count);
        // One decision for each seat, so the rejected choices were not announced.
        EXPECT_EQ(ana.wire.Count(PK13_SERVER_GAME_THREE_CARDS_DECISION), 4);
        for (std::uint32_t i = 0; i < exchange.count; ++i) EXPECT_EQ(std::ranges::count(ana.deal.cards, exchange.received[i]), 0);
        // Positions are searched in the dealt cards, which stay as they were while `hand` changes.
        // A card that was never dealt gives an index past the end, and `at` then throws.
        for (std::uint32_t i = 0; i < exchange.count; ++i)
            hand.at(std::ranges::find(ana.deal.cards, exchange.given[i]) - ana.deal.cards.begin()) = exchange.received[i];

        ana.wire.Send(PK13_CLIENT_GAME_THREE_CARDS_FINISH, kYes);
        ana.wire.Take(PK13_SERVER_GAME_ARRIVE);
        ana.Throw(Arrange(hand));
        const auto own = ana.wire.Take<Result>(PK13_SERVER_GAME_PLAY_WIN).players[ana.Chair()];
        EXPECT_EQ(ana.wire.Count(PK13_SERVER_GAME_PLAY_ERROR), 0);
        // Three points lost in the third round would cost 3 * 100 * 4 = 1200 coins.
        EXPECT_EQ(own.settlement, Total(own) * 100 * multiplier);
        multiplier *= 2;
        // Drops what is left of this round, so that the counts of 0 and 4 hold again in the next
        // one. It comes before the confirmation and NextRound, or the new deal could be dropped
        // too.
        ana.wire.Forget();
        ana.wire.Send(PK13_CLIENT_GAME_SCORE_NOTIFY, ScoreNotify{ana.id});
        ana.NextRound();
    }
}

TEST(ThirteenTable, PlayersLoseAtMostWhatTheyHaveAndABankruptcyEndsTheGame) {
    WireTable world(R"({"accounts": [{"name": "bob", "money": 250}]})");
    Client bob(world, "bob", kPlain);
    // Another seat gets the dragon of one suit, the dearest special hand. At base 10, bob's 250
    // coins cover only 25 points.
    world.platform.Lay(kPlain, std::string("?13 ") + test::kSpecialHands[12]);
    bob.Sit();
    const Result result = bob.PlayRound();
    EXPECT_EQ(result.players[bob.Chair()].settlement, -250);
    // What bob cannot pay is not paid out either, so the settlements still add up to zero.
    EXPECT_EQ(SumOfSettlements(result), 0);
    EXPECT_EQ(bob.wire.Take<GameFinish>(PK13_SERVER_GAME_FINISH).continueCode, CONTINUE_NO_COINS);
    EXPECT_EQ(world.platform.Money("bob"), 0u);
    EXPECT_EQ(bob.AskForTable(), ASSIGN_REFUSED);
}

TEST(ThirteenTable, AGameEndsEarlyOnlyAfterAResultOrInPlaceOfADeal) {
    WireTable world;
    Client ana(world, "ana", kPlain);
    ana.Sit();
    ana.TakeDeal();
    // A seat is lost in mid-round. The round is still played out, and the forced finish waits
    // until ana has confirmed the result, which is why PK13_SERVER_GAME_PLAY_WIN is taken here
    // without TakeResult.
    world.platform.DropBot(kPlain);
    ana.wire.Take(PK13_SERVER_GAME_PLAYER_LEAVE);
    ana.Throw(Arrange(ana.deal.cards));
    ana.wire.Take(PK13_SERVER_GAME_PLAY_WIN);
    EXPECT_EQ(ana.wire.Count(PK13_SERVER_GAME_FORCE_FINISH), 0);
    ana.wire.Send(PK13_CLIENT_GAME_SCORE_NOTIFY, ScoreNotify{ana.id});
    ana.wire.Take(PK13_SERVER_GAME_FORCE_FINISH, 0);

    ana.Sit();
    ana.PlayRound();
    // Here the result is already confirmed, so the end waits for NextRound and arrives where the
    // deal would have come. Ana can look at the result for as long as before.
    world.platform.EndGames(kPlain);
    world.Pass(2000);
    EXPECT_EQ(ana.wire.Count(PK13_SERVER_GAME_FORCE_FINISH), 0);
    ana.NextRound();
    ana.wire.Take(PK13_SERVER_GAME_FORCE_FINISH, 0);
    EXPECT_EQ(ana.wire.Count(SERVER_PLAY_BASE), 0);
}

TEST(ThirteenTable, PlayerCanChooseFromAListOfTablesOrOpenANewOne) {
    WireTable world(RoomChange(kChoosing, R"("own": {"botTables": 12, "botArrival": 600000})"));
    Client ana(world, "ana", kChoosing);
    EXPECT_EQ(ana.kind, AutoTable::kChoose);
    // The twelve tables are spread over two commands, and the first of them is enough for this
    // test.
    ASSERT_EQ(ana.wire.Count(SERVER_TABLE_LIST), 2);
    const TableData listed = ana.wire.Take(SERVER_TABLE_LIST, AllTableInfo{kSeating}).tables[0];
    const TableDefaults defaults = ana.wire.Take(SERVER_TABLE_DEFAULTS, TableSetDefault{kSeating}).defaults;
    const auto join = [&](std::uint16_t number) {
        ana.wire.Send(CLIENT_TABLE_JOIN, TableRequest{number, ana.id});
        return ana.wire.Take<TableAnswer>(SERVER_TABLE_JOIN).result;
    };
    // The fault answers one join with 5 and is then used up: the same table accepts ana two lines
    // further on.
    world.platform.FaultGame({.kind = GameFault::Refuse, .game = "Zavir13", .command = CLIENT_TABLE_JOIN, .value = 5});
    EXPECT_EQ(join(listed.number), 5);
    EXPECT_NE(join(99), TableAnswer::kDone);
    EXPECT_EQ(join(listed.number), TableAnswer::kDone);
    EXPECT_THAT(ana.wire.Take<TableStatusChange>(SERVER_TABLE_STATUS).ids, testing::Contains(ana.id));
    // She must give up her seat before she can open a table of her own.
    ana.wire.Send(CLIENT_TABLE_CANCEL, TableRequest{listed.number, ana.id});
    ana.wire.Take(SERVER_TABLE_LEAVE);

    // A new table needs a number from the server first, so every attempt asks for an empty table
    // and then creates it under that number. The room refuses a base of 3000 and accepts 50.
    const auto create = [&](std::int32_t base) {
        ana.wire.Send(CLIENT_EMPTY_TABLE, EmptyTableRequest{});
        const std::uint16_t number = ana.wire.Take<TableAnswer>(SERVER_EMPTY_TABLE).number;
        ana.wire.Send(CLIENT_TABLE_CREATE, ClientTableCreate{kSeating, {number, ana.id, "New", base, 24, 40, 2, defaults.special}});
        return ana.wire.Take<TableAnswer>(SERVER_TABLE_CREATE).result;
    };
    EXPECT_EQ(create(3000), 0);
    EXPECT_EQ(create(50), TableAnswer::kDone);

    // The bots' tables change meanwhile.
    ana.wire.Forget();
    ana.wire.Take(SERVER_TABLE_STATUS);
    ana.wire.Take(SERVER_PLAYER_ADD);
}

TEST(ThirteenTable, FaultsHitOneCommandOfAGame) {
    WireTable world(RoomChange(kPlain, R"("own": {"botArrival": 600000})"));
    Client ana(world, "ana", kPlain);
    // Arms one fault, asks for the first data again and collects all SERVER_AUTO_TABLE commands
    // that arrive. An unharmed answer has 16 bytes and begins with 2, so Repeat gives two such
    // pairs, CutShort with 3 leaves (3, 2), and SetByte with 9 gives (16, 9).
    const auto answers = [&](GameFault fault) {
        fault.game = "Zavir13";
        fault.command = SERVER_AUTO_TABLE;
        world.platform.FaultGame(fault);
        ana.wire.Send(CLIENT_FIRST_DATA, kNo);
        world.Settle();
        std::vector<std::pair<std::size_t, int>> found;  // size and first byte
        while (ana.wire.Count(SERVER_AUTO_TABLE) > 0) {
            const practice::Bytes content = ana.wire.Take(SERVER_AUTO_TABLE).content;
            found.emplace_back(content.size(), content.at(0));
        }
        return found;
    };
    using testing::Pair;
    EXPECT_THAT(answers({.kind = GameFault::Lose}), ElementsAre());
    EXPECT_THAT(answers({.kind = GameFault::Repeat}), ElementsAre(Pair(16, 2), Pair(16, 2)));
    EXPECT_THAT(answers({.kind = GameFault::CutShort, .value = 3}), ElementsAre(Pair(3, 2)));
    EXPECT_THAT(answers({.kind = GameFault::SetByte, .value = 9}), ElementsAre(Pair(16, 9)));

    // `Behind` moves a command behind the next one. Here none follows, so the command is sent a second later.
    EXPECT_THAT(answers({.kind = GameFault::Behind}), ElementsAre());
    world.Pass(1000);
    EXPECT_EQ(ana.wire.Count(SERVER_AUTO_TABLE), 1);

    // Clears earlier commands, since TakeAll below must return only the answer to the next
    // request.
    ana.wire.Forget();
    // The end of the list normally comes just before SERVER_AUTO_TABLE, so here a command does
    // follow and the two change places.
    world.platform.FaultGame({.kind = GameFault::Behind, .game = "Zavir13", .command = SERVER_TABLE_LIST_END});
    ana.wire.Send(CLIENT_FIRST_DATA, kNo);
    world.Settle();
    std::vector<int> order;
    for (const practice::Message& command : ana.wire.TakeAll()) order.push_back(command.type);
    // `last(2)` needs at least two elements, so the test stops here if there are fewer.
    ASSERT_GE(order.size(), 2u);
    EXPECT_THAT(std::span(order).last(2), ElementsAre(SERVER_AUTO_TABLE, SERVER_TABLE_LIST_END));
}

}
