/*
 * Drives the settings page and checks what lies behind it: the sound controller, the stored
 * preferences, the host's web view and the sign-out. For the web tabs, LoadedPage picks the
 * address out of the host's calls and Fetch requests it from the simulated platform, so a test can
 * judge the page that the player would see. While a web page is open, message boxes are held back,
 * and the tests check that this ends when the page goes. One test gives the site plain addresses
 * and expects that no page with a login code is opened at all.
 */
#include <gmock/gmock.h>

#include "app/SoundController.h"
#include "app/settings/UserPreferences.h"
#include "engine/system/Http.h"
#include "engine/widgets/Slider.h"
#include "lobby/menus/SoundSwitches.h"
#include "lobby/news/NewsController.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "tests/support/InLobby.h"
#include "tests/support/Script.h"
#include "ui/layers/MsgBoxMgr.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::HasSubstr;

namespace {

/// Returns the last address that the host's web view was to load since the previous call, or an empty text.
std::string LoadedPage(InLobby& player) {
    std::string url;
    for (const std::string& call : player.host.TakeCalls()) {
        // The address ends at the next blank. If there is none, npos minus the start is still
        // larger than the rest, so substr takes everything up to the end.
        if (const std::size_t at = call.find("http"); call.starts_with("WebviewMgr") && at != call.npos)
            url = call.substr(at, call.find(' ', at) - at);
    }
    return url;
}

std::string Fetch(const std::string& url) { return engine::Http::Fetch(*engine::HttpRequest::Create(url)).body; }

}

TEST(SystemView, VolumesChangeInStepsOfTenAndSurviveARestart) {
    InLobby player;
    SoundController& sounds = *SoundController::Instance();
    const auto restart = [&] {
        // Sets a volume that no check expects. If Init didn't restore the stored one, 1 would come
        // back and the comparison would fail.
        sounds.SetBackGroundMusicVolume(1);
        UserPreferences::Instance()->Init();
        return sounds.GetBackGroundMusicVolume();
    };
    player.Open(LOBBY_LAYER_SYSTEM);
    EXPECT_FALSE(player.Find("UpdateBtn"));
    auto& slider = dynamic_cast<engine::Slider&>(*player.Find("Music_Slider"));
    EXPECT_EQ(slider.Percent(), 30);
    EXPECT_FLOAT_EQ(restart(), 0.3f);

    // The touch is a fraction of the slider's width and the volume is the step on which it must
    // land. The two scales differ: 0.77 gives 70, while 0.47 gives 50.
    const struct {
        bool isOn;
        float touched;
        int volume;
    } cases[] = {{false, 0.77f, 70}, {true, 0.47f, 50}, {true, 0.63f, 60}};
    for (const auto& [isOn, touched, volume] : cases) {
        // With the music switched off, touching the slider must switch it on again, which the
        // check of IsOn confirms after each touch.
        if (!isOn) player.Tap("Button_Music");
        EXPECT_EQ(player.Find("Button_Music")->Child("Check")->IsVisible(), isOn);
        player.app.Tap(slider.NodeToWorld(slider.ContentSize().At(touched, 0.5f)));
        EXPECT_EQ(slider.Percent(), volume);
        EXPECT_TRUE(SoundSwitches::IsOn(SoundSwitches::Music));
        EXPECT_FLOAT_EQ(sounds.GetBackGroundMusicVolume(), static_cast<float>(volume) / 100);
    }
    EXPECT_FLOAT_EQ(restart(), 0.6f);

    player.Tap("Button_Music");
    // The switch survives a restart as silence, but the chosen volume isn't lost: flipping it back
    // brings 0.6, the last step set on the slider.
    EXPECT_EQ(restart(), 0);
    SoundSwitches::Flip(SoundSwitches::Music);  // as the switch at a table does
    EXPECT_FLOAT_EQ(sounds.GetBackGroundMusicVolume(), 0.6f);
}

