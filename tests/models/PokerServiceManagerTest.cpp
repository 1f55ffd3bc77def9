/*
 * Drives the manager and its models through whole sessions: commands come in, wait in a queue, and
 * reach the listeners when a frame processes them. Some tests feed a model directly, while others
 * use a signed-in player whose platform can switch a service off and on. Together they pin down
 * how much one frame handles, which model gets an answer, what an outage leaves behind, and that
 * models and listeners may vanish at awkward moments.
 */
#include "models/chance/PokerSlotModel.h"
#include "models/contests/PassMessageModel.h"
#include "models/table/BroadcastModel.h"
#include "models/table/EmotionModel.h"
#include "models/table/JackPotModel.h"
#include "net/IServiceClientForUser.h"
#include "tests/support/SignedIn.h"
#include "tests/support/TraceLines.h"

using namespace Pv2;
using testing::ElementsAre;

namespace {

/// Records the number of the last command that it gets.
struct ScriptModel : PokerServiceModel {
    using PokerServiceModel::PokerServiceModel;
    void ProcessCommand() override {}
    void OnLuaServiceCommand(const Command& command) override { last = command.Type(); }

    // Stays -1 until a command arrives, which lets a test show that nothing was passed to the
    // script.
    std::atomic<int> last = -1;
};

struct Marquee final : BroadcastModelCallbacks {
    void OnRecvBroadcastInfo(const BroadcastMessage& message) override {
        priorities.push_back(message.priority);
        // Runs after the priority is noted, so a callback that changes the listeners cannot lose
        // the message that started it.
        if (onMessage) onMessage();
    }

    std::vector<int> priorities;
    std::function<void()> onMessage;
};

// Builds the bare message, as OnGameCommand takes it. The manager expects it wrapped in another
// command of type 70.
Command Broadcast(int priority) {
    return Command(BroadcastCode::Message, BroadcastMessage{kShowInLobby, static_cast<std::uint8_t>(priority), {UnitMessage()}, 0});
}

}

TEST(PokerServiceManager, ManyCommandsAreAllHandledButNotInOneFrame) {
    struct : PokerSlotModelCallbacks {
        void OnPlayerBetPrize(PokerSlotPlayerBetPrize prize) override { win = prize.win; }
        void OnPokerSlotJP(PokerSlotJP) override { ++news; }
        std::uint32_t win = 0;
        int news = 0;
    } machine;
    const auto slot = std::make_shared<PokerSlotModel>(nullptr, nullptr);
    slot->SetCallBackDelegate(&machine);
    // The prize is queued ahead of the flood, and must still arrive with its own value.
    slot->OnCommand(Command(SlotCode::Prize, PokerSlotPlayerBetPrize{.win = 500}));
    for (int i = 0; i < 1000; ++i) slot->OnCommand(Command(SlotCode::JackPots, PokerSlotJP()));
    int most = 0;
    // With fewer than 50 per frame, 1000 commands need at least 21 frames, so 180 leave ample
    // room.
    for (int frame = 0; frame < 180; ++frame) {
        const int before = machine.news;
        slot->ProcessCommand();
        most = std::max(most, machine.news - before);
    }
    EXPECT_EQ(std::pair(machine.win, machine.news), std::pair(500u, 1000));
    EXPECT_LT(most, 50);
}

TEST(PokerServiceManager, MarqueeKeepsTheLastThirtyMessagesAndTakesOnePerFrame) {
    SignedIn player;
    Marquee marquee;
    player.manager.GetBroadcastModel()->SetCallback(&marquee);
    // All 35 arrive before the first frame. The queue keeps 30 of them, so 1 to 5 are dropped and
    // 6 is the first to be shown.
    for (int i = 1; i <= 35; ++i) player.manager.OnServiceCommand(ServiceType::PokerClub, Command(70, Broadcast(i)));
    player.app.Step();
    EXPECT_THAT(marquee.priorities, ElementsAre(6));
    player.Settle();
    EXPECT_EQ(marquee.priorities.size(), 30u);
}

TEST(PokerServiceManager, UnreadableCommandOnlyCausesALineInTheLog) {
    SignedIn player;
    player.Settle();
    Marquee marquee;
    player.manager.GetBroadcastModel()->SetCallback(&marquee);
    const std::uint8_t lying[] = {1, 200, 0, 5};
    // The same bytes are cut at different lengths and also put inside a nested command. The last
    // two cases carry the type 99, once inside 70 and once bare.
    const Command cases[] = {Command(70, lying, 2), Command(70, lying, 4), Command(70, Command(1, lying, 3)), Command(70, Command(99)),
                             Command(99)};
    for (const Command& command : cases) {
        TraceLines lines;
        player.manager.OnServiceCommand(ServiceType::PokerClub, command);
        // Some errors may only show when the model takes the command from its queue, so the model
        // is run before the lines are counted.
        player.manager.GetBroadcastModel()->ProcessCommand();
        EXPECT_THAT(lines.All(), testing::SizeIs(1)) << command.ToString();
    }
    // A good message must still get through after the bad ones, and be the only one that the
    // marquee has seen.
    player.manager.OnServiceCommand(ServiceType::PokerClub, Command(70, Broadcast(2)));
    player.app.Step();
    EXPECT_THAT(marquee.priorities, ElementsAre(2));
}

