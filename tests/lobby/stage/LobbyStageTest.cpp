// Most of these tests enter and leave the lobby, with and without failures.
#include <gmock/gmock.h>

#include <regex>
#include <set>

#include "app/AppHooks.h"
#include "app/device/AppCross.h"
#include "app/gateway/ServerTime.h"
#include "app/names/LobbyEvents.h"
#include "app/packages/LuaLoader.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "app/text/MultiLanguage.h"
#include "bridges/LuaUserApp.h"
#include "lobby/CommonLobby.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "lobby/stage/DailyCounts.h"
#include "lobby/stage/LobbyStage.h"
#include "lobby/stage/NativeGame.h"
#include "models/StarAgent.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::Fault;
using testing::HasSubstr;

namespace {

/// Goes to a table and back, as if thirteen-card poker's table were a stage of its own. The player is still in the room
/// when the lobby starts again.
void GoToAPlayAndBack(InLobby& player) {
    player.Open(LOBBY_LAYER_POKER_13);
    ASSERT_TRUE(player.AwaitText("新手廳"));
    engine::Events::Send(LobbyEvent::kAutoPlay);
    ASSERT_TRUE(player.Await([] { return CrossGame::Instance()->GetJoinedGameClientId() == GameClient::ThirteenCards; }));

    struct Play : StageBase, GameStage {};
    static std::vector<NativeGame> games(NativeGames().begin(), NativeGames().end());
    std::ranges::find(games, GameClient::ThirteenCards, &NativeGame::gameClientId)->makePlayStage = []() -> StageBase* {
        return engine::Make<Play>();
    };
    SetNativeGames(games);
    ChangeGameAppStage(STAGE_PLAY);
    ASSERT_TRUE(player.Await([] { return IsCurrentStage(STAGE_PLAY); }));
    ChangeGameAppStage(STAGE_LOBBY);
}

}

TEST(LobbyStage, PlayerIsSignedInAgainAfterALostConnectionInAnyState) {
    InLobby player({.user = "", .changes = R"({"site": {"status": 1}})"});
    EXPECT_THAT(player.AnswerBox(), HasSubstr("維護")) << "the login screen announces the maintenance, but the platform lets players in";
    const auto loseLinkIn = [&](LobbyState state) {
        SCOPED_TRACE(static_cast<int>(state));
        ASSERT_TRUE(player.Await([&] { return player.Stage() && player.Stage()->GetState() == state; }));
        player.platform.SignInElsewhere("ana");
        // No frame runs meanwhile, so the state can't move on.
        while (player.user.GetUserClient()->IsConnected()) std::this_thread::sleep_for(1ms);
        ASSERT_TRUE(player.Await([&] { return IsCurrentStage(STAGE_LOGIN); }));
    };
    const auto isBack = [&] {
        if (!player.AwaitPage(LOBBY_LAYER_MAIN)) return false;
        // Players who were in a room are told about the lost connection.
        return !player.HasBox() || player.AnswerBox().find("連線中斷") != std::string::npos;
    };

    player.TypeLogin("ana");
    loseLinkIn(LobbyState::Preparing);
    loseLinkIn(LobbyState::Ready);
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    EXPECT_FALSE(player.HasBox());
    EXPECT_TRUE(player.Shows("100,000"));

    // The slot machine's page joins a room.
    for (const LobbyState state : {LobbyState::Joining, LobbyState::Joined}) {
        ASSERT_TRUE(player.Await([&] { return player.Menu()->IsFree(); }));
        engine::Events::Send(LobbyEvent::kPokerSlot);
        loseLinkIn(state);
        ASSERT_TRUE(isBack());
    }
    for (const LobbyState state : {LobbyState::Starting, LobbyState::Connecting}) {
        GoToAPlayAndBack(player);
        loseLinkIn(state);
        ASSERT_TRUE(isBack());
    }
}

