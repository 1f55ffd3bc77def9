/*
 * Tests the login from its text fields up to the parameters for the login server, against the
 * practice platform's account and verification servers. LoginPanel puts a whole controller on the
 * screen and writes down each callback as a short text, so a test compares one list that shows
 * both what was reported and in which order. The tests of the view, the model and the picture use
 * these parts alone. Faults have to be set before the login that they are meant for.
 */
#include <gmock/gmock.h>

#include "BusyPort.h"
#include "LoginWorld.h"
#include "login/LoginController.h"
#include "login/verify/VerifyCodeView.h"
#include "net/link/AccountCommands.h"
#include "practice/Hub.h"
#include "tests/support/Resources.h"
#include "tests/support/TraceLines.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::Fault;
using testing::ElementsAre;

namespace {

/// A login panel that records its callbacks.
struct LoginPanel : LoginWorld, LoginControllerCallbacks {
    explicit LoginPanel(std::uint32_t faster = 4) : LoginWorld({}, faster) {
        controller = LoginController::Create(10, "1.0.0", 1057, "0", 0);
        controller->SetContentSize({560, 500});
        controller->SetLoginPanelNode({0.05f, 0.755f}, {0.05f, 0.63f}, {0.05f, 0.505f});
        controller->SetVerifyCodePosition({0.6f, 0.52f});
        controller->SetCallbacksDelegate(this);
        button = controller->CreateLoginButton("", "");
        app.Add(controller.Get());
    }
    ~LoginPanel() {
        // The app in the base class still holds the controller when this object's callbacks are
        // already gone, so the controller must forget them here. It is null if a test has released
        // it.
        if (controller) controller->SetCallbacksDelegate(nullptr);
    }

    void OnAuthenticated() override { heard.push_back("welcome"); }
    // Adds the reason's number, so a test expects for example "denied 5".
    void OnAccessDenied(Pv2::AccessDenyReason reason) override { heard.push_back("denied " + std::to_string(static_cast<int>(reason))); }
    void OnVerifyCodeNeed() override { heard.push_back("code needed"); }
    void OnVerifyCodeCheckFailed() override { heard.push_back("wrong code"); }
    void OnReceiveLoginAlert(LoginControllerAlertType type) override { heard.push_back("alert " + std::to_string(type)); }

    /// Fills in the form and presses the button. Returns the callbacks until the login has ended and the button works again.
    std::vector<std::string> SignIn(const std::string& account, const std::string& password, const std::string& code = "") {
        // The boxes come in the order account, password, code.
        const auto boxes = Boxes(*controller);
        boxes[0]->SetText(account);
        boxes[1]->SetText(password);
        boxes[2]->SetText(code);
        // Must come before the button is pressed, because some callbacks, such as the alert for a
        // missing code, arrive during Activate().
        heard.clear();
        button->Activate();
        return Await();
    }
    std::vector<std::string> Await() {
        // "code needed" and the alerts don't end a login: the first comes just before a "denied",
        // and the wait must include both.
        const auto isEnd = [](const std::string& text) { return text.starts_with("denied") || text == "welcome" || text == "wrong code"; };
        app.RunUntil([&] { return std::any_of(heard.begin(), heard.end(), isEnd); }, 150s);
        // Also catches callbacks that come after the end, so that a login reported twice fails the
        // comparison.
        app.Run(1.2s);
        return heard;
    }
    bool HasPicture() { return controller->Find(9527) != nullptr; }

    engine::Strong<LoginController> controller;
    engine::Strong<engine::MenuItem> button;
    std::vector<std::string> heard;
};

}

