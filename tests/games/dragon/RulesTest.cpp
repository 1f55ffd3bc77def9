/*
 * Checks the rules of the dragon gate game and the decoding of its records by calling them
 * directly, without a running app. Card builds the cards for the rule tests, while Read feeds
 * literal bytes to the table decoder and yields an empty optional for refused input. Decoded
 * records are compared through their printed fields, so a renamed or reordered field fails too.
 */
#include <gmock/gmock.h>

#include "games/dragon/rules/Rules.h"
#include "games/table/wire/Decode.h"

namespace {

using namespace DragonShoot;
using testing::ElementsAre;

// Takes heights from 1 to 13. The ace is given as 1 and becomes rank 14.
CardData Card(int height, int suit = 0) { return {static_cast<CardSuit>(suit), static_cast<CardRank>(height == 1 ? 14 : height)}; }

template <class Record>
std::optional<Record> Read(std::vector<std::uint8_t> bytes) {
    return Table::CheckAndConvert<Record>({0, bytes.data(), bytes.size()});
}

TEST(DragonGateRules, EveryDealHighlightsItsPrize) {
    // The loops visit each of the 52 * 51 / 2 = 1326 pairs once, and the expected numbers add up
    // to that. Two different ranks can be dealt in 16 suit combinations, so the 12 pairs of
    // neighbouring ranks give 192, while 13 ranks * 6 pairs give 78.
    int lit[CELL_COUNT] = {};
    for (int low = 0; low < 52; ++low) {
        for (int high = low + 1; high < 52; ++high)
            ++lit[CountRegion({DealResult::Interval, {Card(low / 4 + 1, low % 4), Card(high / 4 + 1, high % 4)}})];
    }
    EXPECT_THAT(lit, ElementsAre(0, 176, 160, 144, 576, 78, 192));
    // The loops pass the smaller height first, so this covers the other order.
    EXPECT_EQ(CountRegion({DealResult::Interval, {Card(13), Card(5)}}), CELL_STRAIGHT_FLUSH);
}

TEST(DragonGateRules, TheArrowsOfAutomaticPlayCycleThroughTheRoundCounts) {
    std::vector<int> up, down;
    for (int count = NextAutoCount(0); count != 0; count = NextAutoCount(count)) up.push_back(count);
    for (int count = PreviousAutoCount(0); count != 0; count = PreviousAutoCount(count)) down.insert(down.begin(), count);
    EXPECT_THAT(up, ElementsAre(10, 30, 50, 100, 200, 500, 999, 9999));
    EXPECT_EQ(down, up);
    EXPECT_EQ(std::pair(PreviousAutoCount(29), NextAutoCount(29)), std::pair(10, 30));
}

TEST(DragonGateRules, AMultipleIsWrittenWithoutTrailingZeros) {
    const std::pair<std::uint32_t, const char*> cases[] = {{300, " X 3 倍"}, {150, " X 1.5 倍"}, {125, " X 1.25 倍"}, {105, " X 1.05 倍"}};
    for (const auto& [hundredths, text] : cases) EXPECT_EQ(MultipleText(hundredths), text);
}

TEST(DragonGateWire, RecordsAreReadFromBytesAndInvalidIndexesAreRefused) {
    // Numbers are little-endian and lists start with a two-byte length. Two bets follow here, so
    // base index 1 is valid and 2 is refused.
    const auto setting = [](std::uint8_t baseIndex) {
        return Read<ArcadeSetting>(
            {baseIndex, 5, 0, 0, 0, 2, 0, 0, 0, 100, 0, 0, 0, 1, 0, 13, 150, 0, 0, 0, 2, 0, 10, 0, 0, 0, 50, 0, 0, 0});
    };
    EXPECT_EQ(Velkor::PrintFields(setting(1).value()),
              "{baseIndex=1, betCountLimit=5, doubleMultiple=2, crashRate=100, regionRates=[{region=13, rate=150}], bets=[10, 50]}");
    EXPECT_EQ(Velkor::PrintFields(Read<ArcadeGameResult>({2, 44, 1, 0, 0, 255, 255, 255, 255, 3, 14, 4}).value()),
              "{result=2, moneyChange=300, refund=-1, lastCardSuit=3, lastCardRank=14, flushType=4}");
    EXPECT_EQ(Velkor::PrintFields(Read<FlushFeverSetting>({1, 9, 0, 0, 0, 2, 0, 0, 0}).value()), "{enabled=true, maxBet=9, minBet=2}");

    EXPECT_FALSE(setting(2));
    EXPECT_TRUE(Read<ArcadeDealResult>({0, 0, 0}));
    EXPECT_FALSE(Read<ArcadeDealResult>({1, 1, 0, 2, 9}));
    EXPECT_TRUE(Read<BonusPlayerData>({0, 0, 0, 0, 1, 0, 4, 2, 9}));
    EXPECT_FALSE(Read<BonusPlayerData>({0, 0, 0, 0, 1, 0, 5, 2, 9}));
}

}
