/*
 * Plays mahjong in a room where friends meet by table number, with ana on the real screen and bob
 * as a second player who exists only as commands. On ana's ticks, bob's queues are emptied: his
 * commands go to the room and the room's commands go to his ScreenlessPlayer. Each test sets up
 * hands, delays or faults before the friends page opens, since a later change could miss the
 * moment it is meant for. Then it steers both sides and checks what ana sees when the other player
 * continues, waits or disappears.
 */
#include <gmock/gmock.h>

#include "app/gateway/ServerTime.h"
#include "core/text/Unicode.h"
#include "engine/scenes/FlickAnimation.h"
#include "engine/text/Label.h"
#include "engine/widgets/EditBox.h"
#include "games/mahjong/views/hud/EmotionIconGameLayer.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/TableProperty.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/services/mall/Mall.h"
#include "tests/games/mahjong/dealer/ScreenlessPlayer.h"
#include "tests/games/mahjong/stage/AtTable.h"

namespace {

using namespace LumoMJ;
using namespace test;
using practice::Message;

// Serves as ana's theme and as the hub's room name. Both must be the same, or bob would sit in
// another room and EndGames would end nothing at ana's table.
constexpr char kRoom[] = "MJ_Friends";
// Ana's 16 tiles lack only 1s or 4s beside 23s. As banker she draws first, so the 1s offers her
// the win before anyone else moves.
const std::string kAnaWinsAtOnce = "dice: 123; banker: me; me: 123m 456m 789m 123p 55z 23s; draws: 1s";

/// The player "bob", who plays in the same room without a screen or a network.
class Friend {
public:
    // Ana must outlive the friend, because the destructor still uses her platform. Bob joins the
    // room first, since his seat can be looked up only afterwards.
    explicit Friend(AtTable& ana) : m_platform(ana.platform) {
        m_platform.Run([&](practice::Hub& hub) {
            practice::Player& bob = hub.GetPlayer("bob");
            m_room = &hub.GetRoom(kRoom);
            bob.Join(m_room, kRoom);
            m_seat = bob.FindSeat(*m_room);
            // Both callbacks only store the command. Act handles it later, so nothing is answered
            // in the middle of the room's or the player's own work.
            m_seat->listener = [this](const Message& command) { m_inbox.push_back(command); };
            player.emplace(bob.account.id, [this](const Message& command) { m_outbox.push_back(command); });
        });
        ana.onTick = [this] { Act(); };
    }
    ~Friend() { LoseLink(); }

    // Acts at once instead of waiting for ana's next tick, so a test can read the room's answer
    // with player->Last on the following line.
    void Send(const Message& command) {
        m_outbox.push_back(command);
        Act();
    }
    // Clears m_seat before the drop, so a second call does nothing. The destructor relies on this
    // after a test has already cut the link.
    void LoseLink() {
        m_platform.Run([this](practice::Hub&) {
            if (practice::Seat* seat = std::exchange(m_seat, nullptr)) seat->player.Drop(*seat);
        });
    }

    // Empty until the constructor has found bob's account, whose id the player needs. It stays
    // readable after the link is lost.
    std::optional<ScreenlessPlayer> player;

private:
    void Act() {
        m_platform.Run([this](practice::Hub&) {
            // One round can cause the next: an answer of the player fills m_outbox, and the room's
            // reaction fills m_inbox. The loop ends when both are empty or the seat is gone.
            while (m_seat && !(m_inbox.empty() && m_outbox.empty())) {
                // The exchange empties the queue before the loop starts, so commands that arrive
                // meanwhile go into a fresh vector and don't disturb the iteration.
                for (const Message& command : std::exchange(m_outbox, {})) m_room->OnCommand(*m_seat, command);
                for (const Message& command : std::exchange(m_inbox, {})) player->Hear(command);
                player->Act();
            }
        });
    }