TEST(LoginController, SignsInByEveryWay) {
    LoginPanel panel;
    TraceLines lines;
    EXPECT_THAT(panel.SignIn("ana", "ana"), ElementsAre("welcome"));
    const Pv2::ConnectParameters parameters = panel.controller->GetConnectParameters();
    // The parameters must lead to the login server, not to the account server that has just
    // answered.
    EXPECT_EQ(parameters.server.Port(), panel.platform.Port("login"));
    EXPECT_EQ(parameters.password, "ana");
    EXPECT_NE(parameters.loginValue, 0u);

    // The key of the last login allows one more login without a password.
    panel.controller->SetAccountPassword("ana", "");
    panel.controller->SetCheckKey(parameters.loginValue);
    // The key is set once, before the loop, so the second round offers a key that has been used
    // and is refused.
    for (const char* outcome : {"welcome", "denied 5"}) {
        panel.heard.clear();
        panel.controller->DoLogin();
        EXPECT_THAT(panel.Await(), ElementsAre(outcome));
    }

    practice::Player& bob = panel.platform.GetHub().GetPlayer("bob");
    // The host answers the call for a Facebook login code with Bob's. The account typed earlier is
    // still Ana's, so the name below shows that the code decides who is signed in.
    panel.host["FacebookAdapter.GetFacebookLc"] = bob.LoginCode();
    panel.heard.clear();
    panel.controller->DoFbLogin();
    EXPECT_THAT(panel.Await(), ElementsAre("welcome"));
    EXPECT_EQ(panel.controller->GetConnectParameters().userName, "bob");
    panel.heard.clear();
    panel.controller->DoGuestLogin(bob.LoginCode());
    EXPECT_THAT(panel.Await(), ElementsAre("welcome"));

    // The trace has been recorded since before the first login, so this covers every way above.
    EXPECT_FALSE(lines.Has(bob.code)) << "a login code was traced";
}

TEST(LoginView, FieldsAndButtonPassALoginOn) {
    // Tells the two kinds of login apart: the one with three texts must not be called while the
    // field for the code is hidden.
    struct Heard final : LoginViewCallbacks {
        void OnLogin(const std::string& account, const std::string& password) override { login = account + "/" + password; }
        void OnLogin(const std::string&, const std::string&, const std::string&) override { login = "with a code"; }
        void AccountOrPasswordIsEmpty() override {}
        void VerifyCodeIsEmpty() override {}
        void AccountTooLong() override {}
        void PasswordTooLong() override {}
        std::string login;
    } heard;
    LoginWorld world;
    Resources resources;
    LoginView* const view = LoginView::Create(&heard);
    world.app.Add(view);
    view->CreateAccountTextField(engine::Rect{0.25f, 0.75f, 0.5f, 0.125f});
    view->CreatePasswordTextField(engine::Rect{0.25f, 0.5f, 0.5f, 0.125f});
    view->CreateVerifyTextField(engine::Rect{0.25f, 0.25f, 0.25f, 0.125f});
    const std::string picture = "CommonResource/TextBox/white_edit.png";
    view->CreateLoginButton(picture, picture, engine::Rect{900, 100, 200, 96});
    // The fractions refer to a screen of 1136 x 640, and y is the upper edge: 0.25 * 1136 = 284,
    // and 0.75 * 640 = 480 less the height of 80 gives 400.
    EXPECT_EQ(view->Find("account")->BoundingBox(), engine::Rect(284, 400, 568, 80));
    EXPECT_TRUE(view->Find("password")->IsWholeChainVisible());
    EXPECT_FALSE(view->Find("verifyCode")->IsWholeChainVisible());

    view->SetAccountTextField("ana");
    view->SetPasswordTextField("secret");
    // The button was created last, so it is within the view's last child.
    const engine::Node& button = *view->Children().back()->Children().front();
    // The button is as wide as it is high and sits in the middle of its area: 900 + (200 - 96) / 2
    // = 952.
    EXPECT_EQ(button.BoundingBox(), engine::Rect(952, 100, 96, 96));
    world.app.Tap(button);
    EXPECT_EQ(heard.login, "ana/secret");

    view->SetAccountTextFieldVisible(false);
    view->SetPasswordTextFieldVisible(false);
    // Shows the two fields that were just hidden and also the one for the code, which has been
    // hidden since it was created.
    view->ShowTextFields();
    for (const char* field : {"account", "password", "verifyCode"}) EXPECT_TRUE(view->Find(field)->IsWholeChainVisible()) << field;
}

