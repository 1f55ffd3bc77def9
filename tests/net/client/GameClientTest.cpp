/*
 * Tests the life of a game client against a practice platform: joining, exchanging commands,
 * leaving, and the ways in which a room can end without being asked to. Caller signs a user in,
 * and GameCaller is a room of that user with its own journal of events. Faults make the platform
 * delay, withhold or cut off an answer, and platform.Send delivers messages made by hand. Since
 * events come from other threads, the tests wait for a journal entry or a condition before they
 * check the state.
 */
#include <gmock/gmock.h>

#include "core/time/TickClock.h"
#include "core/trace/Exception.h"
#include "net/Caller.h"
#include "net/client/GameClientImpl.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "support/TraceLines.h"

using namespace Pv2;
using practice::Fault;
using practice::Message;
using practice::Platform;
using testing::ElementsAre;

namespace {

class GameClientTest : public testing::Test {
protected:
    // A failed ASSERT in SetUp keeps the test body from running without a signed-in user.
    void SetUp() override { ASSERT_TRUE(ana.IsIn()); }

    // Must be declared before ana, which is built on it and has to be destroyed first.
    Platform platform;
    Caller ana{platform};
};

/// A way in which a game ends, with the reason that the game client then reports.
struct Leaving {
    // Becomes part of the test's name, so it must be unique and consist of letters and digits.
    const char* name;
    std::function<void(Platform&, Caller&, GameCaller&)> leave;
    LeaveGameReason reason;
};

// GoogleTest finds this by its name and uses it to print the parameter. Without it, the bytes of
// the struct would be printed.
void PrintTo(const Leaving& leaving, std::ostream* out) { *out << leaving.name; }

const Leaving kLeavings[] = {
    {"Asked", [](Platform&, Caller&, GameCaller& room) { room.game->Leave(); }, LeaveGameReason::UserRequest},
    {"Expelled",
     [](Platform& platform, Caller&, GameCaller& room) {
         // The reason travels as a single byte inside the passed command, hence the cast.
         const auto reason = static_cast<std::uint8_t>(LeaveGameReason::MoneyBelowMinimum);
         platform.Send("ana", Message::Of(B2U_PASS_COMMAND_FROM_GAME, room.game->GetGameIndex(), Message::Of(1, reason)));
     },
     LeaveGameReason::MoneyBelowMinimum},
    {"TimedOut",
     [](Platform& platform, Caller&, GameCaller& room) {
         platform.Send("ana",
                       Message::Of(B2U_NOTIFY_LEAVE_GAME, NotifyLeaveGameContent{room.game->GetGameIndex(), LeaveGameReason::GameTimeout}));
     },
     LeaveGameReason::GameTimeout},
    {"ServerGone",
     [](Platform& platform, Caller&, GameCaller& room) {
         platform.Send("ana", Message::Of(B2U_GAME_DISCONNECT, room.game->GetGameIndex()));
     },
     LeaveGameReason::GameLinkLost},
    {"Kicked", [](Platform& platform, Caller&, GameCaller&) { platform.Kick("ana"); }, LeaveGameReason::KickedByAdmin},
    {"LinkLost", [](Platform& platform, Caller&, GameCaller&) { platform.SignInElsewhere("ana"); }, LeaveGameReason::GameLinkLost},
    {"SignedOut", [](Platform&, Caller& ana, GameCaller&) { ana.client->Disconnect(); }, LeaveGameReason::UserClientDisconnecting},
    {"SignedOutWhileLeaving",
     [](Platform& platform, Caller& ana, GameCaller& room) {
         // With the answer withheld, the request to leave is still open when the user disconnects.
         // The reason is then the disconnection and not the user's request.
         platform.Fault({Fault::Silence, 0, "base", B2U_PERMIT_LEAVE_GAME});
         room.game->Leave();
         ana.client->Disconnect();
     },
     LeaveGameReason::UserClientDisconnecting},
};

}

class GameClientLeaving : public testing::TestWithParam<Leaving> {};

TEST_P(GameClientLeaving, IsReportedOnce) {
    // Shortens the waits that depend on the clock, such as the one for an answer that doesn't
    // come.
    Velkor::TickClock::RunFaster(10);
    Platform platform;
    Caller ana(platform);
    ASSERT_TRUE(ana.IsIn());
    GameCaller room(ana);
    ASSERT_TRUE(room.IsIn());
    GetParam().leave(platform, ana, room);
    EXPECT_TRUE(room.journal.Wait("left"));
    EXPECT_EQ(room.game->GetLeaveReason(), GetParam().reason);
    // Ends the connection in the cases that haven't done so, and calls Disconnect a second time in
    // the others. A second report of leaving would then show up in the room's journal.
    ana.client->Disconnect();
    EXPECT_TRUE(ana.journal.Wait("disconnected"));
    EXPECT_THAT(room.journal.Get(), ElementsAre("joined", "left"));
}

