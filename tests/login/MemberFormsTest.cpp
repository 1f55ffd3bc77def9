/*
 * Drives the registration, nickname and password search forms by typing and tapping, and checks
 * what the player sees and what the platform stores. FormWorld owns the login controller and the
 * parent node of the forms, and gets the callbacks of both. A registered nickname starts a login
 * there, and a login denied for want of a nickname sends or asks for one, so one tap can lead
 * through several requests. Tests therefore wait for quiet before they look. Taking the alerts or
 * the request counts empties them, so a check covers only what came since the last one.
 */
#include <gmock/gmock.h>

#include "LoginWorld.h"
#include "app/gateway/GameStage.h"
#include "app/gateway/StageBase.h"
#include "core/text/Big5.h"
#include "engine/system/Http.h"
#include "login/LoginController.h"
#include "login/WebCall.h"
#include "login/forms/Nickname.h"
#include "login/forms/RegisterAccount.h"
#include "login/forms/RegisterLayer.h"
#include "login/forms/SearchPassword.h"
#include "practice/Hub.h"
#include "script/LuaConnecter.h"
#include "support/Alerts.h"
#include "support/Resources.h"
#include "support/TraceLines.h"
#include "ui/layers/LoadingView.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::Fault;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The mail address of "ana" contains characters that have a meaning of their own in form data
// (plus, ampersand, equals, percent), so a request that doesn't escape them fails to match it. Her
// nickname is the one that tests use as already taken. The account "new" can sign in only after it
// has got a nickname.
constexpr char kWorld[] = R"({"verifyCode": "2468", "accounts": [
    {"name": "ana", "password": "ana", "nickname": "安娜", "email": "ana+games&more=50%@example.com"},
    {"name": "new", "password": "new", "needsNickname": true}]})";
// The paths are the keys for counting requests, and they choose the page that a fault or a fixed
// answer applies to.
constexpr char kCodePage[] = "/common/receive/VerifyCode.aspx", kAccountPage[] = "/Games/Mobile/Member/GameRegister.aspx",
               kNicknamePage[] = "/Games/client/Apply/index.aspx", kPasswordPage[] = "/games/brisk/member/gameaccount/InquiryPassword.aspx";

/// A login screen over which the forms open. It signs in as the login stage does, and records the results of the forms and the logins.
struct FormWorld : LoginWorld, INicknameRegisterCallbacks, LoginControllerCallbacks {
    FormWorld() : LoginWorld({.world = kWorld}) {
        controller = LoginController::Create(10, "1.0.0", 1057, "0", 0);
        controller->SetContentSize({560, 500});
        controller->SetLoginPanelNode({0.05f, 0.755f}, {0.05f, 0.63f}, {0.05f, 0.505f});
        controller->SetCallbacksDelegate(this);
        screen = engine::Node::Create();
        app.Add(screen.Get()).AddChild(controller);
        forms = engine::Node::Create();
        screen->AddChild(forms);
        // The controller asks for the maintenance settings on its own. Waiting for them here, and
        // then dropping the alerts so far, keeps the start of the login screen out of what a test
        // counts.
        app.RunUntil([] { return ConfigReader::Instance()->CheckCompleted(CONFIG_TAG_MAINTAIN); });
        alerts.Take();
    }
    // Members and the base class are destroyed after this body, so the controller must forget its
    // pointer to this object first.
    ~FormWorld() { controller->SetCallbacksDelegate(nullptr); }

    void OnRegisterNicknameSuccessful() override {
        heard.push_back("registered");
        // After a registration this login is the one that gets denied for want of a nickname.
        // After an accepted nickname it is the one that succeeds.
        controller->DoLogin();
    }
    void OnCancelRegisterNickname() override { heard.push_back("closed"); }
    void OnAuthenticated() override { heard.push_back("welcome"); }
    void OnAccessDenied(Pv2::AccessDenyReason reason) override {
        heard.push_back("denied " + std::to_string(static_cast<int>(reason)));
        // Other reasons are only recorded. A missing nickname is the one denial that the player
        // can put right in a form.
        if (reason != Pv2::AccessDenyReason::NoNickname) return;
        const std::string context = controller->GetTransferContextWhenNoNickname();
        // An account that was just registered already has a nickname typed for it, so that one is
        // sent without asking again. For another account the nickname form opens.
        if (controller->GetAccount() == RegisterAccount::s_account)
            RegisterLayer::RegisterAccountSendNickname(forms, context, RegisterAccount::s_nickname, this, controller);
        else
            RegisterLayer::show(forms, context, this, controller);
    }