TEST(LoginModel, CancelledLoginIsNeverReportedAndTheNextOneWorks) {
    struct Heard final : LoginModelCallbacks {
        void OnAuthenticated() override { all += "welcome;"; }
        void OnAccessDenied(Pv2::AccessDenyReason) override { all += "denied;"; }
        std::string all;
    } heard;
    LoginWorld world({}, 4);
    LoginModel model(10, "1.0.0", 1057, "0", 0);
    model.SetCallbacks(&heard);
    const auto runUntil = [&](const std::function<bool()>& condition) {
        // No controller drives the model here, so each step has to call MainProcess() before it
        // looks at the condition.
        const auto step = [&] {
            model.MainProcess();
            return condition();
        };
        return world.app.RunUntil(step, 60s);
    };
    const auto hasHeardTheLogin = [&] {
        return std::ranges::any_of(world.platform.TakeHeard(), [](const practice::Heard& command) { return command.server == "account"; });
    };

    // Ten minutes are far beyond the 60 seconds that this test waits, so the login is surely
    // unanswered when it is cancelled.
    world.platform.Fault({Fault::Delay, 600000, "account", 1});
    model.SetUserInfo("ana", "ana");
    model.DoLogin();
    ASSERT_TRUE(runUntil(hasHeardTheLogin));
    model.DoDisconnect();
    // Waits for the platform to see the closed connection; checking the callbacks right after
    // DoDisconnect() would prove little.
    EXPECT_TRUE(runUntil([&] { return world.platform.NumConnections("account") == 0; }));
    EXPECT_EQ(heard.all, "");

    // The model still has the account and password from before, so they aren't set again.
    model.DoLogin();
    EXPECT_TRUE(runUntil([&] { return !heard.all.empty(); }));
    EXPECT_EQ(heard.all, "welcome;");
}

TEST(LoginController, EveryFailedLoginIsReportedWithItsReason) {
    // A refusal passes its own number on as the reason, while a lost connection is reported as 6
    // at whatever point it happens.
    const struct {
        const char* what;
        std::optional<Fault> fault;
        const char* outcome;
    } cases[] = {
        {"banned", Fault{Fault::Refuse, 10, "account", 1}, "denied 10"},
        {"cut before the permission", Fault{Fault::Cut, 0, "account", 1}, "denied 6"},
        {"cut before the way to the login server", Fault{Fault::Cut, 2, "account", Pv2::A2U_GAME_SERVER}, "denied 6"},
        {"cut within the transfer's answer", Fault{Fault::Cut, 5, "account", Pv2::A2U_TRANSFER_RESULT}, "denied 6"},
        {"no transfer", Fault{Fault::Refuse, 27, "account", Pv2::A2U_TRANSFER_RESULT}, "denied 27"},
        {"no transfer, for good", Fault{Fault::Refuse, 9, "account", Pv2::A2U_TRANSFER_RESULT}, "denied 9"},
        {"nowhere to go", Fault{Fault::ShortRecord, 4, "account", Pv2::A2U_GAME_SERVER}, "denied 0"},
    };
    for (const auto& [what, fault, outcome] : cases) {
        // Each case gets a new panel, because three refusals on the same one would bring up the
        // question for a code.
        LoginPanel panel;
        panel.platform.Fault(*fault);
        EXPECT_THAT(panel.SignIn("ana", "ana"), ElementsAre(outcome)) << what;
        // Shows that a failed login leaves nothing behind that hinders the next one.
        EXPECT_THAT(panel.SignIn("ana", "ana"), ElementsAre("welcome")) << "again, after: " << what;
    }
    LoginPanel panel;
    panel.platform.Shut("account");
    EXPECT_THAT(panel.SignIn("ana", "ana"), ElementsAre("denied 6"));
}

TEST(LoginController, LoginFailsIfTheServerFallsSilent) {
    // Silence leaves the connection open, so the app has to give up by itself, both at the first
    // answer and in the middle of the transfer. It reports the same reason as for a lost
    // connection.
    for (const int command : {1, static_cast<int>(Pv2::A2U_ASK_TRANSFER)}) {
        LoginPanel panel(20);
        panel.platform.Fault({Fault::Silence, 0, "account", command});
        EXPECT_THAT(panel.SignIn("ana", "ana"), ElementsAre("denied 6")) << command;
    }
}

