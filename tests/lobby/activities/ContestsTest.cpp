/*
 * Plays the contest pages of the thirteen-card lobby against the practice platform: the cards, the
 * detail page, joining, and the end of contests or of their service. A test hands its contests to
 * InLobby as JSON, opens the cards with OpenCards, and then acts both as the player, by taps, and
 * as the platform, by ending contests, closing rooms or moving the clock. The app takes in such
 * changes while `Run` or `Await` lets it proceed. Cards reads the list for comparison, and
 * AskedStake catches the room that a join event carries.
 */
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "lobby/contests/ContestCell.h"
#include "lobby/contests/ContestDetailPanel.h"
#include "lobby/contests/ContestRankPanel.h"
#include "lobby/contests/ContestRows.h"
#include "lobby/rooms/GameOptionCell.h"
#include "lobby/rooms/ThemeRecords.h"
#include "models/PokerServiceManager.h"
#include "models/contests/PassMessageModel.h"
#include "practice/Hub.h"
#include "practice/services/contests/ContestService.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"
#include "ui/lists/BaseTableView.h"

namespace {

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::Contains, testing::ElementsAre, testing::HasSubstr;

// P13Game_3 has the stakes 20 and 50. P13Game_4 is too dear for all accounts except `vip`.
constexpr char kContests[] = R"({"contests": {"list!": [
    {"name": "太貴賽", "theme": "P13Game_4", "ends": 50},
    {"name": "長跑賽", "theme": "P13Game_3", "ends": 3000},
    {"name": "短跑賽", "theme": "P13Game_1", "ends": 30, "hasHeadline": false},
    {"name": "明日賽", "theme": "P13Game_2", "begins": 1440, "ends": 4320}]}})";

// A failed ASSERT in this helper leaves only the helper. The calling test goes on and fails at a
// later check.
void OpenCards(InLobby& player) {
    player.Open(LOBBY_LAYER_POKER_13);
    ASSERT_TRUE(player.Await([&] {  // the contests come after the rooms
        // Find may return null while the list is still being built. The cast passes null on, so
        // the condition just stays false and the wait continues.
        const auto* option = dynamic_cast<GameOptionCell*>(player.Find("optionContests"));
        return option && option->IsOpen();
    }));
    player.Tap("optionContests");
    ASSERT_TRUE(player.AwaitText("競賽資訊"));
}

/// Returns the names on the contests' cards, including those outside the view.
std::vector<std::wstring> Cards(InLobby& player) {
    std::vector<std::wstring> names;
    for (const BaseTableView* table : player.All<BaseTableView>()) {
        // Going through the table's own cells keeps the order of the list, which lets a test check
        // the sorting. Cells of other kinds are skipped.
        for (const auto& cell : table->Cells()) {
            if (const auto* card = dynamic_cast<ContestCell*>(cell.Get())) names.push_back(card->getPreRankingInfo().rankingInfo.name);
        }
    }
    return names;
}

void TapOnFirstCard(InLobby& player, const char* button) {
    // The first card is the one with index 0, whatever its place in the result of All. Without
    // such a card nothing is tapped.
    for (ContestCell* card : player.All<ContestCell>()) {
        if (card->getIndex() == 0) return player.Tap(*card->Need(button));
    }
}

/// The stake of the room that the lobby is asked to join.
struct AskedStake {
    // The listener writes through `this`, so the object must stay where it was created. The event
    // has to carry a ThemeHolder, because the reference cast throws std::bad_cast for another kind
    // of node.
    explicit AskedStake(engine::Event<engine::Node*> event)
        : subscription(engine::Events::Listen(
              event, [this](engine::Node* node) { stake = dynamic_cast<ThemeHolder&>(*node).getThemeData().score; })) {}
    // Stays 0 until the event comes. It is declared before the subscription, so it is initialised
    // before the listener can write to it and outlives the listener.
    int stake = 0;
    engine::Subscription subscription;
};

