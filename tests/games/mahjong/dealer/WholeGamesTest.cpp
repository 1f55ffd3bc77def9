/*
 * Plays whole mahjong games between the practice dealer and a player without a screen, and checks
 * that both sides agree on tiles, money and results. One test sends the commands through sockets
 * and steps the dealer itself, while most others let `Parlour` run until a condition holds. The
 * player collects commands in `heard`, events in `story` and counts in `tally`; the tests compare
 * these with the platform's balance, or with a second run from the same seed.
 */
#include <gtest/gtest.h>

#include "practice/Hub.h"
#include "tests/games/mahjong/dealer/Parlour.h"
#include "tests/support/Runs.h"
#include "tests/support/WireTable.h"

namespace {

using namespace Mj;
using practice::Message;
using test::Parlour;
using test::ScreenlessPlayer;

constexpr char kRichAna[] = R"({"accounts": [{"name": "ana", "money": 50000000}]})";

// Empties `heard` first, because the `Finish` of an earlier game would end the run at once.
// `tally` is kept and so adds up over several games. A failed `ASSERT_TRUE` leaves this function
// but not its caller, so a caller that loops must check `HasFailure()` itself.
void PlayGame(Parlour& parlour, ScreenlessPlayer& player) {
    player.heard.clear();
    player.story.clear();
    player.AskFor(parlour.server);
    ASSERT_TRUE(parlour.RunUntil([&] { return !player.heard.empty() && player.heard.back().type == ServerCode::Finish; })) << player.story;
}

class OverSockets : public testing::TestWithParam<const char*> {};

// If the environment variable MAHJONG_STORY is set, the test prints what happens in the games.
TEST_P(OverSockets, AClientWithoutAScreenPlaysAWholeGame) {
    const std::string theme = GetParam();
    WireTable table;
    practice::Platform& platform = table.platform;
    WireTable::Guest& guest = table.SignIn("ana");
    ASSERT_TRUE(guest.Join(theme));
    ScreenlessPlayer ana(1001,
                         [&](const Message& sent) { guest.Game().SendCommand({sent.type, sent.content.data(), sent.content.size()}); });

    GameCustomInfo info;
    platform.Run([&](practice::Hub& hub) {
        const Velkor::SharedBuffer status = hub.GetRoom(theme).Info().customStatus;
        info = Velkor::MemoryReader(status.Bytes()).ReadObject<GameCustomInfo>();
    });
    const MobileGameServerInfo& server = info.servers.at(0);
    if (server.serverTitle == "好友廳")
        ana.send(Message::Of(ClientCode::OpenFriendTable, FriendStakes{server.dei, server.tai, 0}));
    else
        ana.AskFor(server);

    // The dealer takes its next step only when a settled table has brought no more commands.
    // `ExpectSameAs` needs this order: with commands still on their way, the player's tiles would
    // lag behind the dealer's.
    while (ana.Count(ServerCode::Finish) == 0 && !HasFailure()) {
        table.Settle();
        if (const auto commands = guest.TakeAll(); !commands.empty()) {
            for (const Message& command : commands) ana.Hear(command);
            ana.Act();
            continue;
        }
        platform.Run([&](practice::Hub& hub) {
            auto& dealer = static_cast<practice::mahjong::MahjongDealer&>(*practice::TableRoom::Of(hub, theme).Dealers().at(0));
            ana.ExpectSameAs(dealer);
            EXPECT_TRUE(dealer.RunNext());
        });
    }
    if (std::getenv("MAHJONG_STORY")) std::puts(ana.story.c_str());
    EXPECT_EQ(ana.Own().money, platform.Money("ana"));
    EXPECT_GE(ana.tally["hands"], server.serverTitle == "金牌廳" ? 4 : 1);
    const auto finish = ana.Last<GameFinish>(ServerCode::Finish);
    // In a contest, 50 won make one point, rounded down, and a loss gives none: 1230 gives 24 and
    // -500 gives 0.
    EXPECT_EQ(finish.contestScore[ana.seat], server.isContestServer ? std::max(finish.money[ana.seat], 0) / 50 : 0);

    platform.Run([&](practice::Hub& hub) {
        const auto career = Message(0, hub.GetRoom(theme).CareerReply(hub.GetPlayer("ana"))).Read().ReadObject<UserGameCareer>();
        EXPECT_EQ(career.gameTimes, 1u);
        EXPECT_EQ(career.condition.ConditionName[0], "經驗值");
        EXPECT_EQ(career.condition.nowCount[0], finish.experience);
        EXPECT_GT(finish.experience, 0);
    });
}

INSTANTIATE_TEST_SUITE_P(MahjongRooms, OverSockets, testing::Values("MJ_303", "MJ_Gold", "MJ_Contest", "MJ_Rich", "MJ_Friends"));

TEST(MahjongDealer, GivesASlowScreenTimeForAnimationsAndTurns) {
    WireTable table;
    table.platform.Lay("MJ_Gold", "banker: me; draws: 1m");
    WireTable::Guest& ana = table.SignIn("ana");
    ASSERT_TRUE(ana.Join("MJ_Gold"));
    ana.Send(ClientCode::Assign, AssignRequest{300, 100, 1, 8, true});
    ana.Take(ServerCode::GameStart);
    ana.Send(ClientCode::PlayReady);
    // Measures from the call to the arrival of the command, so the commands taken before it set
    // the starting point. The wait for `Throw` therefore counts from the draw, not from the start
    // of the hand.
    const auto timeUntil = [&](std::uint8_t code) {
        const std::uint64_t start = Velkor::TickClock::Now();
        ana.Take(code);
        return Velkor::TickClock::Now() - start;
    };
    EXPECT_GE(timeUntil(ServerCode::ChangeCard), 14000u + 20000);
    ana.Take(ServerCode::Take);
    EXPECT_GT(timeUntil(ServerCode::Throw), 8000u + 2000);
    EXPECT_FALSE(ana.IsOut());
}

// `ScreenlessPlayer` checks offers, patterns and payments. After each step, it also checks where all tiles are.
TEST(MahjongDealer, AgreesWithTheClientsRulesOverManyHands) {
    const int hands = test::Runs(12, 1000);
    std::map<std::string, int> tally;
    std::set<int> seats;
    for (const char* theme : {"MJ_Gold", "MJ_Rich"}) {
        Parlour parlour(theme, 3, kRichAna);
        ScreenlessPlayer& ana = parlour.Enter("ana");
        while (ana.tally["hands"] < hands && !HasFailure()) {
            PlayGame(parlour, ana);
            ASSERT_EQ(ana.Own().money, parlour.platform.Money("ana"));
            // `IdBehind` follows the seat draw, `players` the seat numbers. If two of the three
            // opponents sit in the same place in both, the third must too, so two comparisons are
            // enough to show that the draw has changed the order.
            EXPECT_FALSE(ana.IdBehind(1) == ana.players[(ana.seat + 1) % 4].userId &&
                         ana.IdBehind(2) == ana.players[(ana.seat + 2) % 4].userId);
            seats.insert(ana.seat);
        }
        for (const auto& [what, times] : ana.tally) tally[what] += times;
    }
    EXPECT_GT(seats.size(), 1u);
    EXPECT_LT(tally["the hand is drawn"], tally["hands"] / 4);
    // Rare events such as a concealed kong may not occur in a short run, so they are required only
    // from 1000 hands per room upwards.
    if (hands < 1000) return;
    for (const char* what : {"chows", "pons", "kongs", "adds to a pon", "makes a concealed kong", "declares", "wins on a discard",
                             "wins by self-draw", "the hand is drawn", "keeps the bank"}) {
        EXPECT_GT(tally[what], 0) << what;
        std::printf("%s: %d in %d hands\n", what, tally[what], tally["hands"]);
    }
}

// Two games can be compared by their stories because both stop at the same point, after two hands.
// `meddle` is set before the first request, so it can act on that one too.
std::string StoryOf(std::uint32_t seed, const std::function<void(std::deque<Message>&)>& meddle = {}) {
    Parlour parlour("MJ_Gold", seed);
    parlour.meddle = meddle;
    ScreenlessPlayer& ana = parlour.Enter("ana");
    ana.AskFor(parlour.server);
    EXPECT_TRUE(parlour.RunUntil([&] { return ana.tally["hands"] == 2; }));
    return ana.story;
}

TEST(MahjongDealer, TheSeedDecidesTheGameAndBadCommandsChangeNothing) {
    const std::string story = StoryOf(7);
    EXPECT_NE(StoryOf(8), story);

    // Puts the bad commands in front of the real one, so they reach the dealer while it still
    // waits for that answer. If one of them were accepted, it would take the place of the real
    // move and the story would change.
    const auto meddle = [](std::deque<Message>& outbox) {
        const Message real = outbox.back();
        outbox.pop_back();
        if (!real.content.empty()) outbox.emplace_back(real.type, practice::Bytes(real.content.begin(), real.content.end() - 2));
        for (const std::uint8_t code : {ClientCode::Throw, ClientCode::Tin, ClientCode::OnGon, ClientCode::Eat})
            outbox.push_back(Message::Of(code, Tw16::MjClientPlayCard{1001, Tile::Of(Flowers, 0)}));
        for (int code = ClientCode::Throw; code <= ClientCode::Pass; ++code)  // with another player's id
            outbox.push_back(Message::Of(code, Tw16::MjClientPlayCard{1002, Tile::Of(Dots, 4)}));
        outbox.push_back(Message::Of(ClientCode::ThrowAck, ThrowAck{1001, 999}));
        outbox.push_back(Message::Of(ClientCode::ChangeCardEnd, MjChangeCardData{3, {}}));
        outbox.insert(outbox.end(), real.type == ClientCode::Pass ? 1 : 2, real);  // a second pass would decline the next offer
    };
    EXPECT_EQ(StoryOf(7, meddle), story);
}

TEST(MahjongDealer, AGameWithASilentClientIsPlayedToItsEnd) {
    Parlour parlour("MJ_Gold");
    ScreenlessPlayer& ana = parlour.Enter("ana", ScreenlessPlayer::Silent);
    PlayGame(parlour, ana);
    EXPECT_GE(ana.tally["hands"], 4);
    // Both counts cover the same single game: `PlayGame` has emptied `heard`, and the tally of a
    // new player starts empty. After a second game they would no longer match.
    EXPECT_EQ(ana.Count(ServerCode::Arrive), 4 * ana.tally["hands"]);
    EXPECT_EQ(ana.Count(ServerCode::BounceGain), ana.tally["hands"]);
    EXPECT_EQ(ana.Own().money, parlour.platform.Money("ana"));
}

}
