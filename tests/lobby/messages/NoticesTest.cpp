/*
 * Checks which broadcasts and notices a player gets to read, and in what order. Watch looks at the
 * visible text of a node frame by frame and records each new one, which turns a timed display into
 * a list that can be compared. Most tests drive the views directly: notices go into the
 * ActivityMessage singleton and come out through whichever ActivityMessageView is in the scene, so
 * they outlast a view that is removed. The last test instead sends chat announcements through the
 * simulated platform to a signed-in player's banner.
 */
#include <gmock/gmock.h>

#include "engine/text/Label.h"
#include "lobby/notices/ActivityMessageView.h"
#include "lobby/notices/BroadcastMgr.h"
#include "lobby/notices/BroadcastView.h"
#include "lobby/pages/WebPage.h"
#include "net/IChatClient.h"
#include "net/IGameClient.h"
#include "practice/Announcements.h"
#include "tests/support/NothingMissing.h"
#include "tests/support/Resources.h"
#include "tests/support/SignedIn.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

// Joins the label texts depth first, a parent before its children. An invisible node hides its
// whole subtree, but the visibility of nodes above the given one isn't considered.
std::string Shown(const engine::Node& node) {
    if (!node.IsVisible()) return {};
    const auto* label = dynamic_cast<const engine::Label*>(&node);
    std::string text = label ? label->Text() : "";
    for (const auto& child : node.Children()) text += Shown(*child);
    return text;
}

class Notices : public testing::Test {
protected:
    /// Returns the texts that the node shows in that time, one after another.
    std::vector<std::string> Watch(const engine::Node& node, std::chrono::seconds time, const std::function<void()>& eachFrame = [] {}) {
        std::vector<std::string> seen;
        std::string last;
        // The condition always returns false, so the loop runs for the full time and the lambda
        // merely serves as a hook for each frame.
        app.RunUntil(
            [&] {
                const std::string text = Shown(node);
                // std::exchange stores the new text and returns the old one, so a text that stays
                // for many frames is recorded once. A blank is remembered but not recorded; the
                // same text after a gap therefore counts again.
                if (std::exchange(last, text) != text && !text.empty()) seen.push_back(text);
                eachFrame();
                return false;
            },
            time);
        return seen;
    }

    // Members are built in this order and destroyed in reverse, so the host's answers are in place
    // before the app starts and remain until it has ended.
    HostAnswers host;
    Headless app;
    Resources resources;
    NothingMissing nothingMissing;
    ActivityMessage& notices = *ActivityMessage::Instance();
};

TEST_F(Notices, ATableShowsItsOwnBroadcastsByPriority) {
    auto& view = app.Add(BroadcastView::Create(Pv2::kShowAtTables, 1503));
    const struct {
        const wchar_t* text;
        std::uint8_t show, priority;
        std::uint16_t game;
    } broadcasts[] = {{L"first", 2, 1, 0},   {L"low", 2, 3, 1503},        {L"as low", 3, 3, 0},
                      {L"high", 2, 5, 1503}, {L"other game", 2, 9, 1504}, {L"pages only", 4, 9, 0}};
    for (const auto& one : broadcasts) view.OnRecvBroadcastInfo({one.show, one.priority, {{Pv2::MsgColor::Red, one.text, ~0u}}, one.game});
    // "first" leads despite the lowest priority because it arrived while nothing else was waiting.
    // Then 5 comes before 3, and equal priorities keep their order of arrival. Game 0 suits any
    // table, 1504 is another game's, and show 4 doesn't include the tables, whereas 3 does.
    EXPECT_THAT(Watch(view, 60s, [&] { view.ShowBroadcastView(); }), ElementsAre("first", "high", "low", "as low"));
}