TEST(ContestPages, CardsAreSortedAndDisappearWhenTheirContestIsOver) {
    InLobby player({.changes = kContests});
    OpenCards(player);
    // Three of the four contests get a card, because 明日賽 begins only after 1440 minutes. The
    // result isn't checked here, since the comparison of the names below fails as well if a card
    // is missing.
    player.Await([&] { return Cards(player).size() == 3; });  // the cards appear one by one
    player.Run(1s);
    player.Picture("contest-cards");
    // The contest that ends after 30 minutes stands before the one that ends after 3000. 太貴賽 ends
    // after 50, but comes last because its room is too dear for this player.
    EXPECT_THAT(Cards(player), ElementsAre(L"短跑賽", L"長跑賽", L"太貴賽"));
    EXPECT_FALSE(player.Shows("金額不足"));

    player.host.TakeCalls();
    TapOnFirstCard(player, "contestNews");
    player.Run(0.2s);
    EXPECT_THAT(player.host.TakeCalls(), Contains(HasSubstr("FullScreen")));

    const ContestPanel& first = *player.All<ContestPanel>().front();
    const Velkor::TimeSpan left = first.getData().rankingInfo.endTime - player.platform.Now();
    EXPECT_NEAR(first.GetRemainTime().TotalSeconds(), left.TotalSeconds(), 2);
    // Two contests now end in different ways: the platform ends the one in P13Game_3 at once, and
    // the first card runs out about four seconds later. The number of cards falls from 3 to 2, and
    // then to 1 within the six seconds allowed.
    player.platform.Forward(left - 4s);
    player.platform.EndContests("P13Game_3");
    EXPECT_TRUE(player.Await([&] { return Cards(player).size() == 2; }));
    EXPECT_TRUE(player.Await([&] { return Cards(player).size() == 1; }, 6s));
    // Only the contest that is too dear is left, so the lack of money now comes into view.
    EXPECT_TRUE(player.AwaitText("金額不足"));
    player.Picture("contest-too-dear");
}

TEST(ContestPages, ClosedRoomEndsOnlyItsEarliestContest) {
    InLobby player({.changes = R"({"contests": {"list!": [
        {"name": "三", "theme": "P13Game_3", "ends": 3000},
        {"name": "一", "theme": "P13Game_3", "ends": 10},
        {"name": "二", "theme": "P13Game_3", "ends": 20},
        {"name": "未", "theme": "P13Game_3", "begins": 15, "ends": 30}]}})"});
    OpenCards(player);
    const auto has = [&](std::initializer_list<const wchar_t*> names) {
        // Compares without regard to order, because this test is about which contests remain.
        return player.Await([&] { return std::ranges::is_permutation(Cards(player), names); }, 5s);
    };
    // Reports the room as closed without ending a contest on the platform. The notice names only
    // the room, so the app has to work out which of the room's contests is over.
    const auto endOneEarly = [](practice::Hub& hub) {
        const Pv2::ThemeStatNotify notice{hub.GetRoom("P13Game_3").GetTheme().id, Pv2::ThemeStatNotify::kClosed};
        hub.Find<practice::ContestService>()->Push(practice::Message::Of(Pv2::ContestCode::ThemeState, notice));
    };
    EXPECT_TRUE(has({L"一", L"二", L"三"}));
    practice::Lag::Set(1000, 1000);  // so that the app's clock ends the first contest before the platform's message arrives
    player.platform.Forward(10min - 4s);
    player.Run(8s);
    // The platform's late message about 一 must not be counted against 二, which has become the
    // earliest contest by then.
    EXPECT_TRUE(has({L"二", L"三"}));
    // The clock stands shortly after 10 minutes. Of the two cards, 二 ends at 20 and 三 at 3000, so
    // the notice has to remove 二.
    player.platform.Run(endOneEarly);
    player.Run(3s);
    EXPECT_TRUE(has({L"三"}));
}