TEST(LobbyStage, PartyIsIgnoredBeforeTheLobbyIsReady) {
    InLobby player({.user = ""});
    player.TypeLogin("ana");
    ASSERT_TRUE(player.Await([&] { return player.Stage() && player.Stage()->GetState() == LobbyState::Preparing; }));
    engine::Events::Send(LobbyEvent::kEnterParty);
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(LobbyStage, PlayerIsToldWhyTheLoginFailedAndCanTryAgain) {
    InLobby player({.user = ""});
    const std::string failed = MultiLanguage::SystemInfoString("STRING_USER_CONNECT_FAILED_DEFAULT");
    const std::pair<Fault, std::string> cases[] = {
        {{.kind = Fault::Refuse, .value = 9, .server = "login", .command = 1},
         SystemMessage::GetAccessDenyReason(Pv2::AccessDenyReason{9})},
        {{.kind = Fault::Silence, .server = "login", .times = 0}, failed},
    };
    for (const auto& [fault, message] : cases) {
        player.platform.Fault(fault);
        player.TypeLogin("ana");
        ASSERT_TRUE(player.Await([&] { return player.HasBox(); }, 300s)) << message;
        EXPECT_EQ(player.AnswerBox(), message);
        player.platform.ClearFaults();
    }
    player.SignIn("ana");
}

TEST(LobbyStage, ASecondLoginIsRefused) {
    InLobby player({.user = ""});
    PvMobile::UserApplication other;
    Pv2::ConnectParameters parameters;
    parameters.userName = parameters.password = "ana";
    parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), player.platform.Port());
    other.SetConnectParams(parameters);
    other.Connect("Echo", {10, Pv2::UserClientType::Android, 0}, 3, 3000);
    ASSERT_TRUE(player.Await([&] { return other.GetUserClient()->IsConnected(); }));

    player.TypeLogin("ana");
    EXPECT_EQ(player.AnswerBox(), SystemMessage::GetAccessDenyReason(Pv2::AccessDenyReason{3}));
    EXPECT_TRUE(other.GetUserClient()->IsConnected());
}

/// The player changes from Wi-Fi to mobile data, for example. The platform still has their old connection, and refuses another one.
TEST(LobbyStage, PlayerWhoseConnectionBrokeIsLetInAsSoonAsThePlatformNotices) {
    InLobby player;
    const auto leaveNetwork = [&] {
        player.platform.Fault({.kind = Fault::Vanish, .user = "ana"});
        player.platform.Pay("ana", 0);
        ASSERT_TRUE(player.AwaitText("連線中斷"));
        player.Run(500ms);
    };
    leaveNetwork();
    player.Picture("asks again");
    EXPECT_TRUE(player.Await([&] { return player.Menu() && player.Menu()->IsFree(); }, 20s))
        << "the app must sign the player in again without a tap";
    EXPECT_FALSE(player.HasBox());

    const std::function<void()> ways[] = {[&] { player.AnswerBox(); }, [&] { player.Back(); }};
    for (const auto& giveUp : ways) {
        leaveNetwork();
        giveUp();
        player.Run(12s);
        EXPECT_TRUE(IsCurrentStage(STAGE_LOGIN));
        player.SignIn("ana");
    }
    // Another refusal may be waiting when the player comes back.
    for (const std::uint32_t answerTime : {0, 20000}) {
        leaveNetwork();
        player.platform.Fault({.kind = Fault::Delay, .value = answerTime, .server = "login", .command = 1, .user = "ana"});
        player.Run(2s);
        player.GoAway(60s);
        EXPECT_TRUE(player.Await([&] { return player.Menu() && player.Menu()->IsFree(); }, 15s)) << answerTime;
    }

    player.platform.Fault({.kind = Fault::Refuse, .value = 3, .server = "login", .command = 1, .user = "ana", .times = 0});
    leaveNetwork();
    player.platform.TakeHeard();
    EXPECT_TRUE(player.Await([] { return IsCurrentStage(STAGE_LOGIN); }));
    EXPECT_EQ(player.AnswerBox(), SystemMessage::GetAccessDenyReason(Pv2::AccessDenyReason{3}));
    EXPECT_LT(std::ranges::count(player.platform.TakeHeard(), "login", &practice::Heard::server), 2 * 15)
        << "the app must give up after some attempts, each with a request and an answer";
}