TEST_F(Notices, TheLobbysMarqueeGoesWhenAPageBringsItsOwn) {
    const auto run = [&](BroadcastView& view) {
        view.OnRecvBroadcastInfo(
            {.show = Pv2::kShowInLobby | Pv2::kShowOnPages, .units = {{Pv2::MsgColor::Red, L"news", 26}}, .targetId = 0});
        view.ShowBroadcastView();
        return view.IsShowing();
    };
    auto& lobbys = app.Add(BroadcastView::Create(Pv2::kShowOnPages, 0));
    EXPECT_TRUE(run(lobbys));
    auto& slots = app.Add(BroadcastView::Create(Pv2::kShowInLobby, 0));
    // While the second marquee exists, the first must go dark when asked to show, and must not
    // start again even with fresh news.
    lobbys.ShowBroadcastView();
    EXPECT_FALSE(lobbys.IsShowing());
    EXPECT_FALSE(run(lobbys));
    EXPECT_TRUE(run(slots));
    slots.RemoveFromParent();
    app.Run(0.1s);
    EXPECT_TRUE(run(lobbys));
}

TEST_F(Notices, EachKindIsShownAndAnInterruptedNoticeIsRepeatedOnce) {
    engine::Strong<engine::Node> view = &app.Add(ActivityMessageView::Create());
    notices.SetEnableShow(true);
    // The number serves as both kind and text, so the expected lists below name the kinds
    // directly.
    for (int kind = 1; kind <= 9; ++kind)
        notices.AddMessage(MessageType(kind), std::to_string(kind), "", "CommonResource/Mail/Mail_Point.png", 0, 1);
    EXPECT_THAT(Watch(*view, 2s), ElementsAre("1", "2"));

    notices.SetEnableShow(false);
    app.Run(0.1s);
    view->RemoveFromParent();  // while "2" fades out
    view = &app.Add(ActivityMessageView::Create());
    notices.SetEnableShow(true);
    // The interrupted "2" goes to the end of the queue. It comes once more, after "9", and the
    // empty queue proves that it isn't put back a second time.
    EXPECT_THAT(Watch(*view, 20s), ElementsAre("3", "4", "5", "6", "7", "8", "9", "2"));
    EXPECT_TRUE(notices.IsEmpty());
}

TEST_F(Notices, VisibleNoticeStaysItsTimeWhenTheOthersAreHeldBack) {
    auto& view = app.Add(ActivityMessageView::Create());
    notices.SetEnableShow(true);
    for (const char* text : {"1", "2"}) notices.AddMessage(MESSAGE_TYPE_MISSION, text, "", "", 0, 1);
    app.Run(0.5s);
    notices.Hold(true);
    // Hold lets the visible notice finish and only keeps the next from starting, so "2" stays in
    // the queue until the hold is lifted.
    EXPECT_THAT(Watch(view, 10s), ElementsAre("1"));
    EXPECT_EQ(Shown(view), "");
    notices.Hold(false);
    EXPECT_THAT(Watch(view, 10s), ElementsAre("2"));
}

TEST_F(Notices, WaitUntilAWebPageIsClosed) {
    auto& view = app.Add(ActivityMessageView::Create());
    notices.SetEnableShow(true);
    notices.AddMessage(MESSAGE_TYPE_ICOIN, "1", "", "", 0, 1);
    app.Run(0.5s);
    WebPage::Open("https://x/", 100);
    app.Run(0.5s);
    notices.AddMessage(MESSAGE_TYPE_DIAMOND, "2", "", "", 0, 1);
    // Unlike Hold, an open web page also suppresses the notice that had already begun: nothing is
    // visible now, and "1" is shown again before "2" once the page is closed.
    EXPECT_THAT(Watch(view, 10s), ElementsAre());
    WebPage::Close();
    EXPECT_THAT(Watch(view, 10s), ElementsAre("1", "2"));
}

TEST(BroadcastMgr, ShowsOnlyAnnouncementsOfMaintenance) {
    SignedIn player({.faster = 0});
    const auto chat = player.Join("Echo1")->RequireChatClient();
    chat->EnableChatroom();
    auto& banner = player.app.Add(BroadcastMgr::Create(chat));
    banner.Start();
    player.platform.Run([](practice::Hub& hub) {
        // The player's message is sent first, so the banner would show it first if it didn't
        // filter. The full stop within the second message becomes a line break.
        practice::Proclaim(hub, "Echo1", L"祝大家好運");
        practice::Announce(hub, L"今晚維護。請見諒", true);
    });
    ASSERT_TRUE(player.Await([&] { return !Shown(banner).empty(); }));
    EXPECT_EQ(Shown(banner), "GM公告：\n今晚維護\n請見諒");
}

}