// The platform reports the closed rooms of all games, even while the app is waiting for a new list after a game.
TEST(ContestPages, ClosedRoomOfAnotherContestChangesNothing) {
    InLobby player({.changes = R"({"contests": {"list!": [{"name": "長跑賽", "theme": "P13Game_3", "ends": 3000}]}})"});
    OpenCards(player);
    // Kept to compare addresses later: the card itself has to survive, not merely be replaced by
    // an equal one.
    const ContestCell* card = player.All<ContestCell>().at(0);
    const auto closeAnother = [](practice::Hub& hub) {
        const Pv2::ThemeStatNotify notice{hub.GetRoom("P13Game_1").GetTheme().id, Pv2::ThemeStatNotify::kClosed};
        hub.Find<practice::ContestService>()->Push(practice::Message::Of(Pv2::ContestCode::ThemeState, notice));
    };
    player.platform.Run(closeAnother);
    player.Run(2s);
    EXPECT_THAT(player.All<ContestCell>(), ElementsAre(card));

    // The second notice takes a second to arrive, but the player leaves the game after half a
    // second. It therefore reaches the app while the new list is still on its way.
    practice::Lag::Set(1000, 1000);
    player.platform.Run(closeAnother);
    player.Run(500ms);
    engine::Events::Send(LobbyEvent::kLeftGame);
    player.Run(5s);
    EXPECT_NE(dynamic_cast<GameOptionCell&>(*player.Find("optionContests")).GetCellState(), GameOptionCell::CELL_DISABLED);
    EXPECT_EQ(player.All<ContestCell>().size(), 1u);
}

// P13Game_3 has the stakes 20 and 50, so a minimum of 20 leaves both to choose from.
constexpr char kTwoStakes[] = R"({"contests": {"list!": [{"name": "長跑賽", "theme": "P13Game_3", "minStake": 20}]}})";

TEST(ContestPages, TheDetailShowsItsTabsAndStartsAtTheChosenStake) {
    InLobby player({.changes = kTwoStakes});
    OpenCards(player);
    player.Tap("contestInfo");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_CONTEST_DETAIL));
    player.Picture("contest-play");

    player.TapText("即時排名");
    ASSERT_TRUE(player.AwaitText("暱稱"));
    player.Run(1s);
    player.Picture("contest-rank");
    player.TapText("排名獎勵");
    EXPECT_TRUE(player.Await([&] { return !player.All<ContestAwardCell>().empty(); }));
    // The rows of the ranking must be gone once the awards are shown, since both use the same
    // page.
    EXPECT_TRUE(player.All<ContestRankCell>().empty());
    player.Picture("contest-awards");
    static_cast<ContestDetailPanel*>(player.Page())->SelectItem(ContestDetailPanel::TAB_CONDITION);
    player.Picture("contest-conditions");

    player.TapText("競賽入口");
    const auto stake = [&] { return std::stoi(static_cast<engine::Label*>(player.Find("stake"))->Text()); };
    const int first = stake();
    // Down moves on to the higher stake here, from 20 to 50, and up moves back.
    player.Tap("stakeDown");
    const int last = stake();
    EXPECT_GT(last, first);
    player.Tap("stakeUp");
    EXPECT_EQ(stake(), first);
    player.Tap("stakeUp");

    // A player who can't pay gets an offer of coins. Its button "更多" (more) sends this event.
    engine::Events::Send(LobbyEvent::kDeposit);
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_DEPOSIT));
    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_CONTEST_DETAIL));
    // Up led from the last stake to the first above. That the contest now starts with the last
    // stake shows two things: the page began at the first stake again after the return, and up
    // goes round from there to the last.
    player.Tap("stakeUp");

    // Has to exist before the tap, because the event is sent during it and the stake is read right
    // afterwards.
    const AskedStake asked(LobbyEvent::kContestPlay);
    player.Tap("contestStart");
    EXPECT_EQ(asked.stake, last);
    ASSERT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::ThirteenCards); }));

    // This result has to come back as the player's score of 40000, together with rank 2, when the
    // detail is opened again below.
    player.platform.ReportRound("ana", "P13Game_3", 50, 40000);
    player.Run(1s);
    player.user.Leave(GameClient::ThirteenCards);
    ASSERT_TRUE(player.Await([&] { return !player.user.IsJoined(GameClient::ThirteenCards) && player.Find("optionContests"); }));
    player.Run(2s);
    // The contests are loaded anew after a game. Opening the detail before the model has finished
    // could show the earlier ranking.
    ASSERT_TRUE(player.Await([] { return Pv2::PokerServiceManager::Instance()->GetPassMessageModel()->IsFinished(); }));
    player.Tap("optionContests");
    player.Tap("contestInfo");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_CONTEST_DETAIL));
    EXPECT_THAT(player.Texts(), testing::IsSupersetOf({"2", "40000"})) << "the player's rank and score";
}