    /// Runs frames until the loading view has closed and all web requests have ended.
    void Await() {
        // Both conditions must hold in the same frame. Each wait gives up after 60 seconds and
        // then fails the test without ending it.
        const auto isQuiet = [] { return !LoadingView::Instance()->getIsLoading() && !engine::Http::NumUnfinished(); };
        EXPECT_TRUE(app.RunUntil(isQuiet, 60s));
        app.Run(200ms);
        // An answer may have led to another request.
        EXPECT_TRUE(app.RunUntil(isQuiet, 60s));
    }
    void OpenRegistration() {
        RegisterAccount::showRegister(forms, this, controller);
        Await();
        // Opening the form requests a code picture. Taking the counts and alerts now means that
        // tests see only what their own actions cause.
        web.TakeAsked();
        alerts.Take();
    }
    bool AwaitHeard(const std::string& what) {
        // Only the newest entry is compared, so this suits a result that ends a chain. One that is
        // followed by another in the same frame would be missed.
        return app.RunUntil([&] { return !heard.empty() && heard.back() == what; });
    }
    void TapAt(engine::Vec2 fromMiddle) {
        app.Tap(engine::Vec2{568, 320} + fromMiddle);
        Await();
    }
    // Fills the boxes in the order in which they are found. For the registration form that is
    // nickname, account, password, password again, mail address, code. The number of texts must
    // match the number of boxes, so typing into a closed form fails. The assertion leaves only
    // this method, and the test goes on.
    void Type(std::initializer_list<const char*> texts) {
        const auto boxes = Boxes(*forms);
        ASSERT_EQ(boxes.size(), texts.size());
        for (std::size_t i = 0; i < boxes.size(); ++i) boxes[i]->SetText(std::data(texts)[i]);
    }
    // An empty list means that no form with text fields is open, which is how tests see that a
    // form has closed.
    std::vector<std::string> Typed() {
        std::vector<std::string> texts;
        for (engine::EditBox* box : Boxes(*forms)) texts.push_back(box->Text());
        return texts;
    }
    practice::Account Account(const std::string& name) {
        practice::Account account;
        // The lookup runs on the hub's own loop and copies the account there, so no pointer into
        // the hub is used outside it. An unknown name gives a default account, so tests compare a
        // field to be sure that the account exists.
        platform.GetHub().loop.Run([&] {
            if (const auto* player = platform.GetHub().FindPlayer(name)) account = player->account;
        });
        return account;
    }

    Resources resources;
    engine::Strong<LoginController> controller;
    engine::Strong<engine::Node> screen, forms;
    std::vector<std::string> heard;
    Alerts alerts;
};

// Points that can be tapped, from the middle of the screen.
constexpr engine::Vec2 kRegister{160, -275}, kClose{528, 270}, kNewCode{475, -205}, kTerms{-60, -290}, kDice{228, 190};
constexpr engine::Vec2 kConfirm{0, -60}, kCloseNickname{518, 270};
// These points belong to the password search: the choice to search by mail, the send button and
// the way back.
constexpr engine::Vec2 kByMail{-150, 20}, kSend{0, 25}, kBack{-518, 270};

}

TEST(MemberAnswer, IsReadInEitherEncodingAndWithAnyWhiteSpace) {
    // In Big5 the second byte of each of the three nickname characters is 0x5C, the ASCII
    // backslash, so a reader that goes byte by byte would spoil them. The state has line breaks
    // and blanks around its number.
    const std::string text = "<A>\r\n <STATE>\r\n 0 </STATE><MESSAGE>成功</MESSAGE><NICKNAMES><NICKNAME>許功蓋</NICKNAME></NICKNAMES></A>";
    for (const std::string& body : {text, Velkor::ToBig5(text)}) {
        const auto answer = MemberAnswer::Read({.succeeded = true, .body = body});
        ASSERT_TRUE(answer);
        EXPECT_EQ(answer->message + answer->nickname, "成功許功蓋");
    }
    // A6 77 is one whole Big5 character and AE is the first byte of the next, as when a message is
    // cut to a number of bytes. Only the whole character may remain.
    const auto cut = MemberAnswer::Read({.succeeded = true, .body = "<A><STATE>3</STATE><MESSAGE><![CDATA[\xA6\x77\xAE]]></MESSAGE></A>"});
    EXPECT_TRUE(cut && cut->message == "安") << "half a character at the end of the message must be dropped";
}

