#include <gmock/gmock.h>

#include <fstream>

#include "LoginWorld.h"
#include "app/AppHooks.h"
#include "app/names/LobbyEvents.h"
#include "app/packages/LuaLoader.h"
#include "app/packages/ResourceManager.h"
#include "app/settings/AppConstants.h"
#include "engine/widgets/Menu.h"
#include "lobby/CommonLobby.h"
#include "login/LoginStage.h"
#include "net/link/AccountCommands.h"
#include "practice/Hub.h"
#include "tests/support/Alerts.h"
#include "tests/support/InLobby.h"
#include "tests/support/Resources.h"
#include "tests/support/TraceLines.h"
#include "ui/UiHooks.h"
#include "ui/layers/LoadingView.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::Fault;
using testing::HasSubstr;

namespace {

/// The login stage, with the functions that the application object provides to it.
struct Stage : LoginWorld {
    explicit Stage(std::uint32_t faster = 4) : LoginWorld({}, faster) {
        GetAppState().hasNetwork = true;
        GetAppHooks().changeStage = [this](GAME_STAGE id) { next = id; };
    }
    ~Stage() {
        End();
        GetAppHooks().changeStage = nullptr;
    }

    /// Starts a new login stage. What the app has stored is kept, and also what it has in memory.
    void Begin() {
        End();
        next = STAGE_NONE;
        stage = LoginStage::Create();
        MsgBoxMgr::GetInstance()->SetNowGameStage(stage, STAGE_LOGIN);
        stage->StageBegin();
        engine::Loop::RunScene(stage);
    }
    void End() {
        if (stage) stage->StageEnd();
        stage = nullptr;
    }

    bool RunUntil(std::function<bool()> condition, std::chrono::duration<float> longest = 20s) {
        return app.RunUntil(
            [&] {
                CommonLobby::Instance()->Process();
                MsgBoxMgr::GetInstance()->Process();
                stage->StageProcess(1.0f / 60);
                return condition();
            },
            longest);
    }
    /// Waits until the stage is idle. Returns true if the player can act then, because no loading view covers it.
    bool IsReady() {
        return RunUntil([&] { return stage->GetState() == LoginStage::LOGIN_STAGE_STATE_IDLE; }) &&
               !LoadingView::Instance()->getIsLoading();
    }
    bool IsLeft() {
        return RunUntil([&] { return next == STAGE_LOBBY; });
    }

    engine::Node& Find(const char* name) { return *stage->Find(name); }
    void Tap(const char* name) { app.Tap(Find(name)); }
    void SignIn(const std::string& account, const std::string& password, const std::string& code = "") {
        if (!Find("accountPage").IsVisible()) Tap("toAccount");
        const auto boxes = Boxes(Find("accountPage"));
        boxes[0]->SetText(account);
        boxes[1]->SetText(password);
        boxes[2]->SetText(code);
        Tap("login");
    }

    /// Waits for a message box, closes it and returns its text.
    std::string ReadBox() {
        std::string text;
        const auto read = [&](const auto& self, const engine::Node& node) -> void {
            if (const auto* label = dynamic_cast<const engine::Label*>(&node); label && label->IsWholeChainVisible()) text += label->Text();
            for (const auto& child : node.Children()) self(self, *child);
        };
        const auto box = [&]() -> engine::Node* {
            for (const auto& child : stage->Children()) {
                if (dynamic_cast<MsgBox*>(child.Get()) && child->IsVisible()) return child;
            }
            return nullptr;
        };
        if (!RunUntil([&] { return box() != nullptr; })) return "no box";
        read(read, *box());
        MsgBoxMgr::GetInstance()->CloseTopBox();
        return text;
    }

    Resources resources;
    engine::Strong<LoginStage> stage;
    GAME_STAGE next = STAGE_NONE;
};

std::string Text(const char* key) { return ui::TextOf(key); }

constexpr char kCredentialPage[] = "/SSO.svc/GuestLoginOfPV";
const Fault kNoCredential{.kind = Fault::Refuse, .value = 500, .server = "web", .command = 0, .user = kCredentialPage, .times = 9};

/// The platform knows two guests of this device, so the player must choose one.
void GiveTwoGuests(practice::Platform& platform) {
    platform.Page("/User.svc/DeviceUniqueCodeMapping", [](const practice::web::Request& request) -> practice::web::Answer {
        const bool isFirst = request.body.find("AOS_AdID") != std::string::npos;
        return {200, isFirst ? R"({"DD": 7, "ST": "SSSSSSSSSSSSfirst"})" : R"({"DD": 8, "ST": "SSSSSSSSSSSSsecond"})"};
    });
}

}