    practice::Platform& m_platform;
    practice::Room* m_room = nullptr;
    practice::Seat* m_seat = nullptr;
    std::vector<Message> m_inbox, m_outbox;
};

// The games are told to end while the win is still only offered. The hand that ana then wins is
// the last one, and the final result follows it.
void WinTheLastHand(AtTable& ana) {
    ana.UntilOffered(MENU_HU);
    ana.platform.EndGames(kRoom);
    ana.Press(MENU_HU);
}

void OpenFriendsPage(AtTable& ana) {
    ana.Open(PvMobile::LOBBY_LAYER_FRIEND_THEME);
    ana.Pass(1s);  // the page requests the room list
}

// Needs the friends page to be open. Bob becomes the table's owner and ana his guest, who types
// the key from the room's answer as the table's number.
void EnterTableOf(Friend& owner, AtTable& ana) {
    owner.Send(Message::Of(Mj::ClientCode::OpenFriendTable, Mj::FriendStakes{100, 20, 1}));
    const auto opened = owner.player->Last<Mj::FriendTableAnswer>(Mj::ServerCode::FriendTableOpened);
    static_cast<engine::EditBox*>(ana.Find("tableNumber"))->SetText(std::to_string(opened.key));
    ana.Tap("enterTable");
}

TEST(MahjongAmongFriends, PlayerOpensATablePlaysAgainAndSeesAFriendLoseTheLink) {
    AtTable ana(kRoom, R"("botArrival": 3000, "firstBot": 3000)");
    Friend bob(ana);
    PvMobile::ServerTime::Instance()->SetTime(ana.platform.Now());  // the table counts a prop's remaining time by this clock
    ana.platform.Run([](practice::Hub& hub) {
        hub.Find<practice::Mall>()->Grant(hub.GetPlayer("ana"), practice::Mall::Prop, 3, 7);
        hub.Find<practice::Mall>()->Grant(hub.GetPlayer("bob"), practice::Mall::Prop, 4, 1);
    });
    // One hand for each of the two games, as WinTheLastHand ends a game after a single hand.
    for (int game = 0; game < 2; ++game) ana.Lay(kAnaWinsAtOnce);
    OpenFriendsPage(ana);
    ana.Tap("openTable");
    ana.Until("the table's number", [&] { return ana.Find("number"); });
    const std::string number = static_cast<engine::Label*>(ana.Find("number"))->Text();
    // The label must have a space before the number, or substr throws. std::stoul skips the space
    // itself.
    bob.Send(Message::Of(Mj::ClientCode::EnterFriendTable,
                         Mj::RoomKey{static_cast<std::uint32_t>(std::stoul(number.substr(number.find(' '))))}));
    const auto names = bob.player->Last<Mj::FriendNames>(Mj::ServerCode::FriendNames).names;
    ana.Until("bob's name", [&] { return ana.Shows(Velkor::NarrowString(names.at(1))); });

    ana.Until("the table", [&] { return ana.Table() != nullptr; });
    // Full opacity means that the prop has finished fading in, so the picture doesn't catch it
    // halfway.
    ana.Until("ana's prop", [&] { return ana.Find("prop0") && ana.Find("prop0")->Opacity() == 255; });
    EXPECT_TRUE(ana.Shows("胡牌即+1台") && ana.Find("prop" + std::to_string(Player[GetPlayerIndex(bob.player->id)].view)));
    ana.Picture("friends, props");
    ana.UntilOffered(MENU_HU);
    EXPECT_FALSE(ana.Find("WaitJoinLayer"));
    ana.Tap("prop0");
    const auto timeLeft = ana.Texts(ana.Table()->getTableProperty());
    // Seven days are 7 * 24 * 60 = 10080 minutes. The prefix 1007 accepts 10070 to 10079, so up to
    // ten minutes may have passed since the grant.
    EXPECT_THAT(timeLeft, testing::Contains(testing::StartsWith("1007"))) << "the prop must have nearly seven days left, shown in minutes";
    ana.Until("the prop's remaining time to change", [&] { return ana.Texts(ana.Table()->getTableProperty()) != timeLeft; }, 2s);

    bob.Send(Message::Of(Mj::ClientCode::Emote, Tw16::MjClientEmote{bob.player->id, 2}));
    ana.Until("bob's emote", [&] { return !ana.All<engine::FlickAnimation>(ana.Table()->getEmoteLayer()).empty(); }, 2s);
    ana.TapButton(ana.Table()->getGameItem(), GameItem::Emoticon);
    ana.Pass(400ms);
    ana.Picture("friends, emotes");
    ana.Tap("emote3");
    ana.Until("ana's emote to reach bob", [&] { return bob.player->Count(Mj::ServerCode::Emote) == 1; }, 2s);
    WinTheLastHand(ana);
    ana.UntilResult();
    ana.Picture("friends, result with props");
    EXPECT_TRUE(ana.ResultSays("財神錢袋 贈 20 "));
    ana.PlayToFinalResult();
    ana.Picture("friends, final result");

    bob.Send(Message::Of(Mj::ClientCode::Continue, PvMobile::tagRequest{1}));
    ASSERT_TRUE(ana.TapButton(ana.Table()->getFinalResultLayer(), FinalResultLayer::Continue));
    ana.UntilOffered(MENU_HU);
    bob.LoseLink();
    // The marks are numbered by place on ana's screen, not by seat at the server, so bob's id is
    // first turned into his view.
    const std::string mark = "offline" + std::to_string(Player[GetPlayerIndex(bob.player->id)].view);
    ana.Until("the mark of bob's lost connection", [&] { return ana.Find(mark); }, 2s);
    ana.Picture("friends, lost link");
    WinTheLastHand(ana);
    ana.PlayToFinalResult();
    ana.Picture("friends, final result with a lost link");
    ana.Leave();
    EXPECT_EQ(ana.PageType(), PvMobile::LOBBY_LAYER_FRIEND_THEME);
}

TEST(MahjongAmongFriends, ALostListOfRoomsIsAskedForAgainByTheNextTap) {
    AtTable ana(kRoom, "");
    // Must be set before the page opens, because it swallows the request that the page sends by
    // itself. The number can appear only if the tap asks again.
    ana.platform.Fault({.kind = practice::Fault::Ignore, .command = Pv2::U2B_FIND_THEMES});
    OpenFriendsPage(ana);
    ana.Tap("openTable");
    ana.Until("the table's number", [&] { return ana.Find("number"); }, 5s);
}

TEST(MahjongAmongFriends, AGuestFollowsTheOwnerIntoTheNextGameAndOutOfTheRoom) {
    AtTable ana(kRoom, R"("botArrival": 3000, "firstBot": 3000)");
    Friend bob(ana);
    for (int game = 0; game < 2; ++game) ana.Lay(kAnaWinsAtOnce);
    OpenFriendsPage(ana);
    EnterTableOf(bob, ana);
    ana.Until("the table", [&] { return ana.Table() != nullptr; });

    // The owner chooses to play again while the guest still sees the round's result. The guest must be asked all the same.
    WinTheLastHand(ana);
    ana.UntilResult();
    // Bob owns this table, so his answer decides whether there is a second game. It arrives before
    // ana has reached the final result.
    bob.Send(Message::Of(Mj::ClientCode::Continue, PvMobile::tagRequest{1}));
    ana.PlayToFinalResult();
    ASSERT_TRUE(ana.TapButton(ana.Table()->getFinalResultLayer(), FinalResultLayer::Continue));
    WinTheLastHand(ana);
    ana.PlayToFinalResult();

    // This time bob hasn't answered, so ana's own choice only makes her wait. His lost link then
    // ends the wait.
    ASSERT_TRUE(ana.TapButton(ana.Table()->getFinalResultLayer(), FinalResultLayer::Continue));
    EXPECT_TRUE(ana.Shows("等待桌長選擇中"));
    ana.Pass(400ms);
    ana.Picture("friends, waiting for the owner");
    bob.LoseLink();
    EXPECT_EQ(ana.AnswerBox(), "桌長離桌\n退回到大廳");
    EXPECT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_FRIEND_THEME));
}