TEST(LobbyStage, PlayerWhoCancelsALoginCanTryAgainAtOnce) {
    InLobby player({.user = ""});
    const std::pair<const char*, Fault> cases[] = {
        {"a silent server", {.kind = Fault::Silence, .server = "login"}},
        {"a late answer", {.kind = Fault::Delay, .value = 2000, .server = "login", .command = 1}},
        {"a base server that falls silent after the login", {.kind = Fault::Silence, .command = Pv2::B2U_USER_INFO}},
    };
    for (const auto& [what, fault] : cases) {
        SCOPED_TRACE(what);
        player.platform.Fault(fault);
        player.TypeLogin("ana");
        ASSERT_TRUE(player.Await([&] { return player.Stage() && player.Stage()->GetState() == LobbyState::Connecting; }));
        player.Run(1s);
        AppCross::Instance()->ClickBackBtn();
        player.Back();
        ASSERT_TRUE(player.Await([&] { return player.CanSignIn(); }, 2s));
        player.SignIn("ana");
        player.Run(3s);
        EXPECT_TRUE(player.Menu() && !player.HasBox());
        player.SignOut();
    }
}

TEST(LobbyStage, PlayerWhoChangesNetworksDuringTheLoginIsLetInAgain) {
    InLobby player({.user = ""});
    for (const std::uint32_t bytesOfWelcome : {0, 50, 1000}) {
        player.platform.Fault({.kind = Fault::Vanish, .server = "login", .command = Pv2::L2U_COMPLETE_TRANSFER});
        player.platform.Fault({.kind = Fault::Vanish, .value = bytesOfWelcome, .command = Pv2::B2U_USER_INFO});
        player.SignIn("ana");
        EXPECT_FALSE(player.HasBox());
        player.SignOut();
    }
}

TEST(LobbyStage, PlayerWhoSignsInDuringAMaintenanceFindsAllPagesWhenItIsOver) {
    using Pv2::ServiceType;
    InLobby player({.user = ""});
    const auto switchServices = [&](bool isOn, InLobby::Seconds stays = 5s) {
        for (const auto service :
             {ServiceType::Poker, ServiceType::PokerOperation, ServiceType::ZynRefill, ServiceType::ZynMission, ServiceType::ZynMechanics})
            player.platform.SwitchService(service, isOn);
        player.platform.TakeHeard();
        player.Run(stays);
        std::vector<practice::Bytes> questions;
        for (const practice::Heard& heard : player.platform.TakeHeard()) {
            if (heard.message.type == Pv2::U2B_SERVICE_COMMAND) questions.push_back(heard.message.content);
        }
        return questions;
    };
    switchServices(false);
    player.SignIn("ana");
    practice::Lag::Set(1500, 1500);
    switchServices(true, 1s);  // the services go away again before they have answered
    switchServices(false);
    practice::Lag::Set(0, 0);
    const auto questions = switchServices(true);
    EXPECT_EQ(std::set(questions.begin(), questions.end()).size(), questions.size()) << "the app must send each request only once";
    switchServices(false);
    EXPECT_LT(switchServices(true).size(), questions.size() / 2) << "the app must not request again what it already has";

    player.Open(LOBBY_LAYER_MISSION);
    for (const char* tab : {"每日任務", "大廳任務", "儲值任務"}) EXPECT_TRUE(player.Shows(tab)) << tab;
    player.Back();
    player.Open(LOBBY_LAYER_STARAGENT);
    player.TapText("唐伯虎");
    EXPECT_TRUE(player.Find("buy1"));
    player.Tap("tab3");
    EXPECT_TRUE(player.Shows("財神錢袋"));
    player.Back();
    player.Open(LOBBY_LAYER_SLOT);
}