TEST(ContestPages, FinishedContestCannotBeJoined) {
    InLobby player({.changes = kTwoStakes});
    OpenCards(player);
    player.Tap("contestInfo");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_CONTEST_DETAIL));
    player.platform.EndContests("P13Game_3");
    player.Run(1s);
    // The detail page stays open after the end of its contest, so the refusal has to come at this
    // tap.
    player.Tap("contestStart");
    EXPECT_EQ(player.AnswerBox(), "這場競賽已經結束。");
    EXPECT_FALSE(player.user.IsJoined(GameClient::ThirteenCards));
}

TEST(ContestPages, EndOfTheLastContestLeadsBackToTheRooms) {
    InLobby player({.changes = kTwoStakes});
    OpenCards(player);
    player.platform.EndContests("P13Game_3");
    EXPECT_TRUE(player.Await([&] { return player.Find("room0"); }, 5s));
    player.platform.Pay("ana", 1);  // when the money changes, the room list is built again
    player.Run(2s);
    // The rebuilt list must neither open the contests' entry again nor lose the rooms.
    EXPECT_EQ(dynamic_cast<GameOptionCell&>(*player.Find("optionContests")).GetCellState(), GameOptionCell::CELL_DISABLED);
    EXPECT_TRUE(player.Find("room0"));
}

// The contests' service is away when the room list opens, or goes away before it has sent everything.
TEST(ContestPages, ContestsAreRequestedAgainWhenTheirServiceReturns) {
    for (const bool isAwayBefore : {true, false}) {
        SCOPED_TRACE(isAwayBefore);
        InLobby player({.changes = kTwoStakes});
        player.Run(2s);
        // In the first case the service is off before the list opens. In the second it is on, but
        // the answer with the conditions is disturbed, so the contests stay incomplete.
        if (isAwayBefore)
            player.platform.SwitchService(Pv2::ServiceType::Poker, false);
        else
            player.platform.FaultService({.address = {Pv2::ServiceType::Poker, 55}, .command = Pv2::ContestCode::Conditions});
        player.Open(LOBBY_LAYER_POKER_13);
        player.Run(5s);
        const auto isOpen = [&] { return dynamic_cast<GameOptionCell&>(*player.Find("optionContests")).IsOpen(); };
        EXPECT_FALSE(isOpen());
        // Needed for the second case, in which the service is still on: the return of the service
        // is what makes the app ask again.
        player.platform.SwitchService(Pv2::ServiceType::Poker, false);
        player.Run(1s);
        player.platform.SwitchService(Pv2::ServiceType::Poker, true);
        EXPECT_TRUE(player.Await([&] { return isOpen() && player.Find("stamp"); }, 20s));
    }
}

TEST(ContestPages, PlayerBelowTheMinimumIsOfferedCoins) {
    InLobby player({.changes = R"({"contests": {"list!": [{"name": "長跑賽", "theme": "P13Game_3"}]},
                                   "games": [{"name": "Zavir13", "themes": [{"name": "P13Game_3", "setting": {"minMoney": 5000}}]}]})"});
    // Pay takes a difference, so this brings the balance to exactly 3000, below the room's minimum
    // of 5000. The 64-bit signed type allows a negative amount: a balance of 100000 gives -97000,
    // where unsigned arithmetic would wrap around.
    player.platform.Pay("ana", 3000 - std::int64_t{player.Money()});
    ASSERT_TRUE(player.Await([&] { return player.Money() == 3000; }));
    OpenCards(player);
    player.Tap("contestJoin");
    EXPECT_TRUE(player.Await([&] { return player.Find("buyRecharge"); }));
}

TEST(ContestPages, TheQuickJoinTakesTheLastStakeThatTheMoneyAllows) {
    InLobby player({.changes = kTwoStakes});
    // A balance of 600 is enough for the stake of 20 but not for 50, so the join has to settle on
    // 20.
    player.platform.Pay("ana", 600 - std::int64_t{player.Money()});
    ASSERT_TRUE(player.Await([&] { return player.Money() == 600; }));
    OpenCards(player);
    const AskedStake asked(LobbyEvent::kQuickJoin);
    player.Tap("contestJoin");
    EXPECT_EQ(asked.stake, 20);
    EXPECT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::ThirteenCards); }));
}

}
