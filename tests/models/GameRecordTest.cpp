/*
 * Checks that the stored game records keep the newest ten, survive unreadable stored text, and are
 * separate for each number.
 */
#include "models/player/GameRecord.h"

#include <gtest/gtest.h>

#include "app/settings/UserDefault.h"
#include "tests/support/Headless.h"

namespace PvMobile {
namespace {

TEST(MahjongGameRecords, OnlyTheLastTenGamesAreKept) {
    Headless app;
    const auto store = UserDefault::Instance();
    store->set<std::string>("LumoraRecord7", "{ broken");
    // The money runs from -9 to 1, and game 0 drops out. The result is 0 for a gain, 1 for a loss
    // and 2 for neither: game 9 has 9 - 9 = 0.
    for (int game = 0; game < 11; ++game) UpdateUserGameRecord(7, "16張 " + std::to_string(game), game - 9);
    const auto games = StoredGameRecords(7).gameRecords;
    ASSERT_EQ(games.size(), 10u);
    EXPECT_EQ(std::tuple(games[0].money, games[0].results, games[0].licensing), std::tuple(-8, 1, "16張 1"));
    EXPECT_EQ(games[8].results, 2);
    EXPECT_EQ(std::tuple(games[9].money, games[9].results, games[9].licensing), std::tuple(1, 0, "16張 10"));
    EXPECT_TRUE(store->get<std::string>("LumoraRecord7", "").starts_with(R"({"AllGameRecord":{"gameRecords":[{"GameRecord":{"date":)"));
    EXPECT_TRUE(StoredGameRecords(8).gameRecords.empty());
}

}
}