TEST(RegisterAccount, AccountWithUnusualCharactersIsRegisteredAndSignsIn) {
    FormWorld world;
    TraceLines lines;
    world.OpenRegistration();
    // The texts contain the separators and escapes of form data, and characters outside the basic
    // plane that Big5 can't express. The nickname has none of the latter, because the form refuses
    // them there.
    const char *const nickname = "a&+% =小博", *const account = "a&b+%=蘇🙂", *const password = "p&+% =中🙂",
                      *const email = "+&%=蘇🙂@x.tw";
    world.Type({nickname, account, password, password, email, "2468"});
    world.TapAt(kRegister);
    ASSERT_TRUE(world.AwaitHeard("welcome")) << testing::PrintToString(world.heard) << testing::PrintToString(world.alerts.Take());
    // The first "registered" comes from the account form and starts a login, then the form closes.
    // That login is denied, the nickname already typed is sent, and its success starts the second
    // login. No nickname form opens, so there is no second "closed".
    EXPECT_THAT(world.heard, ElementsAre("registered", "closed", "denied 30", "registered", "welcome"));
    EXPECT_THAT(world.alerts.Take(), ElementsAre("會員中心: 您的註冊程序已完成"));
    // Asking for the result also clears it, so the second call must say no.
    EXPECT_TRUE(RegisterAccount::isRegistSuccess());
    EXPECT_FALSE(RegisterAccount::isRegistSuccess());

    const practice::Account registered = world.Account(account);
    EXPECT_EQ(registered.password, password);
    EXPECT_EQ(registered.email, email);
    EXPECT_EQ(Velkor::NarrowString(registered.nickname), nickname);
    // The trace has been collected since before the form opened, so this covers the registration
    // and both logins.
    EXPECT_FALSE(lines.Has(password));
}

TEST(RegisterAccount, EachMistakeIsReportedAndBringsANewCode) {
    FormWorld world;
    world.OpenRegistration();
    // Each row has one mistake, and neighbouring rows show the limits: seven Chinese characters
    // are accepted as a nickname and eight aren't, an account needs two characters, and a password
    // needs six. A fault clears the fields it concerns: a bad account or password format clears
    // account and both passwords, but unequal passwords leave the account. Alerts titled 註冊 come
    // from the form's own checks, the others from the answer of the web page.
    const struct {
        std::initializer_list<const char*> typed;
        const char* alert;
        // What the fields contain afterwards. The code is always gone, since the picture changes.
        std::vector<std::string> left;
    } cases[] = {
        {{"", "ab", "123456", "123456", "a@b", "2468"}, "註冊: 暱稱不能為空", {"", "ab", "123456", "123456", "a@b", ""}},
        {{"一二三四五六七八", "ab", "123456", "123456", "a@b", "2468"}, "註冊: 暱稱輸入過長", {"", "ab", "123456", "123456", "a@b", ""}},
        {{"好🙂", "ab", "123456", "123456", "a@b", "2468"}, "註冊: 暱稱輸入格式錯誤", {"", "ab", "123456", "123456", "a@b", ""}},
        {{"一二三四五六七", "a", "123456", "123456", "a@b", "2468"},
         "註冊: 帳號或密碼輸入格式錯誤",
         {"一二三四五六七", "", "", "", "a@b", ""}},
        {{"x", "ab", "12345", "12345", "a@b", "2468"}, "註冊: 帳號或密碼輸入格式錯誤", {"x", "", "", "", "a@b", ""}},
        {{"x", "ab", "123456", "123457", "a@b", "2468"}, "註冊: 密碼兩次輸入不相同", {"x", "ab", "", "", "a@b", ""}},
        {{"x", "ab", "123456", "123456", "", "2468"}, "註冊: 電子信箱不能為空", {"x", "ab", "123456", "123456", "", ""}},
        {{"x", "ab", "123456", "123456", "a.b", "2468"}, "註冊: 電子信箱輸入格式錯誤", {"x", "ab", "123456", "123456", "", ""}},
        {{"x", "ab", "123456", "123456", "a@b", ""}, "註冊: 驗證碼不能為空", {"x", "ab", "123456", "123456", "a@b", ""}},
        {{"x", "ab", "123456", "123456", "a@b", "1111"}, "會員中心: 驗證碼錯誤", {"x", "ab", "123456", "123456", "a@b", ""}},
        {{"x", "ana", "123456", "123456", "a@b", "2468"}, "會員中心: 這個帳號已經有人使用", {"x", "ana", "123456", "123456", "a@b", ""}},
    };
    // The rows share one open form. Typing replaces all six fields, so nothing is left over from
    // the row before.
    for (const auto& [typed, alert, left] : cases) {
        world.Type(typed);
        world.TapAt(kRegister);
        EXPECT_THAT(world.alerts.Take(), ElementsAre(alert));
        EXPECT_EQ(world.Typed(), left) << alert;
        // Exactly one new picture for each attempt, whether the form or the web page refused it.
        EXPECT_EQ(world.web.TakeAsked()[kCodePage], 1) << alert;
    }
    // Here the page itself fails instead of answering with a reason, so the player gets a general
    // alert.
    world.platform.Fault({.kind = Fault::Refuse, .value = 500, .server = "web", .user = kAccountPage});
    world.Type({"x", "ab", "123456", "123456", "a@b", "2468"});
    world.TapAt(kRegister);
    EXPECT_THAT(world.alerts.Take(), ElementsAre("註冊: 發生錯誤請稍後在嘗試"));
    world.TapAt(kClose);
    EXPECT_THAT(world.heard, ElementsAre("closed"));
    EXPECT_THAT(world.Typed(), IsEmpty());
}