TEST(SystemView, WebTabsOpenTheirPagesAndHoldMessageBoxesBack) {
    InLobby player({.changes = R"({"accounts": [{"name": "ana", "nickname": "安 & 娜"}],
        "site": {"configuration": [{"key": "VersionUpToDate", "value": "0"}]}})"});
    // Begins before the login code is requested, so that the trace covers the whole exchange at
    // its most detailed level.
    TraceLines trace(Velkor::Trace::Verbose);
    ASSERT_TRUE(player.Await([] { return UserPreferences::Instance()->CheckShowQuestion() > 0; }));
    player.user.m_gameId = 2303;
    player.Open(LOBBY_LAYER_SYSTEM);
    EXPECT_TRUE(player.Find("UpdateBtn"));

    player.TapText("問題回報");
    // The nickname contains an ampersand on purpose. Unencoded, it would end the parameter in the
    // address and cut the name short; in the page it has to appear as an HTML entity.
    EXPECT_THAT(Fetch(LoadedPage(player)), HasSubstr("安 &amp; 娜（1001）"));
    player.Run(1s);
    EXPECT_TRUE(MsgBoxMgr::GetInstance()->getDelayShow());
    player.TapText("說明");
    EXPECT_THAT(Fetch(LoadedPage(player)), HasSubstr("麻將說明"));
    player.Back();  // closes the web page, and leaves its tab, which would be empty
    EXPECT_TRUE(player.Await([&] { return player.Find("Music_Slider"); }));
    EXPECT_FALSE(MsgBoxMgr::GetInstance()->getDelayShow());

    player.TapText("填寫問卷");
    std::string url;
    // The assignment inside the condition keeps the address, since each poll takes the calls and a
    // second look wouldn't find it.
    ASSERT_TRUE(player.Await([&] { return !(url = LoadedPage(player)).empty(); }));
    EXPECT_THAT(Fetch(url), HasSubstr("滿意度問卷"));
    // Skips the three characters of "lc=" and reads up to the next ampersand. The code found there
    // must not occur in the trace.
    const std::size_t code = url.find("lc=") + 3;
    EXPECT_FALSE(trace.Has(url.substr(code, url.find('&') - code)));

    player.Tap("BtnBack");  // before the page has appeared
    player.Run(1s);
    // The load itself was taken by LoadedPage above. What must not follow is the call that shows
    // the page, because the player has already left its tab.
    EXPECT_THAT(player.host.TakeCalls(), testing::Not(testing::Contains(HasSubstr(".ShowWeb"))));
    EXPECT_FALSE(MsgBoxMgr::GetInstance()->getDelayShow());

    // Fetching the questionnaire counted as filling it in, and a new sign-in makes the app ask for
    // the number again.
    player.SignOut();
    player.SignIn("ana");
    EXPECT_TRUE(player.Await([] { return UserPreferences::Instance()->CheckShowQuestion() == 0; }))
        << "the player has already filled in the questionnaire";
}

TEST(MemberPages, LoginCodeIsNeverSentWithoutEncryption) {
    // Each of these addresses is plain http, which is why the app has to refuse to send a code
    // there.
    InLobby player({.changes = R"({"site": {"configuration": [
        {"key": "PresentUrl", "value": "http://pages.example/"}, {"key": "VerifyBonusUrl", "value": "http://pages.example/"},
        {"key": "QuestionnaireShowURL", "value": "http://pages.example/?lc=%s&re="}]}})"});
    ASSERT_TRUE(player.Await([] { return UserPreferences::Instance()->CheckShowQuestion() > 0; }));
    player.Open(LOBBY_LAYER_COLLECT);
    player.TapText("領獎中心");
    EXPECT_TRUE(player.Await([&] { return player.Find("write"); })) << "the page must return to the letters";

    player.Open(LOBBY_LAYER_MAIN);
    player.Open(LOBBY_LAYER_SYSTEM);
    player.TapText("填寫問卷");
    EXPECT_TRUE(player.Await([&] { return player.Find("LogoutBtn"); })) << "the page must return to the settings";

    // Two more ways to ask for a code, from a script and from the news, which don't depend on the
    // page in view.
    RunLua("PvMobile.PlayerInformation.GetInstance():OnRegisterClick()");
    const LoginCode news = NewsController::RequestLCWeb(NewsController::WebType::Verify);
    player.Run(1s);
    // The pattern covers both names for loading and both spellings of showing, so neither half of
    // opening a page goes unnoticed.
    EXPECT_THAT(player.host.TakeCalls(), testing::Not(testing::Contains(testing::ContainsRegex("Load(Web|Url)|[sS]howWeb"))));
    EXPECT_FALSE(MsgBoxMgr::GetInstance()->getDelayShow());
}

TEST(SystemView, PlayerWithASocialLoginMustConfirmTheSignOut) {
    InLobby player;
    UserPreferences::Instance()->SetKeyAndValue("LoginMode", "FB");
    player.Open(LOBBY_LAYER_SYSTEM);
    player.Tap("LogoutBtn");
    // Declining must leave the player signed in, as the second tap needs the button to be there
    // still. Only the confirmed box ends the stage.
    EXPECT_THAT(player.AnswerBox(false), HasSubstr("Facebook"));
    player.Run(1s);
    player.Tap("LogoutBtn");
    player.AnswerBox();
    EXPECT_TRUE(player.Await([&] { return !player.Stage(); }));
}