TEST(LoginStage, LastLoginMethodIsUsedAgain) {
    Stage s;
    GiveTwoGuests(s.platform);
    s.Begin();
    ASSERT_TRUE(s.IsReady());
    EXPECT_TRUE(s.Find("guestPage").IsVisible());
    s.SignIn("ana", "ana");
    ASSERT_TRUE(s.IsLeft());

    s.Begin();
    ASSERT_TRUE(s.IsLeft()) << "the app must sign in with the stored account";

    UserPreferences::Instance()->showAccountAndPassword = true;  // as after a logout
    s.Begin();
    ASSERT_TRUE(s.IsReady());
    s.Tap("guest");
    ASSERT_TRUE(s.RunUntil([&] { return s.stage->Find("Button_1"); }));
    s.Tap("Button_1");
    ASSERT_TRUE(s.IsLeft());
    const std::string guest = UserPreferences::Instance()->GetAccount();
    UserPreferences::Instance()->showAccountAndPassword = true;
    s.Begin();
    ASSERT_TRUE(s.IsReady());
    s.SignIn("ana", "wrong");
    s.ReadBox();
    UserPreferences::Instance()->showAccountAndPassword = false;
    s.Begin();
    ASSERT_TRUE(s.IsLeft()) << "a wrong password for another account must not end the automatic login";
    EXPECT_EQ(UserPreferences::Instance()->GetAccount(), guest);

    practice::Player& bob = s.platform.GetHub().GetPlayer("bob");
    s.host["FacebookAdapter.GetFacebookLc"] = bob.LoginCode();
    s.host["FacebookAdapter.GetFBConnectState"] = 3;
    UserPreferences::Instance()->autoLoginMode = "FB";
    s.Begin();
    ASSERT_TRUE(s.IsLeft());
    EXPECT_EQ(UserPreferences::Instance()->GetAccount(), "bob");
}

TEST(LoginStage, TheHelpCoversTheFormUntilItIsClosed) {
    Stage s;
    s.Begin();
    ASSERT_TRUE(s.IsReady());
    s.Tap("toAccount");
    s.stage->DescUrl();
    engine::Node& help = s.Find("help");
    EXPECT_TRUE(help.IsVisible());
    s.Tap("login");
    EXPECT_FALSE(MsgBoxMgr::GetInstance()->HaveStageMsg()) << "the empty form was sent";
    s.app.Tap(*help.Find("close"));
    EXPECT_FALSE(help.IsVisible());
    s.Tap("login");
    EXPECT_NE(s.ReadBox(), "no box");
}

TEST(LoginStage, HostCanHandOverALogin) {
    Stage s;
    s.Begin();
    s.IsReady();
    s.SignIn("ana", "ana");
    ASSERT_TRUE(s.IsLeft());
    const std::string key = UserPreferences::Instance()->GetTransCheckKey();
    UserPreferences::Instance()->SetTransState("ana", key.c_str());
    s.Begin();
    EXPECT_TRUE(s.IsLeft());
}

TEST(LoginStage, BrokenStartScriptIsDownloadedAgainWithTheNextAttempt) {
    Stage s(1);  // on a busy machine, a faster clock could let the download time out while the platform reads all packages
    LUA_DYNAMIC_LOADING = 1;
    s.Begin();
    ASSERT_TRUE(s.RunUntil([&] { return s.stage->GetState() == LoginStage::LOGIN_STAGE_STATE_LOBBY_CONFIG; }, 300s));
    ResourceManager::Instance()->ResetAll();

    // Older versions of the app installed scripts without checksums.
    const std::string script = LuaLoader::GetSaveFolderPath("CommonLobby/CommonLobby.lua"), damaged = "CommonLobby = nil";
    engine::Files::Write(LuaLoader::GetCheckFolderPath("GameAppBase.json"), R"({"/CommonLobby/CommonLobby.lua":""})");
    engine::Files::Write(script, damaged);
    CommonLobby::Instance()->ClearPreDownload();
    s.Begin();
    ASSERT_TRUE(s.RunUntil([&] { return s.stage->Find("boxOk") != nullptr; }, 300s));
    s.RunUntil([] { return false; }, 300ms);  // the player reads the message
    s.Tap("boxOk");
    EXPECT_TRUE(s.RunUntil([&] { return engine::Files::Read(script) != damaged; }, 300s));
    ResourceManager::Instance()->ResetAll();
    LUA_DYNAMIC_LOADING = 0;
}