INSTANTIATE_TEST_SUITE_P(, GameClientLeaving, testing::ValuesIn(kLeavings), [](const auto& info) { return info.param.name; });

TEST_F(GameClientTest, JoinsOnceByThemeNameOrAddress) {
    GameCaller unknown(ana), address(ana), theme(ana);
    unknown.game->Join("Nowhere", {});
    EXPECT_TRUE(unknown.journal.Wait("refused"));
    EXPECT_EQ(unknown.game->GetJoinResult(), USER_JOIN_GAME_INVALID_THEME_NAME);
    // A game client can be used for one join only, even if that join was refused.
    EXPECT_THROW(unknown.game->Join("Echo1", {}), Velkor::Exception);

    // Joining by address is called on the concrete class. The cast to a reference throws if the
    // object is of another class.
    auto& client = dynamic_cast<GameClient&>(*address.game);
    client.Join(Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), platform.Port("base")), {});
    EXPECT_TRUE(address.journal.Wait("joined"));
    EXPECT_EQ(address.game->GetGameId(), 1);
    EXPECT_TRUE(theme.IsIn("Echo2"));
    // One user can be in several rooms at once, and the index tells them apart.
    EXPECT_NE(theme.game->GetGameIndex(), address.game->GetGameIndex());
}

TEST_F(GameClientTest, LeavingWithoutARoomIsTraced) {
    GameCaller room(ana);
    // Must exist before Leave is called in order to catch its line.
    const TraceLines lines;
    room.game->Leave();
    EXPECT_TRUE(lines.Has("State is not JOINED, call Leave() twice."));
}

TEST_F(GameClientTest, SendsOnlyWhatARoomTakes) {
    GameCaller room(ana);
    room.game->SendCommand(Command(1));  // not in yet: dropped
    ASSERT_TRUE(room.IsIn());
    const std::vector<std::uint8_t> bytes(2049);
    // One byte over the limit of 2048 throws at the caller, whereas a command sent before joining
    // is dropped silently.
    EXPECT_THROW(room.game->SendCommand(Command(2, bytes.data(), 2049)), Velkor::Exception);
    room.game->SendCommand(Command(3, bytes.data(), 2048));
    ASSERT_TRUE(room.journal.Wait("command"));
    Command answer;
    room.commands.TryPopFront(answer);
    // The first answer is for type 3, so neither of the earlier commands reached the room.
    EXPECT_EQ(answer.Type(), 3);

    // The amount is refused before anything is sent. Exchanging all diamonds afterwards adds 500
    // to the 100000 coins that ana starts with.
    EXPECT_THROW(room.game->ExchangeCurrency(CurrencyType::Diamond, CurrencyType::Coin, 51), Velkor::Exception);
    room.game->ExchangeCurrencyAll(CurrencyType::Diamond, CurrencyType::Coin);
    EXPECT_TRUE(room.journal.Wait("exchanged 0"));
    EXPECT_EQ(ana.client->GetMoney(CurrencyType::Coin), 100500);
}

// Owners of handlers may be destroyed while the client's threads are working.
TEST_F(GameClientTest, CallsNoHandlerThatWasRemoved) {
    GameCaller room(ana);
    ASSERT_TRUE(room.IsIn());
    auto& game = dynamic_cast<GameClient&>(*room.game);
    const auto service = ana.client->CreateServiceClient(ServiceType::Test);
    ASSERT_TRUE(Becomes([&] { return service->GetState() == ServiceUserState::Available; }));

    std::atomic<int> calls = 0;
    for (int i = 0; i < 50; ++i) {
        // The handler keeps a plain pointer to this flag, which is freed at the end of each round.
        // A call that is still running after the removal would read freed memory.
        auto owner = std::make_unique<std::atomic<bool>>(true);
        const auto handler = [&calls, alive = owner.get()](const Command&) {
            // Makes it likely that a call is in progress when the handlers are removed.
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            ASSERT_TRUE(*alive);
            ++calls;
        };
        game.CreatePassCommandHandlers(12, handler);
        service->AddCommandHandler("owner", handler);
        // A name can be taken by one handler at a time; a second one is an error and doesn't
        // replace the first.
        EXPECT_THROW(service->AddCommandHandler("owner", handler), Velkor::Exception);
        const int before = calls;
        for (int j = 0; j < 4; ++j) {
            service->SendCommand(Command(1));
            platform.Send("ana", Message::Of(B2U_PASS_COMMAND_FROM_GAME, game.GetGameIndex(), Message::Of(12, Message(1))));
        }
        // Waits for the first call only, so that others are still due when the removal begins.
        EXPECT_TRUE(Becomes([&] { return calls > before; }));
        // Both removals must come before owner is destroyed and may return only when no call is
        // running.
        game.RemoveAllPassCommandHandlers();
        service->RemoveCommandHandler("owner");
    }
}