TEST(LobbyStage, TheNextPlayerSeesNothingOfTheLast) {
    InLobby player;
    const int plainStar = StarAgent::Instance()->GetAvatarId();
    player.Open(LOBBY_LAYER_POKER_13);
    ASSERT_TRUE(player.AwaitText("新手廳"));
    LuaUserApp::setAvatarIdFromLua(303);
    ServerTime::Instance()->SetTime(player.platform.Now() + 9min);  // the clock of another platform, which is ahead
    player.Open(LOBBY_LAYER_SYSTEM);
    player.Tap("LogoutBtn");

    player.SignIn("bob");
    EXPECT_EQ(player.PageType(), LOBBY_LAYER_MAIN);
    EXPECT_TRUE(player.Shows("5,000"));
    EXPECT_FALSE(ThemeInfoManager::Instance()->IsRecvTheme(Pv2::PlatformGame::ThirteenCards));
    EXPECT_EQ(StarAgent::Instance()->GetAvatarId(), plainStar);
    EXPECT_TRUE(player.Await([&] { return ServerTime::Instance()->GetTime() <= player.platform.Now(); }, 5s));
}

TEST(LobbyStage, PushNotificationsGoToTheCurrentPlayer) {
    InLobby player;
    const auto registered = [&] {
        std::vector<std::string> accounts;
        for (const std::string& call : player.host.TakeCalls()) {
            if (call.starts_with("PushNotifications.Register ")) accounts.push_back(call.substr(27, 4));
        }
        return accounts;
    };
    EXPECT_THAT(registered(), testing::ElementsAre("1001"));
    const std::pair<const char*, std::vector<std::string>> next[] = {{"ana", {}}, {"bob", {"1002"}}, {"bob", {}}, {"ana", {"1001"}}};
    for (const auto& [name, accounts] : next) {
        player.SignOut();
        player.SignIn(name);
        EXPECT_EQ(registered(), accounts);
    }
}

TEST(LobbyStage, LostConnectionOfOneGameIsReportedOnce) {
    InLobby player;
    player.Open(LOBBY_LAYER_NIU_NIU);
    ASSERT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::BullBull); }));
    player.platform.Run([](practice::Hub& hub) { hub.GetPlayer("ana").Seats().at(0)->Remove(Pv2::LeaveGameReason::GameLinkLost); });
    EXPECT_THAT(player.AnswerBox(), HasSubstr("連線中斷"));
    player.SignOut();
    player.SignIn("bob");
    player.Run(1s);
    EXPECT_FALSE(player.HasBox());
}

TEST(LobbyStage, ReasonForARemovalIsShownUntilThatPlayerHasReadIt) {
    InLobby player;
    const std::string why = SystemMessage::GetLeaveReason(Pv2::LeaveGameReason::KickedByAdmin);
    const auto putOut = [&] {
        player.Open(LOBBY_LAYER_NIU_NIU);
        ASSERT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::BullBull); }));
        player.platform.Kick("ana");
        ASSERT_TRUE(player.AwaitText(why));
    };
    const auto closeLinks = [&] {
        player.platform.SignInElsewhere("ana");
        ASSERT_TRUE(player.Await([] { return IsCurrentStage(STAGE_LOGIN); }));
    };
    putOut();
    for (int maintenance = 0; maintenance < 2; ++maintenance) {
        closeLinks();
        ASSERT_TRUE(player.AwaitText(why));
    }
    player.GoAway(60s);
    EXPECT_EQ(player.AnswerBox(), why);
    closeLinks();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    EXPECT_FALSE(player.HasBox());

    putOut();
    player.platform.Fault({.kind = Fault::Refuse, .value = 9, .server = "login", .command = 1});
    closeLinks();
    EXPECT_EQ(player.AnswerBox(), SystemMessage::GetAccessDenyReason(Pv2::AccessDenyReason{9}));
    player.SignIn("bob");
    player.Run(1s);
    EXPECT_FALSE(player.HasBox());
}

TEST(LobbyStage, NewsFromATableSurvivesALostConnectionBeforeTheLobbyShowsIt) {
    InLobby player;
    GoToAPlayAndBack(player);
    TellNews("恭喜獲得獎品");
    TellNews("您已被請離遊戲");
    player.platform.SignInElsewhere("ana");
    ASSERT_TRUE(player.Await([] { return IsCurrentStage(STAGE_LOGIN); }));
    // The message box may also say that the connection was lost.
    EXPECT_THAT(player.AnswerBox(), HasSubstr("恭喜獲得獎品\n您已被請離遊戲"));
}

