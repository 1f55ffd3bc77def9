/*
 * Plays emotes between two extra clients whose panels share the screen of one lobby player. Each
 * guest signs in to the lobby's platform over loopback, joins the same room and adds its panel to
 * that screen. The tests tap faces in one panel, or hand emotes straight to it, and then check at
 * which seat each panel plays the animation. All waiting goes through the shared lobby object.
 */
#include "engine/scenes/FlickAnimation.h"
#include "engine/system/Files.h"
#include "lobby/avatar/emoticon/EmoticonPanel.h"
#include "net/settings/ReleaseVersion.h"
#include "tests/support/InLobby.h"
#include "tests/support/TraceLines.h"
#include "ui/layout/DisplayFix.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::HasSubstr;

namespace {

constexpr engine::Vec2 kOwnSeat{0.3f, 0.3f}, kOtherSeat{0.7f, 0.8f};
// Ana's panel is given Bob's account id before Bob has connected, so both ids must be known in
// advance.
constexpr std::uint32_t kAna = 1001, kBob = 1002;

/// Another player's client in a room. Its emote panel is shown on the screen of the player in the lobby.
struct Guest {
    Guest(InLobby& screen, const std::string& name, std::uint32_t other, engine::Vec2 icon) : m_screen(screen) {
        Pv2::ConnectParameters parameters;
        parameters.userName = parameters.password = name;
        parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), screen.platform.Port());
        user.SetConnectParams(parameters);
        user.Connect("Echo", {10, Pv2::UserClientType::Android, 0}, 3, 3000);
        EXPECT_TRUE(screen.Await([&] { return user.GetUserClient()->IsConnected(); }));
        constexpr GameClientId kEcho{1};
        user.Join(kEcho, "Echo1", {1, 0, 0});
        EXPECT_TRUE(screen.Await([&] { return user.IsJoined(kEcho); }));

        panel = EmoticonPanel::create(user.GetUserClient().get(), user.GetGameClient(kEcho).get(), icon);
        for (engine::Node* node : {panel->GetMenu(), panel->GetPanel(), panel->m_animateNode.Get()}) screen.app.Add(node, 50);
        // Positions and account ids go in the same order, own seat first. Ana's panel gets {1001,
        // 1002} and Bob's {1002, 1001}, so Ana's emote belongs at (0.3, 0.3) in hers and at (0.7,
        // 0.8) in his.
        panel->SetAnimatePosition({kOwnSeat, kOtherSeat});
        panel->SetPlayerAccountId({user.GetAccountId(), other});
        EXPECT_TRUE(screen.Await([&] { return panel->Need("emoticonIcon")->IsVisible(); }));
    }
    ~Guest() { panel->RemoveFromParent(); }

    void TapFace(const std::string& role, const std::string& face) {
        if (!panel->GetPanel()->IsVisible()) m_screen.Tap(*panel->Need("emoticonIcon"));
        m_screen.Await([&] {  // the tab works once its icon has been downloaded
            m_screen.Tap("tab" + role);
            return m_screen.Find(role + "_" + face + ".png");
        });
        m_screen.Run(300ms);
        m_screen.Picture("emotes-" + role);
        m_screen.Tap(role + "_" + face + ".png");
    }
    // Looks only below this guest's own animation node, because both panels are on one screen. Two
    // animations at once count as a failure, even at the right seat.
    bool SeesAt(engine::Vec2 seat) const {
        const auto playing = m_screen.All<engine::FlickAnimation>(panel->m_animateNode);
        return playing.size() == 1 && playing[0]->Position() == DisplayFix::Percent(seat);
    }

    // Must stay before `panel`, which was created with raw pointers from it: members are destroyed
    // in reverse order, so the panel's reference goes first.
    UserApplication user;
    engine::Strong<EmoticonPanel> panel;

private:
    InLobby& m_screen;
};

struct Emotes : testing::Test {
    // Also waits until the sticker has gone, so that the next call can't mistake this emote for
    // its own.
    void ExpectBothSeeAnasEmote() {
        EXPECT_TRUE(screen.Await([&] { return ana.SeesAt(kOwnSeat); }, 5s));
        EXPECT_TRUE(screen.Await([&] { return bob.SeesAt(kOtherSeat); }));
        screen.Run(300ms);
        screen.Picture("emotes-playing");
        EXPECT_TRUE(screen.Await([&] { return !screen.Find("sticker"); }));
    }

    // The guests use the screen in their constructors and destructors, so it must be declared
    // before them.
    InLobby screen{{.user = "poor"}};
    Guest ana{screen, "ana", kBob, {0.1f, 0.7f}}, bob{screen, "bob", kAna, {0.9f, 0.7f}};
};

}

TEST_F(Emotes, FreeBoughtAndDownloadedEmotesPlayAtTheSendersSeat) {
    ana.TapFace("Smiley", "Sad");
    ExpectBothSeeAnasEmote();

    ana.TapFace("Crown", "Wow");
    EXPECT_THAT(screen.AnswerBox(), HasSubstr("可取得此限量貼圖喔！"));
    ana.TapFace("Cat", "Happy");
    EXPECT_THAT(screen.AnswerBox(), HasSubstr("確認以3000ｉ幣\n購買整套招財貓貼圖使用期限："));
    // The tabs are created again, and the first one is open.
    ASSERT_TRUE(screen.Await([&] { return screen.Shows("無期限"); }));
    EXPECT_EQ(screen.platform.Money("ana"), 97000);
    ana.TapFace("Cat", "Happy");
    ExpectBothSeeAnasEmote();

    ASSERT_TRUE(screen.Await([] { return engine::Files::Exists("Monkey.flick") && engine::Files::Exists("Monkey.png"); }));
    ana.TapFace("Monkey", "Shy");
    ExpectBothSeeAnasEmote();
}

TEST_F(Emotes, UnknownEmoteDoesNotHoldUpOthers) {
    TraceLines trace;
    // The first two emotes contain a 99 and can't be played. The third must still start within a
    // second, and the message is expected once, not twice.
    for (const Pv2::EmotionInfo& info : {Pv2::EmotionInfo{kAna, 99, 1}, {kAna, 1, 99}, {kAna, 1, 1}}) bob.panel->OnEmotionInfo(info);
    EXPECT_TRUE(screen.Await([&] { return bob.SeesAt(kOtherSeat); }, 1s));
    EXPECT_EQ(trace.Count("沒有這個表情"), 1);
}
