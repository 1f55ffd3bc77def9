/*
 * Builds single Big Two views over a lobby, feeds them made-up data by hand and checks by node
 * name or shown text what the player would see. No table is joined, so the tests play the part of
 * the code that would otherwise pass results, ranks and cards to the views. Views stay on the
 * screen until they are removed, and the clock moves when the test calls Run, so fades and scaling
 * need a Run before they are looked at.
 */
#include <gmock/gmock.h>

#include "games/ruv2/room/Ruv2LayerCell.h"
#include "games/ruv2/views/HandCardMgr.h"
#include "games/ruv2/views/PlayerInformation.h"
#include "games/ruv2/views/TableSigns.h"
#include "games/ruv2/views/results/ResultPanel.h"
#include "models/wire/player/TitleRecords.h"
#include "tests/games/ruv2/Hands.h"
#include "tests/support/InLobby.h"
#include "tests/support/Shown.h"

namespace Ruv2 {
namespace {

using namespace std::chrono_literals;

TEST(BigTwoResult, RanksGoByAccountAndALevelShowsUpToFourAwards) {
    InLobby screen({.user = ""});
    const GameResultInfo result{
        0, {{{1, L"安娜", 30, 500}, {2, L"暱稱一共七個字", 10, -300}, {3, L"小美", 10, 100}, {4, L"阿土伯", 10, -300}}}};
    // The two lists hold the ranks before and after the round, as pairs of account and rank.
    // Account 1 is missing and then 7th, 2 goes from 5 to 0 (out of the ranking), 3 stays 9th and
    // 4 falls from 3 to 8. The lists are in different orders on purpose: pairing them by position
    // would give three falls instead of two.
    const RankResultData ranks{true, {{4, 3}, {3, 9}, {2, 5}}, {{1, 7}, {2, 0}, {3, 9}, {4, 8}}};
    const std::vector<Pv2::LevelAward> awards = {
        {"00020001", L"ｉ幣", 5000}, {"01010009", L"幸運草", 1}, {"00020002", L"鑽石", 20}, {"?", L"", 3}, {"00020001", L"ｉ幣", 7}};
    for (std::size_t count = 0; count <= awards.size(); ++count) {
        ResultPanel& panel = screen.app.Add(ResultPanel::Create(), 1000);
        panel.ShowResult(result, 1, ranks, false);
        // Walks the panel's nodes anew at each call, so the same helper serves before and after
        // the level-up view opens.
        const auto named = [&](const char* name) { return std::ranges::count(screen.Nodes(&panel), name, &engine::Node::Name); };
        EXPECT_EQ(std::pair(named("rankUp"), named("rankDown")), std::pair(1L, 2L))
            << "one player has entered the ranking, one has dropped out of it, and one has fallen";
        EXPECT_TRUE(screen.Shows("+10")) << "a player who isn't in the ranking any more must see their experience instead";

        // The extra title entry must not appear among the nodes named award. With count 3 the list
        // has four entries but three such nodes, and with count 5 it has six entries and four
        // nodes.
        Pv2::LevelAwardInfo level{static_cast<std::uint8_t>(10 + 10 * count), {awards.begin(), awards.begin() + count}};
        level.awards.push_back({"title", L"", 1});
        panel.ShowLevelUp(level);
        screen.Run(1s);
        screen.Picture("level" + std::to_string(count));
        EXPECT_EQ(named("award"), std::min<long>(count, 4));
        screen.app.Tap({568, 57});
        EXPECT_FALSE(panel.IsLeaveSelected()) << "a tap on the hidden button must not choose to leave";
        // Otherwise the +10 of this panel could satisfy the check on the next one.
        panel.RemoveFromParent();
    }
}

TEST(BigTwoViews, RankArrowsAndTitlesAppearAndRoomsReactToAPress) {
    InLobby screen({.user = ""});
    RoundInfo& table = screen.app.Add(RoundInfo::Create(), 1000);
    table.UpdateRoundInfo("競賽廳", 8);
    unsigned round = 0;
    // Smaller ranks are better, so going from 5 to 3 shows rankUp. The 7 that follows a 0 must
    // show rankDown.
    for (const auto& [rank, arrow] : {std::pair(5, ""), {3, "rankUp"}, {3, ""}, {0, ""}, {7, "rankDown"}}) {
        table.UpdateRound(++round, RoundInfo::ROUND_CONTEST);
        table.UpdateRoundRank(round, rank, "競賽廳");
        for (const std::string name : {"rankUp", "rankDown"}) EXPECT_EQ(screen.Find(name) != nullptr, name == arrow) << round;
    }
    screen.Run(0.5s);
    screen.Picture("rankDown");

    PlayerInformation& seats = screen.app.Add(PlayerInformation::Create({}), 1000);
    // Account 3 earns its title from its first level, 20, and account 4 from the later update to
    // 30. Account 1 is updated too, but 4 is too low for a title. The update lists account 4
    // first, so it has to find seats by account.
    seats.Initialize({{{.accountId = 1, .level = 3}, {.accountId = 2, .level = 3}, {.accountId = 3, .level = 20}, {.accountId = 4}}}, {});
    seats.UpdateTitle({{4, 30}, {1, 4}});
    const auto showsTitle = [&] {
        std::vector<bool> bySeat;
        for (const auto& node : seats.Children()) {
            if (node->Name() == "infoBox") bySeat.push_back(test::Shown(*node, "title") && !test::Shown(*node, "level"));
        }
        return bySeat;
    };
    EXPECT_THAT(showsTitle(), testing::ElementsAre(false, false, true, true));
    screen.Run(1s);
    screen.Picture("titles");

    HandCardMgr& hand = screen.app.Add(HandCardMgr::Create(nullptr), 1000);
    hand.AddCards(CardsOf("3C 4D"));
    hand.SelectedCards({1});
    hand.ForceReset();
    EXPECT_FALSE(hand.IsSelectedCard() || hand.IsHandCardMoving());

    // A press shrinks the content of a selectable room and leaves the other at full size. The
    // entry is kept here to read the scale of its node afterwards.
    for (const bool isSelectable : {false, true}) {
        const Ruv2LayerCellEntry entry{isSelectable, engine::Node::Create(), {100, 50}};
        screen.app.Add(Ruv2LayerCell::Create(entry)).Selected();
        screen.Run(0.1s);
        EXPECT_EQ(entry.content->ScaleX() < 1, isSelectable);
    }
}

}
}