TEST(LobbyStage, RefusedJoinIsReportedAndThePlayerCanStillGoToATableAndBack) {
    InLobby player;
    player.Open(LOBBY_LAYER_POKER_13);
    ASSERT_TRUE(player.AwaitText("新手廳"));
    player.platform.Fault({.kind = Fault::Refuse, .value = 81, .command = 18});
    player.TapText("新手廳");
    EXPECT_EQ(player.AnswerBox(), SystemMessage::GetJoinResult(Pv2::UserJoinGameResult{81}));
    EXPECT_FALSE(player.HasBox()) << "the game's page has reported the refusal a second time";

    GoToAPlayAndBack(player);
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_POKER_13));
    EXPECT_FALSE(player.user.IsJoined(GameClient::ThirteenCards));
    player.Tap("BackBtn");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(LobbyStage, PackagesAreDownloadedOnceAndATornOneIsReportedAndDownloadedAgain) {
    LUA_DYNAMIC_LOADING = 1;
    InLobby player({.allGames = false});
    EXPECT_TRUE(player.Find("cell31")) << "only the downloaded catalogue has this game";
    std::string mainPage;
    for (const auto& [path, times] : player.web.TakeAsked()) {
        if (path.ends_with("/LobbyMain.zip")) mainPage = path;
    }
    ASSERT_NE(mainPage, "");
    CommonLobby::Instance()->ClearPreDownload();  // as at the next start
    player.SignOut();
    player.SignIn("ana");
    for (const auto& [path, times] : player.web.TakeAsked()) EXPECT_FALSE(path.ends_with(".zip")) << path;

    std::filesystem::remove(LuaLoader::GetSaveFolderPath("LobbyMain/LobbyMainLayer.lua"));
    player.platform.Fault({.kind = Fault::Cut, .value = 1000, .server = "web", .user = mainPage, .times = 0});
    CommonLobby::Instance()->ClearPreDownload();
    engine::Events::Send(LobbyEvent::kLogout);
    ASSERT_TRUE(player.Await([&] { return player.HasBox(); }));
    EXPECT_THAT(player.AnswerBox(), HasSubstr("重試"));  // the missing file was noticed
    ASSERT_TRUE(player.Await([&] { return player.HasBox(); }));
    EXPECT_TRUE(player.web.TakeAsked().contains(mainPage));
    player.platform.ClearFaults();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("重試"));
    std::set<std::string> percents;
    ASSERT_TRUE(player.Await([&] {
        for (const std::string& text : player.Texts(LoadingView::Instance())) {
            if (text.ends_with('%') && percents.insert(text).second && percents.size() == 3) player.Picture("download");
        }
        return CommonLobby::Instance()->IsPreDownloadComplete() && !LoadingView::Instance()->getIsLoading();
    }));
    EXPECT_GT(percents.size(), 2u) << "the percentage must rise during the download";
    player.SignIn("ana");
    EXPECT_TRUE(player.Find("cell23"));
}