TEST_F(GameClientTest, LetsAHandlerRemoveItself) {
    const auto service = ana.client->CreateServiceClient(ServiceType::Test);
    ASSERT_TRUE(Becomes([&] { return service->GetState() == ServiceUserState::Available; }));
    std::atomic<int> once = 0, always = 0;
    service->AddCommandHandler("once", [&](const Command&) {
        // Removal normally has to wait for running calls, but here it is called from one and would
        // wait for itself. The captures must also outlive the removal, because once is used after
        // it.
        service->RemoveCommandHandler("once");
        ++once;
    });
    // An exception from a handler must neither keep the handlers after it from being called nor
    // end the connection.
    service->AddCommandHandler("throws", [](const Command&) { throw std::runtime_error("a handler's own trouble"); });
    service->AddCommandHandler("till the end", [&](const Command&) { ++always; });
    service->SetChangeStateHandler([](ServiceUserState) { throw std::runtime_error("likewise"); });
    // Repeats the state in order to have the throwing state handler called.
    platform.Send("ana", Message::Of(B2U_SERVICE_STATE, ServiceInfo{ServiceType::Test, ServiceUserState::Available}));
    service->SendCommand(Command(1));
    service->SendCommand(Command(1));
    // The last handler counts both commands, so by then the first one has had two chances to be
    // called and must have used one.
    EXPECT_TRUE(Becomes([&] { return always == 2; }));
    EXPECT_TRUE(ana.client->IsConnected());
    EXPECT_EQ(once, 1);
    // This handler refers to a local variable, while the client lives on in the fixture after the
    // test body ends.
    service->RemoveCommandHandler("till the end");
}

TEST_F(GameClientTest, HandlesCommandsThatArrivedBeforeTheConnectionEnded) {
    GameCaller room(ana);
    ASSERT_TRUE(room.IsIn());
    std::atomic<int> heard = 0;
    // Keeps the worker thread busy until the connection has ended.
    dynamic_cast<GameClient&>(*room.game).CreatePassCommandHandlers(40, [&](const Command&) {
        while (ana.client->IsConnected()) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        ++heard;
    });
    for (int i = 0; i < 2; ++i)
        platform.Send("ana", Message::Of(B2U_PASS_COMMAND_FROM_GAME, room.game->GetGameIndex(), Message::Of(40, Message::Of(1))));
    // The kick comes behind two commands that the worker hasn't handled yet, and ahead of the end
    // of the connection. Both commands must still be heard, and the reason must be the kick and
    // not the lost link.
    platform.Kick("ana");
    platform.SignInElsewhere("ana");
    EXPECT_TRUE(room.journal.Wait("left"));
    EXPECT_EQ(heard, 2);
    EXPECT_EQ(room.game->GetLeaveReason(), LeaveGameReason::KickedByAdmin);
}

TEST_F(GameClientTest, AJoinFailsWhenTheLinkEndsBeforeItsAnswer) {
    platform.Fault({Fault::Cut, 0, "base", B2U_PERMIT_JOIN_GAME});
    GameCaller room(ana);
    room.game->Join("Echo1", {1, 3, 10});
    EXPECT_TRUE(room.journal.Wait("refused"));
    EXPECT_TRUE(ana.journal.Wait("disconnected"));
    // The platform gave no refusal here. The lost answer is reported with the same result as one
    // that took too long.
    EXPECT_EQ(room.game->GetJoinResult(), USER_JOIN_GAME_GAME_SERVER_TIMEOUT);
}

namespace {

constexpr ReleaseVersion kRelease{1, 3, 10};

/// The number of rooms in which ana is, according to the platform.
std::size_t NumSeats(Platform& platform) {
    std::size_t seats = 0;
    // The seats are read inside Run, as the hub belongs to the platform. The lambda writes to a
    // local variable, so Run has to finish before this function returns.
    platform.Run([&](practice::Hub& hub) { seats = hub.GetPlayer("ana").Seats().size(); });
    return seats;
}

}

TEST_F(GameClientTest, MayLeaveBeforeItsJoinIsAnswered) {
    platform.Fault({Fault::Delay, 100, "base", B2U_PERMIT_JOIN_GAME, "", 0});
    // One join will be granted and the other refused. In both cases the room reports only that it
    // was left, and a seat that was granted must have been given back by then.
    for (const char* theme : {"Echo1", "Nowhere"}) {
        GameCaller room(ana);
        room.game->Join(theme, kRelease);
        room.game->Leave();
        EXPECT_TRUE(room.journal.Wait("left"));
        EXPECT_THAT(room.journal.Get(), ElementsAre("left"));
        EXPECT_EQ(room.game->GetLeaveReason(), LeaveGameReason::UserRequest);
        EXPECT_EQ(NumSeats(platform), 0) << theme;
    }
}

