/*
 * Steps the app frame by frame without a window and checks which stage it reaches and in which
 * order a stage hears notifications, keys and frames. Callbacks and key events are queued from
 * outside a frame and reach the stage only when a frame runs, so the tests queue first, step next
 * and then compare the recorded words. App, stage and user client are shared by the whole process,
 * so the fixture resets them around a test. Tests that need a connection attach a practice
 * platform and use the running clock.
 */
#include "client/GameApp.h"

#include <gmock/gmock.h>

#include "app/AppHooks.h"
#include "app/SoundController.h"
#include "app/device/AppCross.h"
#include "app/gateway/GameStage.h"
#include "app/gateway/StageSteps.h"
#include "app/gateway/UserApplication.h"
#include "client/Hooks.h"
#include "client/Stages.h"
#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/notices/ActivityMessage.h"
#include "lobby/stage/NativeGame.h"
#include "models/items/ItemClients.h"
#include "practice/Platform.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/Resources.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

// Lies outside the stage, so it can still be read after the stage has been destroyed.
std::vector<std::string> s_heard;

/// A stage that records in `s_heard` what the app tells it.
class Table : public StageBase, public GameStage {
public:
    // Returning null plays the part of a stage that can't be created.
    static Table* Create() { return s_refuses ? nullptr : engine::Make<Table>(); }
    void StageBegin() override {
        // Recorded before the exception, so a test can see that the stage was started.
        s_heard.push_back("begin");
        if (s_throws) throw std::runtime_error("no name");
    }
    void StageEnd() override { s_heard.push_back("end"); }
    // Each dash stands for one frame of the stage, which shows where the other events fall in
    // relation to it.
    void StageProcess(float) override { s_heard.push_back("-"); }
    void KeyBackClicked() override { s_heard.push_back("back"); }
    void OnAppStatusChanged(APP_STATUS status) override { s_heard.push_back(status == APP_ENTER_BACKGROUND ? "away" : "here"); }
    void OnMoneyChange() override { s_heard.push_back("money"); }
    void OnReceiveLoginCount(std::uint32_t count) override { s_heard.push_back(std::to_string(count)); }
    void OnLeft(GameClientId gameClientId) override { s_heard.push_back("left " + std::to_string(static_cast<int>(gameClientId))); }

    static inline bool s_refuses = false, s_throws = false;
};

constexpr GameClientId kGame{77};
const NativeGame kGames[] = {{kGame, LOBBY_LAYER_NONE, nullptr, nullptr, &MakeStage<Table>}};

/// The application without a network, at its loading stage.
struct App {
    // The order matters: the shared state is emptied first, then the hooks and the game list are
    // set, because the app may need them from Initialize on. The last frame brings up the loading
    // stage.
    explicit App(Headless::Clock clock = Headless::Driven) : screen(clock) {
        GetAppState() = {};
        Table::s_refuses = false;
        s_heard.clear();
        FillHooks();
        SetNativeGames(kGames);
        app.Initialize();
        Frame();
    }
    // This runs before the members are destroyed, so the user client goes while app and screen
    // still exist.
    ~App() {
        SetNativeGames({});
        UserApplication::sharedUserApplication()->ResetUserClient();
    }

    void Frame() { screen.Step(1.0f / 30); }
    void Go(GAME_STAGE id) {
        // The change is only requested here. At least one frame must run to carry it out, and
        // further ones follow while the new stage is built in steps.
        ChangeGameAppStage(id);
        do Frame();
        while (StageSteps::AreUnderWay());
    }
    void GoToTable() {
        // The play stage is chosen by the joined game, so without this call the app would end up
        // at the loading stage.
        CrossGame::Instance()->OnJoined(kGame);
        Go(STAGE_PLAY);
        // Forgets the start of the stage, so tests see only what comes afterwards.
        s_heard.clear();
    }
    void SignIn(const practice::Platform& platform) {
        Pv2::ConnectParameters parameters;
        parameters.userName = parameters.password = "ana";
        parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), platform.Port());
        UserApplication::sharedUserApplication()->SetConnectParams(parameters);
        UserApplication::sharedUserApplication()->Connect("Echo", {10, Pv2::UserClientType::Android, 0}, 3, 3000);
        // The finance client appears only with a signed-in player, so it marks the end of the
        // sign-in. If the wait fails, the assertion leaves this method but not the test that
        // called it.
        ASSERT_TRUE(screen.RunUntil([&] { return GetItemClients().finance != nullptr; }));
    }
    // Empties the record, so each call returns what was heard since the last one.
    std::vector<std::string> Heard() { return std::exchange(s_heard, {}); }
    // Both methods return the same object, seen as the receiver of the events that a connection
    // would report.
    Pv2::IUserClientCallbacks& Platform() { return *UserApplication::sharedUserApplication(); }
    GameClientConnectorCallbacks& Room() { return *UserApplication::sharedUserApplication(); }

    // The app is declared last, so it is created after host, screen and resources and destroyed
    // before them.
    HostAnswers host;
    Headless screen;
    Resources resources;
    GameApp app;
};

}