TEST(RegisterAccount, MissingPictureIsRequestedTwiceAndThenWhenThePlayerAsks) {
    FormWorld world;
    // The request succeeds but the body isn't a picture, so a good status alone mustn't count as
    // one.
    world.platform.Page(kCodePage, [](const auto&) { return practice::web::Answer{200, "<html>sign in</html>"}; });
    RegisterAccount::showRegister(world.forms, &world, world.controller);
    // The first round sees the requests made by opening the form: one attempt and one repeat, each
    // with its alert. The tap at its end starts the second round, which must again stop after two.
    for (int i = 0; i < 2; ++i) {
        world.Await();
        EXPECT_EQ(world.web.TakeAsked()[kCodePage], 2);
        EXPECT_THAT(world.alerts.Take(), ElementsAre("註冊: 要求驗證碼失敗", "註冊: 要求驗證碼失敗"));
        world.TapAt(kNewCode);
    }
}

TEST(RegisterAccount, TermsCoverTheFormUntilTheyAreClosed) {
    FormWorld world;
    world.OpenRegistration();
    world.TapAt(kTerms);
    world.TapAt(kRegister);  // this button is covered by the terms
    EXPECT_THAT(world.alerts.Take(), IsEmpty());
    // This closes only the terms. The form below stays open, so nothing is heard, and its button
    // works again.
    world.TapAt(kClose);
    EXPECT_THAT(world.heard, IsEmpty());
    world.TapAt(kRegister);
    EXPECT_THAT(world.alerts.Take(), ElementsAre("註冊: 暱稱不能為空"));
}

TEST(RegisterAccount, FormEndsWithTheLoginScreen) {
    FormWorld world;
    world.OpenRegistration();
    world.Type({"x", "late", "123456", "123456", "a@b", "2468"});
    // The delay makes the answer arrive after the screen has gone.
    world.platform.Fault({.kind = Fault::Delay, .value = 500, .server = "web", .user = kAccountPage});
    // Taps directly, because TapAt would wait until the answer is there.
    world.app.Tap(engine::Vec2{568, 320} + kRegister);
    EXPECT_TRUE(LoadingView::Instance()->getIsLoading());
    world.screen->RemoveFromParent();
    // The test's own references must go too, or they would keep the nodes alive after their
    // removal.
    world.screen = world.forms = nullptr;
    world.app.Run(1s);
    EXPECT_FALSE(LoadingView::Instance()->getIsLoading());
    // The request had already been sent, so the platform still creates the account. Only the
    // callbacks to the form's owner must not come, and the loading view must not stay open.
    EXPECT_EQ(world.Account("late").name, "late");
    EXPECT_THAT(world.heard, IsEmpty());
}

