/*
 * Checks that a web page which needs a login code opens once, and only over the lobby page that
 * asked for it. The MemberPage tests run for each row of kAskers, which says where to go, what to
 * tap and how to leave. Faults delay or refuse the platform's reply with the code, and
 * SomebodyElseAsks causes a request that has nothing to do with the page. Opened then counts how
 * often the host's web view was told to load. The last test follows a guest and a new member to
 * their own forms.
 */
#include <gmock/gmock.h>

#include "app/settings/UserPreferences.h"
#include "engine/system/Http.h"
#include "lobby/avatar/AvatarLoader.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "tests/support/InLobby.h"

using namespace PvMobile;
using namespace std::chrono_literals;

namespace {

// One way to a web page that needs a login code. The taps are made in order and must not be empty,
// since a test repeats the last one.
struct Asker {
    const char* name;
    LOBBY_LAYER_TYPE page;
    std::vector<const char*> taps;  // the last one requests a login code
    // The button that leaves the page; null if the player uses the back key and answers its message box.
    const char* back;
};
// GoogleTest finds this by its name and argument type and uses it to print the parameter in
// messages; otherwise it would print the bytes of the struct.
void PrintTo(const Asker& asker, std::ostream* out) { *out << asker.name; }

const Asker kAskers[] = {
    {"PrizeCentre", LOBBY_LAYER_COLLECT, {"領獎中心"}, "BtnBack"}, {"Questionnaire", LOBBY_LAYER_SYSTEM, {"填寫問卷"}, "BtnBack"},
    {"Payment", LOBBY_LAYER_DEPOSIT, {"product0"}, "BtnBack"},     {"NewsButton", LOBBY_LAYER_NEWS, {"NewsTab5", "NewsButton"}, "BtnBack"},
    {"Registration", LOBBY_LAYER_RECORD, {"register"}, nullptr},
};

struct MemberPage : testing::TestWithParam<Asker> {
    void Ask() {
        player.Open(GetParam().page);
        for (const char* tap : GetParam().taps) Tap(tap);
    }
    void Tap(const char* button) {
        player.Run(500ms);
        // Some taps name a node and others give the text on a button. The name is tried first,
        // after half a second in which the page can settle.
        player.Find(button) ? player.Tap(button) : player.TapText(button);
    }
    void Leave() {
        if (GetParam().back) {
            player.Tap(GetParam().back);
        } else {
            player.Back();
            player.AnswerBox();
        }
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    }
    void Fault(practice::Fault::Kind kind, std::uint32_t value) {
        // Limited to the one reply that carries the login code, so signing in and changing pages
        // go on at their usual speed.
        player.platform.Fault({.kind = kind, .value = value, .command = Pv2::B2U_REPLY_LC_ENCODE});
    }
    void SomebodyElseAsks() {
        const std::uint8_t picture[] = {0x89, 'P', 'N', 'G'};
        AvatarLoader::GetInstance()->UploadImage(picture);
    }
    std::ptrdiff_t Opened() {
        // The two seconds outlast the longest delay used here, 600, so a late load would be
        // counted. Taking the calls also makes the next count start from zero.
        player.Run(2s);
        return std::ranges::count_if(player.host.TakeCalls(), [](const std::string& call) { return call.starts_with("WebviewMgr.Load"); });
    }

    InLobby player{{.changes = R"({"accounts": [{"name": "ana", "verified": false}]})"}};
};
// The row's name becomes part of the test's name, so it has to be unique and consist of letters
// and digits.
INSTANTIATE_TEST_SUITE_P(, MemberPage, testing::ValuesIn(kAskers), [](const auto& info) { return std::string(info.param.name); });

}