/// A package list may be incomplete while a new one is being published.
TEST(LobbyStage, PackageThatTheListLacksForAWhileIsSoonUsableAgain) {
    LUA_DYNAMIC_LOADING = 1;
    InLobby player({.allGames = false});
    std::string path;
    for (const auto& [asked, times] : player.web.TakeAsked()) {
        if (asked.ends_with("/Version.json")) path = asked;
    }
    const std::string whole = engine::Files::Read(LuaLoader::RemoteVersionPath()).value_or("");
    const auto without = [&](std::string package) { return std::regex_replace(whole, std::regex(package), "gone"); };
    const std::pair<std::string, LOBBY_LAYER_TYPE> cases[] = {
        {without("LobbyMain"), LOBBY_LAYER_MAIN},
        {without("PlayerInfo"), LOBBY_LAYER_RECORD},
        {without("DiceModel"), LOBBY_LAYER_AMUSEMENT},  // has the pictures of two cells
        {"{}", LOBBY_LAYER_MAIN},
    };
    for (const auto& [incomplete, page] : cases) {
        SCOPED_TRACE(page);
        player.platform.Page(path, [=, isFirst = true](const auto&) mutable {
            return practice::web::Answer{200, std::exchange(isFirst, false) ? incomplete : whole};
        });
        player.Open(LOBBY_LAYER_POKER_13);
        player.Run(1s);
        if (player.HasBox()) player.AnswerBox();
        player.Open(page);
        player.Run(1s);
        EXPECT_FALSE(player.HasBox());
        player.Picture("after an incomplete list, " + std::to_string(page));
        player.Open(LOBBY_LAYER_MAIN);
        EXPECT_TRUE(player.Await([&] { return player.Find("cell23"); }, 2s));
    }
    player.platform.Page(path, [list = without("FriendTheme")](const auto&) { return practice::web::Answer{200, list}; });
    for (const LOBBY_LAYER_TYPE page : {LOBBY_LAYER_POKER_13, LOBBY_LAYER_RECORD, LOBBY_LAYER_MAIN}) {
        player.Open(page);
        player.Run(1s);
        EXPECT_FALSE(player.HasBox()) << page << " doesn't need the package that the list no longer has";
    }
}

TEST(LobbyStage, AMissingAnswerAboutTheWhiteListKeepsNobodyOut) {
    InLobby player;
    player.platform.Page("/rd2/Common/ZynWhitelisting/ZynWhitelistingJson.orvel", [](const auto&) {
        return practice::web::Answer{200, R"({"IsOpenForAndroid": true, "DepositValues": 1000000, "LoginCount": 1000000})"};
    });
    const auto signInWithout = [&](int answer) {
        player.SignOut();
        player.Run(1s);
        player.platform.Fault({.kind = Fault::Ignore, .command = answer});
        player.TypeLogin("ana");
        ASSERT_TRUE(player.Await([&] { return player.Stage() && player.Stage()->GetState() == LobbyState::Preparing; }));
    };
    for (const int answer : {Pv2::U2B_QUERY_LOGIN_COUNT, Pv2::U2B_QUERY_DEPOSIT_VALUE}) {
        signInWithout(answer);
        EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
        EXPECT_TRUE(player.Find("NewsBtn")) << "without an answer, the white list must hide nothing";
    }
    signInWithout(Pv2::U2B_QUERY_LOGIN_COUNT);
    player.GoAway(60s);
    EXPECT_FALSE(player.Await([&] { return player.Menu(); }, 5s))
        << "the app must keep waiting: the answer may have arrived while the player was away";
    player.Back();
    EXPECT_TRUE(player.Await([&] { return player.CanSignIn(); }));
}

TEST(LobbyStage, TheTelecomsMembersAreReported) {
    for (const auto& [number, isReported] : {std::pair{"0912 345&678", true}, {"0912***678", false}, {"", false}}) {
        Headless app(Headless::Running);
        HostAnswers host;
        PracticeWeb web({.changes = std::string(R"({"site": {"telecomNumber": ")") + number + "\"}}"});
        std::atomic<bool> isWhole = false;
        web.platform.Page("/WebService.asmx/CHT4G", [&, number = std::string(number)](const practice::web::Request& request) {
            isWhole = request.Field("accound") == "a&b" && request.Field("chtno") == number;
            return practice::web::Answer{};
        });
        TraceLines trace;
        TelecomMember member;
        member.Check("a&b");
        ASSERT_TRUE(app.RunUntil([&] { return trace.Has("CHT Hami result"); }, 60s));
        EXPECT_EQ(app.RunUntil([&] { return isWhole.load(); }, isReported ? 60s : 300ms), isReported) << number;
        EXPECT_EQ(web.TakeAsked().contains("/WebService.asmx/CHT4G"), isReported);
    }
}