TEST(PokerServiceManager, AnswersGoToTheContestModelThatSentTheLastRequest) {
    SignedIn player({.startsManager = false});
    player.manager.Init(player.user.GetUserClient());
    const auto script = std::make_shared<ScriptModel>(PokerServiceType::PassMessage, &player.manager);
    // Both models now serve PassMessage, so an answer has two possible receivers.
    player.manager.AddLuaServiceModel(ServiceType::Poker, script);
    const auto native = player.manager.GetPassMessageModel();

    native->RequsetPreRankingInfo(1);
    ASSERT_TRUE(player.Await([&] { return !native->GetRankingInfoList().empty() && native->IsFinished(); }));
    EXPECT_EQ(script->last, -1);

    // Without this the native model would still count as finished from its own request, and the
    // last check could not show that the script's answer passed it by.
    native->Clear();
    script->SendCommand(Command(ContestCode::AskList));
    player.Settle();
    EXPECT_EQ(script->last, ContestCode::List);
    EXPECT_FALSE(native->IsFinished() || native->IsUpdating());
}

TEST(PokerServiceManager, LateServiceIsAskedAsSoonAsItIsAvailable) {
    SignedIn player({.startsManager = false});
    player.platform.SwitchService(ServiceType::Poker, false);
    player.Settle();
    TraceLines lines;
    player.StartManager();
    const auto slot = player.manager.GetPokerSlotModel();
    // The model asks once at the start, finds no running service, and leaves a line in the log
    // instead of a request.
    EXPECT_EQ(lines.Count(" RequestPokerSlot m_serviceClient not Running"), 1);
    EXPECT_TRUE(player.manager.GetPassMessageModel()->IsFinished());

    // A command that nobody requested may arrive together with the service, before the manager has checked in a frame that it is available.
    player.manager.OnServiceCommand(ServiceType::Poker, Command(54, Command(SlotCode::JackPots, PokerSlotJP())));
    player.platform.SwitchService(ServiceType::Poker, true);
    // The test makes no request of its own here. The slot has to be asked for again by the manager
    // once the service is there.
    EXPECT_TRUE(player.Await([&] { return slot->IsRunning(); }));
}

TEST(PokerServiceManager, ModelIsOutdatedAfterAnOutageUntilItRequestsNewData) {
    SignedIn player;
    player.Settle();
    const auto slot = player.manager.GetPokerSlotModel();
    EXPECT_FALSE(slot->IsOld());
    player.platform.SwitchService(ServiceType::Poker, false);
    player.Settle();
    EXPECT_FALSE(slot->IsOld()) << "while the service is away, there is nobody to ask for new data";
    player.platform.SwitchService(ServiceType::Poker, true);
    player.Settle();
    // The settings from before the outage are kept and can still be read. They are merely marked
    // as old.
    EXPECT_TRUE(slot->IsOld() && slot->IsRunning() && !slot->GetPokerSlotSettingSet().empty());
    // Clears the mark at once: no frame passes before the check, so it does not wait for the
    // answer.
    slot->Renew();
    EXPECT_FALSE(slot->IsOld());
}

TEST(PokerServiceManager, ModelsAndListenersMayBeDestroyedWhileAnswersAreOnTheirWay) {
    SignedIn player;
    const auto game = player.Join("EchoRich");
    const auto user = player.user.GetUserClient();
    // Each round waits one frame more than the last before the restart, so that answers are caught
    // at different points of their way, from not yet sent to possibly handled.
    for (int frames = 0; frames < 12; ++frames) {
        // Keeps the old model alive beyond the restart. This also means that the new one cannot
        // get the same address, which the comparison below relies on.
        const auto held = player.manager.GetPokerSlotModel();
        {
            const auto marquee = std::make_unique<Marquee>();
            player.manager.GetBroadcastModel()->SetCallback(marquee.get());
            player.manager.GetBroadcastModel()->SetPassCommandHandler(game.get());
            player.manager.GetPassMessageModel()->RequsetPreRankingInfo();
            // This temporary and the two after it are destroyed at the end of their own statement,
            // right after sending their requests.
            std::make_unique<RankingMultipleModel>(user.get(), game.get())->RequestAllRankingList();
            std::make_unique<EmotionModel>(user.get(), game.get())->Init();
            std::make_unique<JackPotModel>(user.get(), game.get())->Init();
            player.platform.ReportRound("ana", "EchoRich", 100, 60000);
        }
        for (int i = 0; i < frames; ++i) player.app.Step();
        player.manager.Restart();
        // A model that the manager has let go must still accept a request.
        held->RequestSlotRank();
        EXPECT_NE(player.manager.GetPokerSlotModel(), held);
    }
    EXPECT_TRUE(player.Await([&] { return player.manager.GetPokerSlotModel()->IsRunning(); }));

    player.manager.Stop();
    EXPECT_FALSE(player.manager.GetPokerSlotModel() || player.manager.GetPokerRankingModel());
}

TEST(Listeners, MayBeAddedAndRemovedInACallback) {
    const auto model = std::make_shared<BroadcastModel>(nullptr, nullptr);
    Marquee first, removed, late;
    auto destroyed = std::make_unique<Marquee>();
    // The first view is added twice but must be told of each message once.
    for (Marquee* view : {&first, &first, &removed, destroyed.get()}) model->SetCallback(view);
    // Runs while the model is going through its listeners. It also runs for the second shown
    // message, when the removal, the reset and the addition are repeated and must change nothing.
    first.onMessage = [&] {
        model->RemoveCallback(&removed);
        destroyed.reset();
        model->SetCallback(&late);
    };
    for (const int priority : {1, 0, 2}) {  // 0 is never shown
        model->OnGameCommand(Broadcast(priority));
        model->ProcessCommand();
    }
    EXPECT_THAT(first.priorities, ElementsAre(1, 2));
    EXPECT_THAT(removed.priorities, ElementsAre());
    // A listener added during a message does not get that message, so the 1 is absent here.
    EXPECT_THAT(late.priorities, ElementsAre(2));
}