TEST(LoginStage, AccountTypedAfterARefusedHandOverIsUsedAtTheNextStart) {
    Stage s;
    s.Begin();
    s.IsReady();
    s.SignIn("ana", "ana");
    ASSERT_TRUE(s.IsLeft());
    UserPreferences::Instance()->SetTransState("poor", "1234");
    s.Begin();
    EXPECT_EQ(s.ReadBox(), Text("STRING_ACCESS_DENY_PASSWORD_INCORRECT"));
    s.RunUntil([] { return false; }, 2s);
    s.SignIn("bob", "bob");
    ASSERT_TRUE(s.IsLeft());
    s.Begin();
    ASSERT_TRUE(s.IsLeft());
    EXPECT_EQ(UserPreferences::Instance()->GetAccount(), "bob");
}

/// While the player is in another app, no frame runs, and the connection to the account server may end.
TEST(LoginStage, AMinuteInAnotherAppDoesNotInterruptALogin) {
    InLobby player({.user = ""});
    GiveTwoGuests(player.platform);
    player.Run(3s);  // until the device has identified itself
    player.host["FacebookAdapter.GetFacebookLc"] = player.platform.GetHub().GetPlayer("bob").LoginCode();
    const struct {
        const char* way;
        std::function<void()> before, after;
    } cases[] = {
        {"the choice of a guest",
         [&] {
             player.Tap("guest");
             player.Await([&] { return player.Find("Button_1"); });
         },
         [&] { player.Tap("Button_1"); }},
        {"Facebook",
         [&] {
             player.host["FacebookAdapter.GetFBConnectState"] = 1;
             player.Tap("facebook");
         },
         [&] { player.host["FacebookAdapter.GetFBConnectState"] = 3; }},
        {"an account",
         [&] {
             player.platform.Fault({Fault::Delay, 20000, "account", 1});
             player.TypeLogin("ana");
         },
         [] {}},
    };
    for (const auto& [way, before, after] : cases) {
        before();
        player.Run(1s);
        player.GoAway(70s);
        player.Run(1s);
        after();
        EXPECT_TRUE(player.Await([&] { return player.Menu(); })) << way << ": " << testing::PrintToString(player.Texts());
        if (player.Stage()) player.SignOut();
    }
}

TEST(LoginStage, GuestWhoDoesNotChooseWithinAMinuteMustStartAgain) {
    InLobby player({.user = ""});
    GiveTwoGuests(player.platform);
    player.Run(3s);
    player.Tap("guest");
    ASSERT_TRUE(player.Await([&] { return player.Find("Button_1"); }));
    player.Run(58s);
    EXPECT_TRUE(player.Find("Button_1"));
    EXPECT_EQ(player.AnswerBox(), "訪客登入失敗，請稍候再試。");
    EXPECT_FALSE(player.Find("Button_1"));
    player.Tap("guest");
    player.Tap("Button_1");
    EXPECT_TRUE(player.Await([&] { return player.Menu(); }));
}

/// The player may have signed out to go on in another app of the platform.
TEST(LoginStage, PlayerWhoHasSignedOutStaysSignedOutWhenTheyReturnToTheApp) {
    InLobby player;
    for (const char* otherApp : {"", "com.orvel.other"}) {
        if (player.CanSignIn()) player.SignIn("ana");
        UserPreferences::Instance()->transferData = otherApp;
        engine::Events::Send(LobbyEvent::kLogout);
        const auto isOtherApp = [](const std::string& call) { return call.starts_with("UrlConnect.openGooglePlay"); };
        if (*otherApp) ASSERT_TRUE(player.Await([&] { return std::ranges::any_of(player.host.TakeCalls(), isOtherApp); }));
        player.GoAway(10s);
        ASSERT_TRUE(player.Await([&] { return player.CanSignIn(); }));
        player.Run(5s);
        EXPECT_TRUE(player.CanSignIn()) << otherApp;
    }
}