TEST(LoginController, TriesAgainWhenTheServerKnowsAnotherProtocol) {
    LoginPanel panel;
    // Reason 9 in answer to the first command makes the app try again, unlike the same reason in
    // the transfer's result, which is final. Three refusals are bearable because the fourth
    // attempt succeeds.
    panel.platform.Fault({.kind = Fault::Refuse, .value = 9, .server = "account", .command = 1, .times = 3});
    EXPECT_THAT(panel.SignIn("ana", "ana"), ElementsAre("welcome"));
    // The fourth refusal is one too many, and the reason that is reported then is 0, not 9.
    panel.platform.Fault({.kind = Fault::Refuse, .value = 9, .server = "account", .command = 1, .times = 4});
    EXPECT_THAT(panel.SignIn("ana", "ana"), ElementsAre("denied 0"));

    // The attempts are counted anew for each login.
    EXPECT_THAT(panel.SignIn("ana", "ana"), ElementsAre("welcome"));
    panel.platform.Fault({.kind = Fault::Refuse, .value = 9, .server = "account", .command = 1});
    panel.heard.clear();
    panel.controller->DoGuestLogin(panel.platform.GetHub().GetPlayer("bob").LoginCode());
    EXPECT_THAT(panel.Await(), ElementsAre("welcome"));
    EXPECT_EQ(panel.controller->GetConnectParameters().userName, "bob") << "not with the account that was typed before";
}

TEST(LoginController, AsksForACodeAfterThreeRefusals) {
    LoginPanel panel;
    // The platform's data is changed on its own loop. The code has a leading zero, and the tests
    // below type it without that.
    panel.platform.GetHub().loop.Run([&] { panel.platform.GetHub().world.verifyCode = "0123"; });
    EXPECT_THAT(panel.SignIn("ana", "wrong"), ElementsAre("denied 5"));
    panel.platform.Fault({Fault::Cut, 0, "account", 1});
    EXPECT_THAT(panel.SignIn("ana", "ana"), ElementsAre("denied 6")) << "a lost connection counts as a refusal, too";
    // The third refusal brings the question, even though it is for another account: the refusals
    // are counted for the panel, not for each name.
    EXPECT_THAT(panel.SignIn("nobody", "wrong"), ElementsAre("code needed", "denied 2"));
    ASSERT_TRUE(panel.app.RunUntil([&] { return panel.HasPicture(); }));

    panel.heard.clear();
    panel.button->Activate();
    // Checked without running the app, because the alert comes at once.
    EXPECT_THAT(panel.heard, ElementsAre("alert 3")) << "without a code nothing is sent";
    for (int i = 0; i < 2; ++i) {
        EXPECT_THAT(panel.SignIn("ana", "ana", "999"), ElementsAre("wrong code"));
        EXPECT_EQ(LoginWorld::Boxes(*panel.controller)[2]->Text(), "") << "the field must be empty, because there is a new picture";
    }
    // The code is right here and the password wrong. The code is used up all the same, so another
    // one is needed.
    EXPECT_THAT(panel.SignIn("ana", "wrong", "123"), ElementsAre("code needed", "denied 5"));
    EXPECT_THAT(panel.SignIn("ana", "ana", "123"), ElementsAre("welcome"));
}

TEST(LoginController, ALoginTypedWithACodeReplacesTheOneThatBeganByItself) {
    LoginPanel panel;
    panel.platform.GetHub().loop.Run([&] { panel.platform.GetHub().world.verifyCode = "0123"; });
    // Three refusals bring the picture; the login after them spends its first code.
    for (int i = 0; i < 3; ++i) panel.SignIn("ana", "wrong");
    ASSERT_TRUE(panel.app.RunUntil([&] { return panel.HasPicture(); }));
    panel.SignIn("ana", "wrong", "123");

    // Holds up the answer to the login that starts by itself, so that it is still running when the
    // player presses the button half a second later.
    panel.platform.Fault({Fault::Delay, 4000, "account", 1});
    panel.controller->SetAccountPassword("ana", "ana");
    panel.controller->DoLogin();
    panel.app.Run(500ms);
    EXPECT_THAT(panel.SignIn("bob", "bob", "123"), ElementsAre("code needed", "denied 29")) << "the other login has used the code up";
    EXPECT_THAT(panel.SignIn("bob", "bob", "123"), ElementsAre("welcome"));
    // The result of the replaced login must not overwrite the name, even if its delayed answer
    // arrives.
    EXPECT_EQ(panel.controller->GetConnectParameters().userName, "bob");
}

