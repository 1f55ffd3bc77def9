/*
 * Checks which room is chosen for an amount of money, and which entry money is named when no room
 * fits.
 */
#include <gtest/gtest.h>

#include "games/table/rules/RoomByMoney.h"

namespace {

using Table::RoomTerms;
using Rooms = std::vector<std::optional<RoomTerms>>;

// Both limits are inclusive, and a maximum of 0 means none: 5001 still fits room 0. Of two equal
// rooms, the first wins.
TEST(RoomByMoney, ChoosesTheHighestRankThatFits) {
    const Rooms rooms = {RoomTerms{1000, 0, 1}, std::nullopt, RoomTerms{100, 5000, 2}, RoomTerms{100, 5000, 2}, RoomTerms{0, 0, 9, false}};
    const std::pair<std::uint32_t, std::optional<std::size_t>> cases[] = {{99, std::nullopt}, {100, 2}, {5000, 2}, {5001, 0}};
    for (const auto& [money, room] : cases) EXPECT_EQ(Table::RoomByMoney().Choose(rooms, money), room) << money;
}

// One object serves all visits, because the needed money depends on earlier ones. 30000 is above
// both rooms, so nothing is needed.
TEST(RoomByMoney, KeepsTheSmallestEntryMoneyUntilItIsReached) {
    const Rooms rooms = {RoomTerms{9000, 20000}, RoomTerms{.minMoney = 1000, .maxMoney = 2000, .ownMoney = 1500}};
    const std::pair<std::uint32_t, std::uint32_t> visits[] = {{30000, 0}, {3000, 9000}, {800, 1000}, {900, 1000}, {3000, 9000}};
    Table::RoomByMoney choice;
    for (const auto& [money, needed] : visits) {
        EXPECT_FALSE(choice.Choose(rooms, money));
        EXPECT_EQ(choice.NeededMoney(), needed) << money;
    }
}

}