TEST(RegisterAccount, SuggestsNicknamesFromTheCatalogueOfFigures) {
    FormWorld world;
    // The script must run before the form opens, because the form suggests a first nickname as it
    // opens.
    LuaConnecter::GetInstance()->ExecuteLuaFile("Define/LuaDefine.lua");
    world.OpenRegistration();
    std::set<std::string> suggested;
    // Looks at the suggestion of the opened form and at those of four taps on the dice. The fifth
    // tap isn't looked at.
    for (int i = 0; i < 5; ++i) {
        suggested.insert(world.Typed().front());
        EXPECT_EQ(NicknameFault(world.Typed().front()), nullptr) << world.Typed().front();
        world.TapAt(kDice);
    }
    // The choice is random, so repeats are allowed, but five equal suggestions aren't.
    EXPECT_GT(suggested.size(), 1u);
}

TEST(RegisterLayer, PlayerCanTryNicknamesUntilOneIsAccepted) {
    FormWorld world;
    world.controller->SetAccountPassword("new", "new");
    world.controller->DoLogin();
    ASSERT_TRUE(world.AwaitHeard("denied 30"));
    world.app.Run(200ms);
    EXPECT_THAT(world.Typed(), ElementsAre(""));

    const auto confirm = [&](const char* nickname) {
        world.Type({nickname});
        world.TapAt(kConfirm);
        return world.alerts.Take();
    };
    EXPECT_THAT(confirm(""), ElementsAre("註冊: 暱稱不能為空"));
    EXPECT_THAT(confirm("一二三四五六七八"), ElementsAre("系統通知: 暱稱輸入過長"));
    // The form itself refuses an empty or too long nickname, so neither has reached the web page.
    EXPECT_EQ(world.web.TakeAsked()[kNicknamePage], 0);
    EXPECT_THAT(confirm("安娜"), ElementsAre("系統通知: 這個暱稱已經有人使用"));
    // After a refusal by the page the field holds the refused name with digits added, ready to be
    // confirmed.
    EXPECT_THAT(world.Typed(), ElementsAre(testing::MatchesRegex("安娜[0-9]+")));

    // The fault hits one request, so the same nickname is accepted when it is confirmed again.
    world.platform.Fault({.kind = Fault::Refuse, .value = 500, .server = "web", .user = kNicknamePage});
    EXPECT_THAT(confirm("一二三四五六七"), ElementsAre("系統通知: 忙碌中，請稍候再試！"));
    EXPECT_THAT(confirm("一二三四五六七"), IsEmpty());
    ASSERT_TRUE(world.AwaitHeard("welcome"));
    // This form closes before it reports success, the other way round than the registration form.
    EXPECT_THAT(world.heard, ElementsAre("denied 30", "closed", "registered", "welcome"));
    EXPECT_EQ(world.Account("new").nickname, L"一二三四五六七");
    // Whatever the form did to the position of its parent must be undone when it ends.
    EXPECT_EQ(world.forms->Position(), engine::Vec2());
}

TEST(RegisterLayer, OpensWhenTheNicknameOfANewAccountIsRefused) {
    FormWorld world;
    // Sets what the registration form would have left behind. The denied login then finds its own
    // account here and sends this nickname without a form. It belongs to "ana", so it is refused
    // and the form opens after all.
    RegisterAccount::s_account = "new";
    RegisterAccount::s_nickname = "\xA6\x77\xAE\x52";  // 安娜, in Big5
    world.controller->SetAccountPassword("new", "new");
    world.controller->DoLogin();
    ASSERT_TRUE(world.app.RunUntil([&] { return !world.alerts.IsEmpty(); }));
    EXPECT_THAT(world.alerts.Take(), ElementsAre("系統通知: 這個暱稱已經有人使用"));
    EXPECT_THAT(world.Typed(), ElementsAre(""));
    world.TapAt(kCloseNickname);
    EXPECT_THAT(world.heard, ElementsAre("denied 30", "closed"));
    EXPECT_THAT(world.Typed(), IsEmpty());
}

namespace {

/// The password search in a stage of its own, which shows its message boxes.
struct SearchWorld : FormWorld {
    class Stage : public StageBase, public GameStage {};