TEST(VerifyCodeView, NewPictureReplacesTheOldOneAtTheSamePlace) {
    Headless app;
    VerifyCodeView& view = app.Add(VerifyCodeView::Create(engine::Vec2{100, 300}));
    for (int time = 0; time < 2; ++time) view.ResetVerifyCode({});
    // The second call must remove the picture of the first, or there would be two children.
    ASSERT_EQ(view.ChildCount(), 1u);
    const engine::Rect box = view.Find(VerifyCodeView::kPictureTag)->BoundingBox();
    // The picture has twice its natural size and starts 5 to the right of the given point. Its
    // lower edge is three heights below the point, so its upper edge is one height below.
    EXPECT_EQ(box, engine::Rect(105, 300 - 3 * HS_ENCODE_PIC::kHeight, 2 * HS_ENCODE_PIC::kWidth, 2 * HS_ENCODE_PIC::kHeight));
}

TEST(LoginController, VerificationServersMayGoAndComeBack) {
    LoginPanel panel;
    panel.platform.GetHub().loop.Run([&] { panel.platform.GetHub().world.verifyCode = "7777"; });
    panel.platform.Shut("verify");
    panel.platform.Shut("verify2");
    const std::uint64_t start = Velkor::TickClock::Now();
    for (int i = 0; i < 3; ++i) panel.SignIn("ana", "wrong");
    ASSERT_TRUE(panel.app.RunUntil([&] { return std::ranges::count(panel.heard, "alert 5") > 0; }));
    // Removes the first message, so that any message found after the next 5 seconds would be a new
    // one.
    MsgBoxMgr::GetInstance()->ClearAll();
    panel.app.Run(5s);
    // Allows about one callback a second and three more: after 5000 ms there may be 8 at most.
    EXPECT_LE(panel.heard.size(), (Velkor::TickClock::Now() - start) / 1000 + 3) << "with a pause between the attempts";
    EXPECT_FALSE(MsgBoxMgr::GetInstance()->HaveStageMsg()) << "the player must be told only once";

    // Only the second server returns, so the app has to keep trying both.
    panel.platform.Open("verify2");
    ASSERT_TRUE(panel.app.RunUntil([&] { return panel.HasPicture(); }));

    // The server closes the connection while it checks the code.
    panel.platform.Fault({Fault::Cut, 0, "verify2", 12});
    panel.heard.clear();
    // SignIn() doesn't fit here, because it waits for the end of a login, and "alert 4" isn't one.
    // The account is still in its box.
    const auto boxes = LoginWorld::Boxes(*panel.controller);
    boxes[1]->SetText("ana");
    boxes[2]->SetText("7777");
    panel.button->Activate();
    EXPECT_TRUE(panel.app.RunUntil([&] { return !panel.heard.empty(); }));
    EXPECT_THAT(panel.heard, ElementsAre("alert 4"));
    EXPECT_TRUE(MsgBoxMgr::GetInstance()->HaveStageMsg());
    panel.app.Run(2s);
    EXPECT_THAT(panel.SignIn("ana", "ana", "7777"), ElementsAre("welcome"));
}

TEST(LoginController, VerificationServerWithoutAPictureIsReplacedByAnother) {
    LoginPanel panel(20);
    // Both servers ignore their first request for a picture, so it doesn't matter which one the
    // app asks first.
    for (const char* server : {"verify", "verify2"}) panel.platform.Fault({Fault::Silence, 0, server, 11});
    for (int i = 0; i < 3; ++i) panel.SignIn("ana", "wrong");
    EXPECT_TRUE(panel.app.RunUntil([&] { return panel.HasPicture(); }, 40s));
}

TEST(LoginController, FramesContinueWhileTheServerDoesNotAnswer) {
    // Declared before the panel and thus destroyed after it, so the port stays busy for as long as
    // the panel might use it.
    const BusyPort silent;
    LoginPanel panel(1);
    // The port is shared by all models, so the controller's login goes to the silent one and its
    // connection stays pending.
    LoginModel::s_port = silent.number;
    panel.controller->SetAccountPassword("ana", "ana");
    panel.controller->DoLogin();
    const auto start = std::chrono::steady_clock::now();
    panel.app.Run(1s);
    // Both the parent and the panel's own pointer must let go before the controller can be
    // destroyed, which happens here in the middle of connecting.
    panel.controller->RemoveFromParent();
    panel.controller = nullptr;
    panel.app.Step();
    // Measured in real time: one second of frames and the removal fit easily, whereas a connect()
    // that blocks would take much longer.
    EXPECT_LT(std::chrono::steady_clock::now() - start, 4s);
}