TEST_P(MemberPage, OpensOnceAndOnlyOverThePageThatRequestedIt) {
    ASSERT_TRUE(player.Await([] { return UserPreferences::Instance()->CheckShowQuestion() > 0; }));
    // Leaving by the back key takes longer because its message box must be answered. The longer
    // delay lets the code still arrive while the page is on its way out.
    Fault(practice::Fault::Delay, GetParam().back ? 200 : 600);
    Ask();
    Leave();
    EXPECT_EQ(Opened(), 0) << "the page that requested the code is already sliding out";

    // The page's own request fails, so a code that comes after this belongs to the picture upload
    // and must not open the page.
    Fault(practice::Fault::Refuse, 1);
    Ask();
    player.Run(500ms);
    Leave();
    SomebodyElseAsks();
    EXPECT_EQ(Opened(), 0) << "the login code belongs to another request";

    Ask();
    EXPECT_EQ(Opened(), 1);
    SomebodyElseAsks();
    EXPECT_EQ(Opened(), 0) << "the form must not load again while the player fills it in";
}

TEST_P(MemberPage, DoesNotOpenAfterTheBackKeyWasPressed) {
    ASSERT_TRUE(player.Await([] { return UserPreferences::Instance()->CheckShowQuestion() > 0; }));
    Fault(practice::Fault::Delay, 600);
    Ask();
    player.Back();
    EXPECT_EQ(Opened(), 0);
    // Only some pages ask before they are left. Declining keeps the player there, and on the other
    // pages there is no box to answer.
    if (player.HasBox()) player.AnswerBox(false);  // the player stays on the page
    // Repeats just the request. One load, not two, shows that the cancelled request neither blocks
    // the new one nor opens a page of its own.
    Tap(GetParam().taps.back());
    EXPECT_EQ(Opened(), 1);
}

TEST(MemberPages, GuestCanRegisterAndNewMemberCanVerifyTheirPhone) {
    InLobby player({.user = ""});
    player.platform.Run([](practice::Hub& hub) {
        practice::web::Request form{.method = "POST", .path = "/Games/Mobile/Member/GameRegister.aspx"};
        form.form = {{"f_strID", "newcomer"},
                     {"f_strPasswordTemp", "newcomer"},
                     {"f_strPasswordTempCheck", "newcomer"},
                     {"f_bConsent", "true"},
                     {"f_strRegisterCode", "2468"}};
        // Set to the code that the form carries, before the form is handed in, so that the
        // registration is accepted.
        hub.world.verifyCode = "2468";
        hub.AnswerPage(form);
        hub.GetPlayer("newcomer").account.needsNickname = false;
    });
    const struct {
        std::function<void()> signIn;
        const char *identity, *button, *opens;
    } cases[] = {
        {[&] { player.Tap("guest"); }, "遊客", "註冊會員", "註冊會員"},
        {[&] { player.TypeLogin("newcomer"); }, "未認證會員", "手機認證", "手機認證完成"},
    };
    for (const auto& [signIn, identity, button, opens] : cases) {
        signIn();
        ASSERT_TRUE(player.Await([&] { return player.Page(); }));
        player.Open(LOBBY_LAYER_RECORD);
        EXPECT_TRUE(player.Shows(identity)) << testing::PrintToString(player.Texts());
        // Drops the earlier calls, so the address found below stems from this tap.
        player.host.TakeCalls();
        player.TapText(button);
        player.Run(1s);
        std::string address;
        for (const std::string& call : player.host.TakeCalls()) {
            // A call reads as method, blank, address, so the stream splits it. If there are
            // several loads, the last one counts.
            if (std::string method; call.starts_with("WebviewMgr.Load")) std::istringstream(call) >> method >> address;
        }
        EXPECT_THAT(engine::Http::Fetch(*engine::HttpRequest::Create(address)).body, testing::HasSubstr(opens)) << address;
        player.Run(1s);
        // The guest has only opened the form, so both the button and the guest label remain: true
        // equals true. The member's fetch completed the verification, so none of the three texts
        // is left: false equals false.
        EXPECT_EQ(player.Shows("未認證會員") || player.Shows(button), player.Shows("遊客"))
            << "the page must show the player's new kind of account";
        player.SignOut();
    }
}
