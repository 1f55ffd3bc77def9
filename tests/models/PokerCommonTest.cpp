/*
 * Exercises free functions on hand-made data, without a manager or a platform. Contest conditions
 * are matched against one list of stakes, a level is turned into a percentage, and awards are
 * sorted before their texts are built.
 */
#include "models/PokerCommon.h"

#include "net/records/UserRecords.h"

using namespace Pv2;
using namespace Pv2::Poker::PokerCommon;

TEST(PokerCommon, ContestAdmitsTheStakesBetweenItsLimits) {
    const std::vector<int> stakes = {50, 100, 200, 400};
    const struct {
        // Least and most stake of each condition. A most of 0 sets no upper limit for
        // IsContestScore, so {100, 0} admits 200, yet no stake of the list is kept and the text
        // shows the range of the whole list.
        std::vector<std::pair<unsigned, unsigned>> bounds;
        bool admits200;
        std::vector<int> kept;
        const char* text;
    } cases[] = {
        {{}, false, {}, ""},
        {{{0, 0}}, true, stakes, "50~400"},
        {{{100, 0}}, true, {}, "50~400"},
        {{{100, 100}}, false, {100}, "100"},
        {{{400, 500}, {100, 200}}, true, {100, 200, 400}, "100~500"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        std::vector<ConditionData> conditions;
        for (const auto& [least, most] : c.bounds) conditions.push_back({least, most, 0, {}, 0});
        EXPECT_EQ(IsContestScore(200, conditions), c.admits200);
        // A stake of 0 is admitted as soon as there is any condition, even one that starts at 100.
        EXPECT_EQ(IsContestScore(0, conditions), !conditions.empty());
        EXPECT_EQ(GetContestThemeScores(conditions, stakes), c.kept);
        EXPECT_EQ(CalculateContestScore(conditions, stakes), c.text);
    }
}

TEST(PokerCommon, OnlyLevelsTwoToFiveHaveAPercentage) {
    const ConsumeScoreSetting setting{2, {110, 120, 130, 140}};
    std::vector<int> percents;
    // The four percentages belong to levels 2 to 5, so level 3 gives the second one, 120.
    for (unsigned level = 0; level < 8; ++level) percents.push_back(GetConsumeLevelPercent(setting, ContestRecharge(), level));
    EXPECT_THAT(percents, testing::ElementsAre(100, 100, 110, 120, 130, 140, 100, 100));
}

TEST(PokerCommon, AwardsAreSortedByRankAndValueAndAnInvalidCodeIsShownAsAGift) {
    std::vector<ExAwardData> awards = {
        {2, 0, "00040001", L"d", 1}, {1, 0, "nonsense", L"c", 2}, {1, 0, "00020001", L"b", 3}, {1, 0, "00020002", L"a", 4}};
    SortExAward(awards);
    std::vector<std::string> texts;
    for (const ExAwardData& award : awards) texts.push_back(GetCommonAwardString(award.prizeCode, award.name, award.count));
    // Rank 1 comes first, and within it 00020002, then 00020001, then the code that cannot be
    // read.
    EXPECT_THAT(texts, testing::ElementsAre("a\n4", "b\n3", "cX2", "dX1"));
    EXPECT_THAT(GetAwardImageName("nonsense"), testing::EndsWith("Gift.png"));
}