    SearchWorld() {
        engine::Loop::RunScene(stage);
        app.Step();
        MsgBoxMgr::GetInstance()->SetNowGameStage(stage.Get(), STAGE_LOGIN);
        // Boxes are looked up below the forms node, so typing and reading now work on the search
        // form.
        forms = search;
        app.Add(search.Get());
        search->ShowSearchPassword();
    }

    /// Fills in the form, presses the send button, and returns the message that the player gets.
    std::string Send(const char* account, const char* email) {
        Type({account, email});
        TapAt(kSend);
        // The message box is only queued until the manager processes it. It is then found among
        // the children of the stage.
        MsgBoxMgr::GetInstance()->Process();
        std::string text;
        for (const auto& child : stage->Children()) {
            if (dynamic_cast<MsgBox*>(child.Get()) && child->IsVisible()) text = TextIn(*child);
        }
        // Without this the box would still be visible and could be taken for the next answer.
        MsgBoxMgr::GetInstance()->CloseTopBox();
        return text;
    }
    // Joins the texts of all labels below a node, parents before their children, so the title or
    // button of a box would show up in the result.
    static std::string TextIn(const engine::Node& node) {
        const auto* label = dynamic_cast<const engine::Label*>(&node);
        std::string text = label ? label->Text() : "";
        for (const auto& child : node.Children()) text += TextIn(*child);
        return text;
    }

    engine::Strong<Stage> stage = engine::Strong<Stage>::Adopt(new Stage);
    engine::Strong<SearchPassword> search = SearchPassword::CreateSearchPassword();
};

}

TEST(SearchPassword, SendsTheAddressAsTypedAndShowsTheAnswer) {
    // Must be set before the form opens, since the account field is filled from it.
    UserPreferences::Instance()->SetAccount("sixteen-letters!");
    SearchWorld world;
    // Goes back once and opens the field page again, which must show the same texts.
    for (int i = 0; i < 2; ++i) {
        world.TapAt(kByMail);
        EXPECT_THAT(world.Typed(), ElementsAre("sixteen-letters!", ""));
        if (i == 0) world.TapAt(kBack);
    }
    EXPECT_EQ(world.Send("", "a@b"), "帳號不能為空");
    EXPECT_EQ(world.Send("a", "a@b"), "帳號輸入格式錯誤");
    EXPECT_THAT(world.Typed(), ElementsAre("", "a@b"));
    EXPECT_EQ(world.Send("ana", ""), "電子信箱不能為空");
    EXPECT_EQ(world.Send("ana", "a.b"), "電子信箱輸入格式錯誤");
    // The four refusals so far came from the form's own checks.
    EXPECT_EQ(world.web.TakeAsked()[kPasswordPage], 0);

    // This is the address as it would arrive if its plus sign were sent unescaped, since form data
    // reads a plus as a blank. It passes the form's check, and the page must refuse it.
    EXPECT_EQ(world.Send("ana", "ana games@example.com"), "帳號或電子信箱錯誤");
    EXPECT_THAT(world.Typed(), ElementsAre("", ""));
    world.platform.Fault({.kind = Fault::Refuse, .value = 500, .server = "web", .user = kPasswordPage});
    EXPECT_EQ(world.Send("ana", "ana+games&more=50%@example.com"), "忙碌中，請稍候再試！");
    // After a failed request the form stays open so that the player can send again. Success closes
    // it.
    EXPECT_TRUE(world.search->IsVisible());
    EXPECT_EQ(world.Send("ana", "ana+games&more=50%@example.com"), "密碼已成功寄到您的電子信箱");
    EXPECT_FALSE(world.search->IsVisible());

    // An answer without a message still ends the search. An answer without a code doesn't.
    for (const char* answer : {R"({"RESULT_MESSAGE": "x"})", R"({"RESULT_CODE": "0", "RESULT_MESSAGE": ""})"}) {
        world.search->ShowSearchPassword();
        // The form may open on the page of choices, which has no fields, or still show the fields
        // after the first answer left it open.
        if (world.Typed().empty()) world.TapAt(kByMail);
        world.platform.Page(kPasswordPage, [answer](const auto&) { return practice::web::Answer{200, answer}; });
        const bool isDone = std::string_view(answer).find("CODE") != std::string_view::npos;
        EXPECT_EQ(world.Send("ana", "a@b"), isDone ? "資料處理忙碌中，請稍候再試。" : "忙碌中，請稍候再試！");
        EXPECT_EQ(world.search->IsVisible(), !isDone);
    }
}