TEST(GameApp, StageThatCannotBeCreatedLeavesThePlayerAtAnotherOne) {
    App s;
    s.Go(STAGE_STORE);
    s.Go(STAGE_PLAY);  // no game was joined
    EXPECT_TRUE(IsCurrentStage(STAGE_LOADING));
    EXPECT_FALSE(LoadingView::Instance()->getIsLoading());

    s.GoToTable();
    EXPECT_TRUE(IsCurrentStage(STAGE_PLAY));
    s.Go(STAGE_INIT);
    // The request for the initial stage is ignored: the table gets its ordinary frame and no end.
    EXPECT_THAT(s.Heard(), ElementsAre("-"));

    s.Go(STAGE_LOADING);
    Table::s_refuses = true;
    s.Go(STAGE_PLAY);
    EXPECT_TRUE(IsCurrentStage(STAGE_LOGIN));
    // The table never came into being, so it doesn't count as the previous stage.
    EXPECT_EQ(GetAppState().previousStage, STAGE_LOADING);
}

TEST(GameApp, StageGetsOneNotificationAndTwoKeyEventsPerFrame) {
    App s;
    s.GoToTable();
    for (int i = 1; i <= 3; ++i) s.Platform().OnReceiveLoginCount(i);
    for (int i = 0; i < 3; ++i) AppCross::Instance()->ClickBackBtn();
    s.Frame();
    // One key goes before the notification and the frame, and one after them. Of three keys and
    // three notifications, the first frame takes two and one, and the second takes one and one,
    // which leaves the third notification.
    EXPECT_THAT(s.Heard(), ElementsAre("back", "1", "-", "back"));
    s.Frame();
    EXPECT_THAT(s.Heard(), ElementsAre("back", "2", "-"));

    // The third notification, which the old stage hasn't handled, doesn't reach the next one.
    s.Go(STAGE_LOADING);
    s.GoToTable();
    s.Frame();
    EXPECT_THAT(s.Heard(), ElementsAre("-"));
}

TEST(GameApp, TableThatIsJustStartingLearnsThatThePlayerWasRemoved) {
    App s;
    CrossGame::Instance()->OnJoined(kGame);
    // No frame runs yet, so both events below arrive between the request for the table and its
    // start.
    ChangeGameAppStage(STAGE_PLAY);
    s.Platform().OnReceiveLoginCount(1);
    s.Room().OnLeft(kGame);
    s.Go(STAGE_PLAY);
    // The login count came first but isn't heard, while the removal is. Without it the table would
    // go on for a player who is no longer there.
    EXPECT_THAT(s.Heard(), ElementsAre("begin", "left 77", "-"));
}

TEST(GameApp, TableGetsNoOldNotificationAfterThePlayerHasJoinedAgain) {
    App s;
    s.GoToTable();
    s.Room().OnLeft(kGame);
    // Joining again makes the earlier removal obsolete. If it were delivered, the table would
    // close although the player has a seat.
    UserApplication::sharedUserApplication()->Join(kGame, "Echo1", {1, 0, 0});
    s.Frame();
    EXPECT_THAT(s.Heard(), ElementsAre("-"));
}