TEST(LoginStage, FailedAutomaticLoginIsNotRepeatedAtTheNextStart) {
    Stage s;
    s.platform.Fault(kNoCredential);
    s.host["FacebookAdapter.GetFBConnectState"] = 2;
    for (const char* mode : {"AP", "FB"}) {
        UserPreferences::Instance()->SetKeyAndValue("LoginMode", mode);
        s.Begin();
        EXPECT_NE(s.ReadBox(), "no box") << mode;
        s.Begin();
        EXPECT_TRUE(s.IsReady() && !MsgBoxMgr::GetInstance()->IsShowMsgBox()) << mode;
    }
}

TEST(LoginStage, NoAutomaticLoginDuringOrShortlyBeforeAMaintenance) {
    Stage s;
    FillAppHooks();
    s.Begin();
    ASSERT_TRUE(s.IsReady());
    s.SignIn("ana", "ana");
    ASSERT_TRUE(s.IsLeft());
    for (const char* status : {"1", "2"}) {
        s.platform.Page("/Apple/Service.asmx/QueryPlatformStatus", [status](const auto&) -> practice::web::Answer {
            return {200, std::string("<a><PlatformStatus>") + status + "</PlatformStatus></a>"};
        });
        ConfigReader& config = *ConfigReader::Instance();
        config.RequestConfigResource(CONFIG_URL, CONFIG_TAG_GAME_CONFIG);
        s.RunUntil([&] { return config.CheckCompleted(CONFIG_TAG_GAME_CONFIG) && config.CheckCompleted(CONFIG_TAG_MAINTAIN); });
        s.Begin();
        EXPECT_NE(s.ReadBox(), "no box") << status;
        s.RunUntil([] { return false; }, 5s);
        EXPECT_TRUE(s.IsReady()) << status;
    }
}

/// During a login, a moment without a network can replace the loading view with a message box. When the player has closed the box, they can
/// tap the buttons again.
TEST(LoginStage, PlayerWhoSwitchesToGuestLoginIsNotStoredWithTheOldAccount) {
    Stage s;
    s.Begin();
    ASSERT_TRUE(s.IsReady());
    s.SignIn("ana", "ana");
    ASSERT_TRUE(s.IsLeft());
    s.platform.Fault({Fault::Delay, 2000, "account", 1});
    s.platform.Fault({.kind = Fault::Delay, .value = 4000, .server = "web", .command = 0, .user = kCredentialPage});
    s.Begin();
    ASSERT_TRUE(s.RunUntil([&] { return s.stage->GetState() == LoginStage::LOGIN_STAGE_STATE_LOGGING_IN; }));
    LoadingView::Instance()->UnLoading();
    s.Tap("guest");
    ASSERT_TRUE(s.IsLeft());
    EXPECT_NE(UserPreferences::Instance()->GetKeyAndValue("GuestAccount"), "ana");
}

TEST(LoginStage, ATypedAccountReplacesTheStoredOneThatIsStillSigningIn) {
    Stage s;
    s.Begin();
    ASSERT_TRUE(s.IsReady());
    s.SignIn("ana", "ana");
    ASSERT_TRUE(s.IsLeft());
    s.platform.Fault({Fault::Delay, 2000, "account", 1});
    s.Begin();
    ASSERT_TRUE(s.RunUntil([&] { return s.stage->GetState() == LoginStage::LOGIN_STAGE_STATE_LOGGING_IN; }));
    LoadingView::Instance()->UnLoading();
    s.SignIn("bob", "bob");
    ASSERT_TRUE(s.IsLeft());
    EXPECT_EQ(UserPreferences::Instance()->GetAccount(), "bob");
    s.Begin();
    ASSERT_TRUE(s.IsLeft()) << "the app must sign in with the stored account";
    EXPECT_EQ(UserPreferences::Instance()->GetAccount(), "bob");
}