// The owner may be in another app and never answer.
TEST(MahjongAmongFriends, AGuestWhoWaitsForTheOwnersAnswerMayLeave) {
    AtTable ana(kRoom, R"("botArrival": 3000, "firstBot": 3000)");
    Friend bob(ana);
    ana.Lay(kAnaWinsAtOnce);
    OpenFriendsPage(ana);
    EnterTableOf(bob, ana);
    ana.Until("the table", [&] { return ana.Table() != nullptr; });
    WinTheLastHand(ana);
    ana.PlayToFinalResult();
    ASSERT_TRUE(ana.TapButton(ana.Table()->getFinalResultLayer(), FinalResultLayer::Continue));
    ana.Pass(1s);
    ana.Picture("friends, waiting for the owner");
    ana.Tap("leaveGame");
    EXPECT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_FRIEND_THEME));
}

TEST(MahjongAmongFriends, AGuestReadsThatTheOwnerHasLeftBeforeTheGame) {
    // The bots come so late that the game can't start before bob leaves.
    AtTable ana(kRoom, R"("botArrival": 600000, "firstBot": 600000)");
    Friend bob(ana);
    OpenFriendsPage(ana);
    EnterTableOf(bob, ana);
    ana.Until("the table's number", [&] { return ana.Find("number"); });
    bob.LoseLink();
    EXPECT_THAT(ana.AnswerBox(), testing::HasSubstr("桌長已離開"));
    // Leaves time for a second box to appear. The notice must come once and leave ana on the
    // friends page.
    ana.Pass(1s);
    EXPECT_FALSE(ana.HasBox());
    EXPECT_TRUE(ana.Find("openTable"));
}

}
