#include <gmock/gmock.h>

#include "games/ruv2/views/results/ResultPanel.h"
#include "models/wire/player/TitleRecords.h"
#include "tests/support/InLobby.h"

namespace Ruv2 {
namespace {

using namespace std::chrono_literals;

TEST(BigTwoResult, RanksGoByAccountAndALevelShowsUpToFourAwards) {
    InLobby screen({.user = ""});
    const GameResultInfo result{
        0, {{{1, L"安娜", 30, 500}, {2, L"暱稱一共七個字", 10, -300}, {3, L"小美", 10, 100}, {4, L"阿土伯", 10, -300}}}};
    const RankResultData ranks{true, {{4, 3}, {3, 9}, {2, 5}}, {{1, 7}, {2, 0}, {3, 9}, {4, 8}}};
    const std::vector<Pv2::LevelAward> awards = {
        {"00020001", L"ｉ幣", 5000}, {"01010009", L"幸運草", 1}, {"00020002", L"鑽石", 20}, {"?", L"", 3}, {"00020001", L"ｉ幣", 7}};
    for (std::size_t count = 0; count <= awards.size(); ++count) {
        ResultPanel& panel = screen.app.Add(ResultPanel::Create(), 1000);
        panel.ShowResult(result, 1, ranks, false);
        const auto named = [&](const char* name) { return std::ranges::count(screen.Nodes(&panel), name, &engine::Node::Name); };
        EXPECT_EQ(std::pair(named("rankUp"), named("rankDown")), std::pair(1L, 2L)) << "he has entered; one has fallen, and one out";

        Pv2::LevelAwardInfo level{static_cast<std::uint8_t>(10 + 10 * count), {awards.begin(), awards.begin() + count}};
        level.awards.push_back({"title", L"", 1});
        panel.ShowLevelUp(level);
        screen.Run(1s);
        screen.Picture("level" + std::to_string(count));
        EXPECT_EQ(named("award"), std::min<long>(count, 4));
        screen.app.Tap({568, 57});
        EXPECT_FALSE(panel.IsLeaveSelected()) << "its button is hidden";
        panel.RemoveFromParent();
    }
}

}
}