TEST(LoginStage, EveryRefusalIsShownAndThePlayerCanTryAgain) {
    Stage s;
    s.Begin();
    const struct {
        std::function<void()> before;
        std::string text;
        std::function<void()> after = [] {};
    } cases[] = {
        {[&] { s.platform.Fault({Fault::Refuse, 5, "account", 1}); }, Text("STRING_ACCESS_DENY_PASSWORD_INCORRECT")},
        {[&] { s.platform.Fault({Fault::Refuse, 9, "account", Pv2::A2U_TRANSFER_RESULT}); },
         "遊戲搬家了~ 請下載更精采的《Lumora》平台，即可遊玩《Dravik》"},
        {[] { GetAppState().hasNetwork = false; }, Text("STRING_NO_NETWORK"), [] { GetAppState().hasNetwork = true; }},
        {[&] { s.platform.Shut("account"); }, Text("STRING_ACCESS_DENY_DEFAULT"), [&] { s.platform.Open("account"); }},
    };
    for (const auto& [before, text, after] : cases) {
        ASSERT_TRUE(s.IsReady());
        before();
        s.SignIn("ana", "ana");
        EXPECT_EQ(s.ReadBox(), text);
        after();
        s.RunUntil([] { return false; }, 2s);
        UserPreferences::Instance()->SetKeyAndValue("LoginMode", "");
    }
    s.platform.Fault(kNoCredential);
    s.Tap("back");
    s.Tap("guest");
    EXPECT_EQ(s.ReadBox(), "訪客登入失敗，請稍候再試。");
    s.platform.ClearFaults();
    s.Tap("guest");
    EXPECT_TRUE(s.IsLeft());
}

TEST(LoginStage, PlayerWhoRegistersANicknameWhileACodeIsNeededSignsInWithTheNextCode) {
    Stage s;
    const auto showCode = [&](const char* code) { s.platform.Run([code](practice::Hub& hub) { hub.world.verifyCode = code; }); };
    showCode("2468");
    s.platform.Run([](practice::Hub& hub) { hub.GetPlayer("ana").account.needsNickname = true; });
    s.Begin();
    for (int i = 0; i < 3; ++i) {
        ASSERT_TRUE(s.IsReady());
        s.SignIn("ana", "wrong");
        s.ReadBox();
        s.RunUntil([] { return false; }, 2s);
    }
    showCode("1357");
    s.SignIn("ana", "ana", "2468");
    ASSERT_TRUE(s.RunUntil([&] { return s.stage->Find("dice"); }));
    s.RunUntil([] { return false; }, 2s);
    Stage::Boxes(*s.stage).back()->SetText("小安");
    s.Tap("confirm");
    EXPECT_EQ(s.ReadBox(), Text("STRING_VERIFY_CODE_INCORRECT"));
    ASSERT_TRUE(s.IsReady());
    s.RunUntil([] { return false; }, 2s);
    s.SignIn("ana", "ana", "1357");
    EXPECT_TRUE(s.IsLeft());
}

TEST(LoginStage, NewAccountIsSignedInAndNoOtherAccountGetsItsNickname) {
    InLobby player({.user = ""});
    practice::Hub& hub = player.platform.GetHub();
    player.platform.Run([](practice::Hub& hub) {
        hub.world.verifyCode = "2468";
        for (const char* name : {"ana", "bob", "poor"}) hub.GetPlayer(name).account.needsNickname = true;
    });
    player.host["FacebookAdapter.GetFacebookLc"] = hub.GetPlayer("bob").LoginCode();
    player.host["FacebookAdapter.GetFBConnectState"] = 3;
    player.platform.Page("/SSO.svc/GuestLoginOfPV", [code = hub.GetPlayer("poor").LoginCode()](const auto&) -> practice::web::Answer {
        return {200, R"({"WI": "Succeed", "RD": ")" + code + R"("})"};
    });
    Alerts alerts;
    const auto isAskedAndCloses = [&] {
        const bool isAsked = player.Await([&] { return player.Find("dice"); }, 10s);
        if (isAsked) player.Tap("close");
        return isAsked;
    };
    const auto registers = [&](const char* account, const char* nickname) {
        if (!player.Find("accountPage")) player.Tap("toAccount");
        player.Tap("register");
        player.Await([&] { return player.Find("terms") && !LoadingView::Instance()->getIsLoading(); });
        const auto boxes = player.All<engine::EditBox>(player.Find("form"));
        int i = 0;
        for (const char* text : {nickname, account, "secret", "secret", "a@b", "2468"}) boxes.at(i++)->SetText(text);
        player.Tap("register");
    };
    const auto nicknameOf = [&](const char* account) {
        std::wstring nickname;
        player.platform.Run([&](practice::Hub& hub) { nickname = hub.GetPlayer(account).account.nickname; });
        return nickname;
    };

    UserPreferences::Instance()->SetTransState("poor", "1234");  // another app has handed over this player
    player.Tap("facebook");
    ASSERT_TRUE(isAskedAndCloses());
    player.platform.Fault({Fault::Delay, 20000, "account", 1});
    LoginStage::g_loginController->SetAccountPassword("ana", "ana");
    LoginStage::g_loginController->DoLogin();  // as the automatic login does
    registers("first", "第一");
    ASSERT_TRUE(player.Await([&] { return player.Menu(); }));
    EXPECT_EQ(UserPreferences::Instance()->GetAccount(), "first");
    EXPECT_EQ(UserPreferences::Instance()->GetKeyAndValue("ZynCheckKeyLoginAccountName"), "first")
        << "the next start of the app must use this account";
    EXPECT_EQ(nicknameOf("first"), L"第一");
    alerts.Take();
    player.SignOut();

    player.platform.Fault({Fault::Refuse, 5, "account", 1});
    registers("second", "第二");
    player.AnswerBox();
    player.Tap("facebook");
    EXPECT_TRUE(isAskedAndCloses()) << "by Facebook";
    player.TypeLogin("ana");
    EXPECT_TRUE(isAskedAndCloses()) << "with another account";
    player.Tap("back");
    player.Tap("guest");
    EXPECT_TRUE(isAskedAndCloses()) << "as a guest";
    player.Run(2s);
    player.TypeLogin("second");
    // After so many refusals, the app asks for a code again. By then the nickname is registered.
    player.Await([&] { return player.HasBox(); });
    alerts.Take();
    player.AnswerBox();
    player.Run(2s);
    player.SignIn("second");
    EXPECT_EQ(nicknameOf("second"), L"第二");
}