TEST(GameApp, NotificationsAndKeysWaitWhileAStageIsBeingBuilt) {
    App s;
    s.GoToTable();
    std::set<std::uint64_t> frames;
    const engine::Callback<void()> build = [&frames] {
        s_heard.push_back("build");
        // A set keeps each frame number once, so two entries prove that the steps ran in different
        // frames.
        frames.insert(engine::Loop::FrameNumber());
    };
    StageSteps::Run({build, build});
    s.Platform().OnReceiveLoginCount(1);
    AppCross::Instance()->ClickBackBtn();
    for (int i = 0; i < 3; ++i) s.Frame();
    // The first two frames belong to the steps, without even a dash for the stage. The third one
    // delivers what waited.
    EXPECT_THAT(s.Heard(), ElementsAre("build", "build", "back", "1", "-"));
    EXPECT_EQ(frames.size(), 2);

    // The first step fails, so the second must not run: no further build is heard, only the end of
    // the table.
    StageSteps::Run({[] { throw std::runtime_error("no name"); }, build});
    for (int i = 0; i < 3; ++i) s.Frame();
    EXPECT_THAT(s.Heard(), ElementsAre("end"));
    EXPECT_TRUE(IsCurrentStage(STAGE_LOGIN));
}

TEST(GameApp, EscapeIsTheBackKeyOnceHoweverLongItIsHeldAndClosesANoticeFirst) {
    App s;
    s.GoToTable();
    engine::Screen::MessageBox("read me", "title");
    // In the first round the key closes the notice and the table hears nothing. In the second
    // round no notice is left, so the table hears one back.
    for (const int backs : {0, 1}) {
        // Three presses before the release look like a key that is held down and repeats.
        for (const bool pressed : {true, true, true, false}) engine::Input::InjectKey(engine::Key::Escape, pressed);
        engine::Input::InjectKey(engine::Key::Return, false);
        // More frames than one key needs, so a surplus back would be heard as well.
        for (int i = 0; i < 4; ++i) s.Frame();
        EXPECT_EQ(std::ranges::count(s.Heard(), "back"), backs);
        EXPECT_EQ(engine::Loop::Overlay(engine::Loop::Over::Everything), nullptr);
    }
}

TEST(GameApp, AnEndedConnectionLeadsToTheLoginStage) {
    App s(Headless::Running);
    practice::Platform platform;
    UserApplication& user = *UserApplication::sharedUserApplication();
    s.SignIn(platform);
    user.Disconnect();
    // The client knows of the end first. The item clients disappear only when the app has handled
    // it in a frame.
    ASSERT_TRUE(s.screen.RunUntil([&] { return user.GetUserClient()->IsDisconnected() && !GetItemClients().finance; }));

    CrossGame::Instance()->OnJoined(kGame);
    s.Go(STAGE_PLAY);
    s.Frame();
    EXPECT_TRUE(IsCurrentStage(STAGE_LOGIN));
    EXPECT_TRUE(user.GetUserClient()->IsUnconnected());
}

TEST(GameApp, ConnectionLostAsATableStartsIsReportedAtTheLoginStage) {
    App s(Headless::Running);
    practice::Platform platform;
    UserApplication& user = *UserApplication::sharedUserApplication();
    s.SignIn(platform);
    user.Join(kGame, "Echo1", {1, 0, 0});
    ASSERT_TRUE(s.screen.RunUntil([&] { return user.IsJoined(kGame); }));
    // A second sign-in with the same account ends the first connection.
    platform.SignInElsewhere("ana");
    // No frame runs meanwhile, so the app doesn't notice yet.
    while (!user.GetUserClient()->IsDisconnected() || !user.IsLeft(kGame)) std::this_thread::sleep_for(1ms);

    s.Go(STAGE_PLAY);
    EXPECT_TRUE(IsCurrentStage(STAGE_LOGIN));
    // The reason is carried in the shared state, because the stage that was current at the loss
    // can't show it any more.
    EXPECT_NE(GetAppState().transferText, "");
}

TEST(GameApp, TheLoginStageSaysWhyThePlayerIsThere) {
    App s;
    // With a network, the box below can't be the one about a missing network.
    GetAppState().hasNetwork = true;
    GetAppState().connectPending = false;
    s.Go(STAGE_LOBBY);
    s.Platform().OnAccessDenied();
    s.screen.Run(200ms);
    ASSERT_TRUE(IsCurrentStage(STAGE_LOGIN));
    EXPECT_TRUE(MsgBoxMgr::GetInstance()->IsShowMsgBox());
}

