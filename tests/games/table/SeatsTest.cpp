/*
 * Checks the order of the players around a table and the marks at their seats.
 */
#include <gmock/gmock.h>

#include "games/table/stage/SeatList.h"
#include "games/table/views/SeatMarks.h"
#include "tests/support/Headless.h"
#include "tests/support/Resources.h"

namespace Table {
namespace {

using testing::ElementsAre;

// Seats count from the local player. With 103 as self, the accounts 1, 2, 3, 4 become 3, 1, 2, 4,
// and setting the same players twice changes nothing.
TEST(SeatList, TheLocalPlayerComesFirstAndAPlayerWhoLeavesKeepsTheirSeat) {
    const std::array<PlayerData, kSeats> listed = {{{.id = 101}, {.id = 102}, {.id = 103}, {.id = 104}}};
    const std::array<std::uint32_t, kSeats> accounts = {1, 2, 3, 4};
    SeatList seats;
    seats.m_selfId = 103;
    seats.SetPlayers(listed, accounts);
    seats.SetPlayers(listed, accounts);
    EXPECT_THAT(seats.AccountIds(), ElementsAre(3, 1, 2, 4));

    seats.UpdatePlayerId(102, 9);
    EXPECT_THAT((std::array{seats.SeatOf(9), seats.SeatOf(102), seats.SeatOf(77)}), ElementsAre(2, 2, SeatList::kNoSeat));
    seats.TurnRound({102, 104, 103, 101});
    EXPECT_THAT(seats.AccountIds(), ElementsAre(3, 1, 2, 4));
    // The new order is rotated until 103 leads: 103, 104, 101, 102, which are the accounts 3, 4,
    // 1, 2.
    seats.TurnRound({101, 102, 103, 104});
    EXPECT_THAT(seats.AccountIds(), ElementsAre(3, 4, 1, 2));
}

TEST(SeatMarks, EndMarksWaitAndBankruptcyCoversALostLink) {
    Resources resources;
    Headless app;
    engine::Node &first = app.Add(engine::Node::Create()), &second = app.Add(engine::Node::Create());
    SeatMarks marks("Test", {&first, &second}, 1);
    // Seat 1 is marked twice but gets one child, and the seats -1 and 2 don't exist and are
    // ignored.
    for (const int seat : {0, 1, 1, -1, 2}) marks.Set(SeatMarks::Disconnected, seat);
    marks.Set(SeatMarks::Bankrupt, 0);
    EXPECT_EQ(second.ChildCount(), 1u);
    // The mark is already a child of its node, but stays hidden until ShowEndMarks().
    EXPECT_FALSE(marks.Shows(SeatMarks::Disconnected, 1));

    marks.ShowEndMarks();
    EXPECT_TRUE(marks.Shows(SeatMarks::Bankrupt, 0));
    EXPECT_FALSE(marks.Shows(SeatMarks::Disconnected, 0));
    EXPECT_TRUE(marks.Shows(SeatMarks::Disconnected, 1));
    marks.ClearPlayerState();
    EXPECT_EQ(first.ChildCount() + second.ChildCount(), 0u);
}

}
}