// A room admits no player twice, and the answers don't say to which join they belong.
TEST_F(GameClientTest, JoinsARoomAgainWhileAnEarlierJoinIsStillOpen) {
    platform.Fault({Fault::Delay, 100, "base", B2U_PERMIT_JOIN_GAME, "", 0});
    GameCaller earlier(ana), room(ana);
    earlier.game->Join("Echo1", kRelease);
    earlier.game->Leave();
    room.game->Join("Echo1", kRelease);
    EXPECT_TRUE(earlier.journal.Wait("left"));
    EXPECT_TRUE(room.journal.Wait("joined"));
    // The seat must belong to the second join: giving back the one of the earlier join mustn't
    // take it away.
    EXPECT_EQ(NumSeats(platform), 1);
}

// Without an answer, a join counts as refused, and a request to leave as granted. A late answer doesn't put the player into a room.
TEST_F(GameClientTest, GivesUpWaitingForALostAnswer) {
    // At 20 times the speed, the delay of 17 seconds passes in 850 ms.
    Velkor::TickClock::RunFaster(20);
    platform.Fault({Fault::Delay, 17000, "base", B2U_PERMIT_JOIN_GAME});
    GameCaller refused(ana), room(ana);
    refused.game->Join("Echo1", kRelease);
    // The platform has already seated ana while its answer is held back. The client must give this
    // seat back after it has given up.
    EXPECT_TRUE(Becomes([&] { return NumSeats(platform) == 1; }));
    EXPECT_TRUE(refused.journal.Wait("refused"));
    EXPECT_EQ(refused.game->GetJoinResult(), USER_JOIN_GAME_GAME_SERVER_TIMEOUT);
    EXPECT_TRUE(Becomes([&] { return NumSeats(platform) == 0; }));

    // This works only because the seat is free again, as a room doesn't admit a player twice.
    ASSERT_TRUE(room.IsIn("Echo1"));
    platform.Fault({Fault::Delay, 17000, "base", B2U_PERMIT_LEAVE_GAME});
    room.game->Leave();
    EXPECT_TRUE(room.journal.Wait("left"));
    EXPECT_EQ(room.game->GetLeaveReason(), LeaveGameReason::UserRequest);
    // Checked at the end, so that the late permission has had time to arrive: it mustn't add a
    // "joined" to the journal.
    EXPECT_THAT(refused.journal.Get(), ElementsAre("refused"));
}

TEST_F(GameClientTest, KeepsWaitingAfterTheAppHasBeenAsleep) {
    Velkor::TickClock::DriveByHand();
    platform.Fault({Fault::Delay, 17000, "base", B2U_PERMIT_JOIN_GAME});
    GameCaller room(ana);
    room.game->Join("Echo1", kRelease);
    // The request must have arrived before the clock jumps, or the delay of the answer would start
    // only after the jump.
    ASSERT_TRUE(Becomes([&] { return NumSeats(platform) == 1; }));
    // A single jump stands for the time asleep and mustn't count as time spent waiting. It stays
    // below the delay of 17000 ms, which the next 1000 complete.
    Velkor::TickClock::Advance(16000);
    EXPECT_FALSE(room.journal.Wait("refused", std::chrono::seconds(1)));
    Velkor::TickClock::Advance(1000);
    EXPECT_TRUE(room.journal.Wait("joined"));
}

// A rejection of the request to leave doesn't count as an answer, and neither does a permission to join with an invalid game index.
TEST_F(GameClientTest, IgnoresInvalidAnswers) {
    Velkor::TickClock::RunFaster(20);
    GameCaller room(ana), nowhere(ana);
    ASSERT_TRUE(room.IsIn("Echo1"));
    // Empties the seats behind the client's back, so its request to leave is rejected. The client
    // still reports "left" once it stops waiting.
    platform.Run([](practice::Hub& hub) { hub.GetPlayer("ana").LeaveAll(); });
    room.game->Leave();
    EXPECT_TRUE(room.journal.Wait("left"));

    // The platform doesn't answer the join itself, so the permission made by hand below is the
    // only answer.
    platform.Fault({Fault::Ignore, 0, "base", U2B_REQUEST_JOIN_GAME});
    nowhere.game->Join("Echo1", kRelease);
    PermitJoinGameContent permission;
    permission.result = USER_JOIN_GAME_SUCCESS;
    permission.themeName = "Echo1";
    // The index that makes the permission invalid; result and theme name are those of a proper
    // one.
    permission.gameIndex = 8;
    platform.Send("ana", Message::Of(B2U_PERMIT_JOIN_GAME, permission));
    EXPECT_TRUE(nowhere.journal.Wait("refused"));
}