TEST(GameApp, MessageOfTheHostAfterAForcedLogoutStaysUntilItIsRead) {
    App s;
    s.GoToTable();
    AppCross::Instance()->ForceLogout();
    ASSERT_TRUE(s.screen.RunUntil([] { return IsCurrentStage(STAGE_LOADING); }));
    TellPlayer("維護");
    s.screen.Run(1s);
    AppCross::Instance()->ForceLogout();
    // Far longer than the app needs to reach the login stage by itself, even with a silent web
    // server. Only the open message holds it back.
    s.screen.Run(50s);
    ASSERT_TRUE(IsCurrentStage(STAGE_LOADING));
    s.screen.Tap(*s.screen.Scene().Find("boxOk"));
    EXPECT_TRUE(s.screen.RunUntil([] { return IsCurrentStage(STAGE_LOGIN); }));
}

TEST(GameApp, PlaysNoSoundsInTheBackgroundAndForOneSecondAfterwards) {
    App s;
    s.GoToTable();
    const auto playsClick = [] {
        return SoundController::Instance()->PlaySoundWithNormalVolume("CommonResource/Sound/Common/Sound_Click.mp3", false);
    };
    ASSERT_NE(playsClick(), 0u);
    s.app.OnAppStatusChanged(APP_ENTER_BACKGROUND);
    EXPECT_EQ(playsClick(), 0u);
    s.app.OnAppStatusChanged(APP_ENTER_FOREGROUND);
    s.screen.Run(900ms);
    // Coming to the foreground again restarts the second. After 900 ms more, 1800 ms have passed
    // since the first return but only 900 since the last, so it is still quiet; 200 ms later it
    // isn't.
    s.app.OnAppStatusChanged(APP_ENTER_FOREGROUND);
    s.screen.Run(900ms);
    EXPECT_EQ(playsClick(), 0u);
    s.screen.Run(200ms);
    EXPECT_NE(playsClick(), 0u);
}

TEST(GameApp, MissingNetworkIsReportedOnce) {
    App s;
    s.screen.Run(1s);
    EXPECT_FALSE(MsgBoxMgr::GetInstance()->IsShowMsgBox());
    s.Go(STAGE_LOGIN);
    s.Frame();
    ASSERT_TRUE(MsgBoxMgr::GetInstance()->IsShowMsgBox());
    MsgBoxMgr::GetInstance()->CloseTopBox();
    // Leaving the login stage and coming back must not repeat the message.
    s.Go(STAGE_LOADING);
    s.Go(STAGE_LOGIN);
    s.Frame();
    EXPECT_FALSE(MsgBoxMgr::GetInstance()->IsShowMsgBox());
}

TEST(GameApp, ReceivedMoneyIsAnnounced) {
    App s;
    GetAppState().connectPending = false;
    s.Go(STAGE_LOBBY);
    // An amount of 0 and the unknown kind 2 are dropped, so just the gift of kind 1 is queued. The
    // second GetMessage confirms that nothing else is there.
    s.app.OnAttainTotalIcoin(0, "");
    s.app.OnAttainTotalMoney(1, 5, "簽到獎勵");
    s.app.OnAttainTotalMoney(2, 5, "no such kind");
    s.Frame();
    ActivityMessageEntry message;
    ASSERT_TRUE(ActivityMessage::Instance()->GetMessage(message));
    EXPECT_EQ(message.type, MESSAGE_TYPE_DIAMOND);
    EXPECT_THAT(message.message, testing::MatchesRegex("簽到獎勵\n.*5.*"));
    EXPECT_FALSE(ActivityMessage::Instance()->GetMessage(message));

    // Money of kind 0 without a text is shown in a box instead of the message queue.
    s.app.OnAttainTotalMoney(0, 100, "");
    s.Frame();
    s.Frame();
    EXPECT_TRUE(MsgBoxMgr::GetInstance()->IsShowMsgBox());
}

TEST(GameApp, AStageThatThrowsLeadsOnceToTheLoginStage) {
    App s;
    Table::s_throws = true;
    CrossGame::Instance()->OnJoined(kGame);
    s.Go(STAGE_PLAY);
    s.screen.Run(1s);
    // The exception comes before the first frame of the stage, so there is no dash. A further
    // second brings no second start or end.
    EXPECT_THAT(s.Heard(), ElementsAre("begin", "end"));
    EXPECT_TRUE(IsCurrentStage(STAGE_LOGIN));
    EXPECT_TRUE(MsgBoxMgr::GetInstance()->IsShowMsgBox());
}