TEST(LoginStage, LoginEndsIfNoServerChecksTheCode) {
    Stage s;
    s.platform.Run([](practice::Hub& hub) { hub.world.verifyCode = "2468"; });
    s.Begin();
    for (int time = 0; time < 3; ++time) {
        ASSERT_TRUE(s.IsReady());
        s.SignIn("ana", "wrong");
        s.ReadBox();
        s.RunUntil([] { return false; }, 2s);
    }
    for (const char* server : {"verify", "verify2"}) s.platform.Fault({Fault::Silence, 0, server, 12});
    s.SignIn("ana", "ana", "2468");
    EXPECT_EQ(s.ReadBox(), Text("STRING_VERIFY_SERVER_DISCONNECTED"));
    s.RunUntil([] { return false; }, 2s);
    s.platform.ClearFaults();
    s.SignIn("ana", "ana", "2468");
    EXPECT_TRUE(s.IsLeft());
}

TEST(LoginStage, MissingNetworkIsReportedForEachLoginMethod) {
    Stage s;
    s.Begin();
    ASSERT_TRUE(s.IsReady());
    GetAppState().hasNetwork = false;
    s.Tap("guest");
    EXPECT_EQ(s.ReadBox(), Text("STRING_NO_NETWORK"));
    s.platform.Fault({Fault::Silence, 0, "account", 1});
    s.SignIn("ana", "ana");
    EXPECT_EQ(s.ReadBox(), Text("STRING_NO_NETWORK"));
    GetAppState().hasNetwork = true;
    s.platform.Shut("account");
    s.SignIn("ana", "ana");
    EXPECT_EQ(s.ReadBox(), Text("STRING_ACCESS_DENY_DEFAULT")) << "the previous login has continued, so the button did nothing";
}

TEST(LoginStage, PasswordsAreStoredOnlyByTheHost) {
    TraceLines lines(Velkor::Trace::Verbose);
    Stage s;
    s.platform.GetHub().loop.Run([&] { s.platform.GetHub().GetPlayer("ana").account.password = "pass%&+word1"; });
    s.Begin();
    s.IsReady();
    s.SignIn("ana", "pass%&+word1");
    ASSERT_TRUE(s.IsLeft());
    const std::string key = s.host.secrets["TransCheckKey"];
    ASSERT_NE(key, "");
    EXPECT_EQ(s.host.secrets["ZynCheckKeyLoginAccountPassword"], "pass%&+word1");
    s.End();

    std::string kept;
    for (const std::string& line : lines.All()) kept += line + '\n';
    for (const auto& file : std::filesystem::recursive_directory_iterator(std::filesystem::current_path())) {
        if (file.is_regular_file()) kept.append(std::istreambuf_iterator<char>(*std::make_unique<std::ifstream>(file.path())), {});
    }
    EXPECT_EQ(kept.find("pass%&+word1"), kept.npos);
    EXPECT_EQ(kept.find(key), kept.npos);
}