TEST(LobbyStage, AStoresReviewerSeesOneGameAndTheSettings) {
    IS_APPLE_TEST = '1';
    InLobby player({.user = ""});
    TraceLines trace;
    player.TypeLogin("ana");
    ASSERT_TRUE(player.Await([&] { return player.Menu(); }, 8s)) << "the lobby must not wait for the mall's data";
    EXPECT_TRUE(trace.Has("m_currentType:255, type:31,"));
    player.Open(LOBBY_LAYER_POKER_13);
    player.Run(500ms);
    for (const char* hidden : {"MoreBtn", "BackBtn", "FriendRecordBtn", "MissonBtn"}) EXPECT_FALSE(player.Find(hidden)) << hidden;
    player.Tap("SystemBtn");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_SYSTEM));
    EXPECT_FALSE(player.Shows("問題回報") || player.Shows("版本"));
    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_POKER_13));
    ASSERT_TRUE(player.AwaitText("新手廳"));
    player.Picture("review, rooms");

    player.Open(LOBBY_LAYER_MAIN);  // the page to which the back key leads in the end
    player.Run(200ms);
    player.Picture("review, main page");
    player.Tap("cell42");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_LUMO_MJ_MAIN));
    EXPECT_FALSE(player.HasBox());
}

TEST(LobbyStage, SigningOutForAnotherAppLaunchesItOnceWithTheAccount) {
    InLobby player;
    UserPreferences::Instance()->transferData = "com.example.other";
    player.SignOut();
    EXPECT_THAT(player.host.TakeCalls(), testing::Contains(HasSubstr("openGooglePlay com.example.other ana")));
    player.SignIn("ana");
    player.SignOut();
    EXPECT_THAT(player.host.TakeCalls(), testing::Not(testing::Contains(HasSubstr("openGooglePlay"))));
}

TEST(LobbyStage, WavesOfTheBackgroundLeaveNoGap) {
    Headless app;
    Resources resources;
    LobbyStageBase::RunBgWave(app.Scene(), {}, "CommonResource/Lobby/LobbyBg.png", 1);
    const auto& waves = app.Scene().Children();
    for (int step = 0; step < 8; ++step) {
        app.Run(300ms);
        const float right = waves.at(0)->Position().x, width = waves.at(0)->ContentSize().width;
        EXPECT_GT(right, 0);
        EXPECT_LE(right, width);
        EXPECT_NEAR(waves.at(1)->Position().x + width, right, 0.01f);
    }
}

TEST(DailyCounts, OnlyTheFirstLobbyEntryOfADayCountsAsFirst) {
    Headless app;
    HostAnswers host;
    UserPreferences& stored = *UserPreferences::Instance();
    stored.SetKeyAndInteger("LOGIN_TIMES7", 2020010199);
    stored.SetKeyAndInteger("7ShoppingEnter", 4);
    EXPECT_TRUE(DailyCounts::CountLobbyEntry(7));
    const int today = stored.GetKeyAndInteger("LOGIN_TIMES7");
    for (int entry = 0; entry < 120; ++entry) ASSERT_FALSE(DailyCounts::CountLobbyEntry(7));
    EXPECT_EQ(stored.GetKeyAndInteger("LOGIN_TIMES7"), today + 99)
        << "the number of visits stops at 99: one more would change the date in front of it";

    host.TakeCalls();
    for (int visit = 0; visit < 6; ++visit) DailyCounts::CountVisit(7, LOBBY_LAYER_SHOPPING_MALL);
    EXPECT_THAT(host.TakeCalls(), testing::ElementsAre(HasSubstr("ShoppingEnter 5")));
}

TEST(LobbyStage, NewCoinsShowAboveEveryPageWithinFiveSeconds) {
    InLobby player;
    for (const auto& [page, sum] : {std::pair(LOBBY_LAYER_POKER_13, "100,001"), {LOBBY_LAYER_DEPOSIT, "100,002"}}) {
        player.Open(page);
        player.platform.Pay("ana", 1);
        EXPECT_TRUE(player.AwaitText(sum, 5500ms)) << Translate(page);
    }
}
