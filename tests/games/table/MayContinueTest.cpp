#include "games/table/rules/MayContinue.h"

#include <gtest/gtest.h>

#include "lobby/rooms/ThemeRecords.h"

// The room takes stakes of 10 and 50, and asks for no least sum of its own.
TEST(MayContinue, WhoCanPayOneOfTheRoomsStakes) {
    std::vector<PvMobile::BasicThemeData> offered(2);
    for (PvMobile::BasicThemeData& entry : offered) {
        entry.themeInfo.themeName = "room";
        entry.maxMoney = 5000;
    }
    offered[0].limitMoney = 200;
    offered[1].limitMoney = 1000;
    for (const auto& [money, fits] : {std::pair(199, false), {200, true}, {4999, true}, {5000, false}})
        EXPECT_EQ(Table::FitsRoom(offered, "room", money), fits) << money;
    EXPECT_TRUE(Table::FitsRoom(offered, "unlisted", 0));
}
