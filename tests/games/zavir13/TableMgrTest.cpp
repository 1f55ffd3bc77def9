/*
 * Checks how a table manager picks, asks for, opens and waits at a table, by feeding it server
 * records and reading the commands it sends back. The fixture's Room stands in for the connection
 * and keeps the newest command, which Asked turns into a table number. List builds a table list
 * record from short descriptions, so a test states just the values that matter to it. The manager
 * runs inside the player's app, whose clock the waiting test steps by hand.
 */
#include <gtest/gtest.h>

#include "app/names/LobbyEvents.h"
#include "games/table/wire/Decode.h"
#include "games/zavir13/room/CommandMgr.h"
#include "games/zavir13/room/TableMgr.h"
#include "games/zavir13/wire/Codes.h"
#include "lobby/rooms/WaitJoinInfo.h"
#include "tests/support/Resources.h"
#include "tests/support/SignedIn.h"

namespace Zavir13 {
namespace {

using namespace Table;

// Listed tables are numbered from 1, so 0 is free to stand for a request to open an empty table.
constexpr int kOpensOne = 0;

// The defaults describe a table that fits the room: base 10 is what the tests ask for and 2 rounds
// equal the fixture's setting. A row therefore spells out a field only when it departs from this.
struct Listed {
    int seated;
    std::int32_t base = 10;
    std::int32_t entryValue = 0;
    std::uint8_t rounds = 2;
    std::uint8_t special = 0;
};

class ThirteenTables : public testing::Test {
protected:
    struct Room : CommandMgr {
        bool Init() { return true; }
        // Nothing is sent on; a later command overwrites an earlier one, so a test must read it
        // before the next call that sends.
        void SendCommand(const Pv2::Command& command) override { last = command; }
        using CommandMgr::m_serverSetting;
        Pv2::Command last;
    };

    ThirteenTables() { room->m_serverSetting.roundCount = 2; }

    /// Sends the list of these tables, which are numbered from 1.
    void List(const std::vector<Listed>& listed) {
        // One manager serves all rows of a test, so it is told to forget before the next list
        // arrives.
        tables.Forget();
        AllTableInfo record{kSeating};
        for (std::size_t i = 0; i < listed.size(); ++i) {
            const Listed& one = listed[i];
            record.tables[i] = {.number = std::uint16_t(i + 1),
                                .rounds = one.rounds,
                                .base = one.base,
                                .entryValue = one.entryValue,
                                .special = one.special};
            record.tables[i].ids.fill(100);  // id of an empty seat
            // Seats fill from the front: seated = 3 gives the ids 101, 101, 101, 100. The count
            // must not exceed the number of seats, as fill_n does not check it.
            std::fill_n(record.tables[i].ids.begin(), one.seated, 101);
        }
        tables.OnReciveTableInfo(record);
    }
    // The decoded request is dereferenced unchecked, so the last command must be either the
    // empty-table request or a valid TableRequest.
    int Asked() const { return room->last.Type() == CLIENT_EMPTY_TABLE ? kOpensOne : CheckAndConvert<TableRequest>(room->last)->number; }

    Resources resources;
    SignedIn player{{.startsManager = false, .faster = 0}};  // has 100,000 coins
    engine::Strong<Room> room = engine::Make<Room>();
    // Members are built in declaration order, so the player's app and the room must stand above
    // this line.
    TableMgr& tables = player.app.Add(TableMgr::Create(room));
};

// With a base, a table must also match the rounds and the exchange rule: in the fifth row table 1
// has base 20 and table 2 has 4 rounds, which leaves table 3. Without a base those rules are
// ignored and table 1 will do. Money counts both ways, as an entry value of 100001 is one coin
// more than the player has. Empty and full tables are passed over, so a new one is opened.
TEST_F(ThirteenTables, ATableIsPickedByBaseRulesMoneyAndPlayers) {
    const struct {
        std::vector<Listed> listed;
        int withBase, withAny;
        std::uint32_t exchangeMode = 2;
    } kCases[] = {
        {{}, kOpensOne, kOpensOne},
        {{{0}, {4}}, kOpensOne, kOpensOne},
        {{{1}, {2}, {2}, {1}}, 3, 1},
        {{{2}, {3}, {3}}, 2, 1},
        {{{3, 20}, {3, 10, 0, 4}, {1}}, 3, 1},
        {{{3, 10, 100001}, {1, 10, 100000}}, 2, 2},
        {{{3, 10, 100001}}, kOpensOne, kOpensOne},
        {{{3, 10, 0, 2, SPECIAL_EXCHANGE_THREE}, {1}}, 2, 1},
        {{{3}, {1, 10, 0, 2, SPECIAL_EXCHANGE_THREE}}, 2, 1, 3},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(&row - kCases);
        room->m_serverSetting.changeThree = row.exchangeMode;
        List(row.listed);
        tables.SelectTableAndAllocate(10);
        EXPECT_EQ(Asked(), row.withBase);
        tables.SelectTableAndAllocate();
        EXPECT_EQ(Asked(), row.withAny);
    }
}

TEST_F(ThirteenTables, ATableThatRefusedIsAskedAgainOnlyAfterItWasFull) {
    List({{1}, {1}});
    // The refusal of table 1 is enough to send the next request; the test makes no new selection
    // itself.
    tables.OnTableJoin({2, 1});
    EXPECT_EQ(Asked(), 2);
    tables.OnUpdateStatusChange({1, {1, 2, 3, 4}});
    tables.OnTableJoin({2, 2});
    EXPECT_EQ(Asked(), kOpensOne);
    // Table 1 was filled and now has a 0 in its fourth seat, which makes it a candidate again
    // despite the earlier refusal. Table 2 was never full and stays excluded.
    tables.OnUpdateStatusChange({1, {1, 2, 3, 0}});
    tables.SelectTableAndAllocate();
    EXPECT_EQ(Asked(), 1);
}

TEST_F(ThirteenTables, ANewTableUsesTheFirstChoicesThatTheRoomOffers) {
    std::vector<std::uint32_t> stakes;  // as the waiting view shows them
    const auto heard =
        engine::Events::Listen(PvMobile::LobbyEvent::kWaitJoinShow, [&](const auto& wait) { stakes.push_back(wait->score); });
    const auto open = [&](const TableDefaults& defaults) {
        room->m_tableDefaults = defaults;
        tables.OnTableEmpty({4, 9});
        // The wish is copied before OnTableCreate runs, because the room keeps only its newest
        // command.
        const TableCreate wish = CheckAndConvert(room->last, ClientTableCreate{kSeating})->creation;
        tables.OnTableCreate({1, 9});
        return std::vector<int>{wish.number, wish.base, wish.multiple, wish.seconds, wish.rounds, wish.special};
    };
    // Out-of-range choices are replaced: 0 seconds become 5 and 9 rounds become 4. The masks
    // 0b11000 and 0b1100 yield base 15 and multiple 12.
    EXPECT_EQ(open({0b11000, 0b1100, 0x20, 0, 9, 0x10}), (std::vector{9, 15, 12, 5, 4, 0x20}));
    // Empty masks offer nothing, so base and multiple are -1, while the waiting view is given a
    // score of 0 instead.
    EXPECT_EQ(open({0, 0, 0x20, 30, 2, 0x12}), (std::vector{9, -1, -1, 30, 2, 0x10}));
    room->m_serverSetting.changeThree = 1;
    room->m_followThemeBase = true;
    room->m_themeBase = 50;
    // The theme's base of 50 takes precedence over the mask, but the multiple still comes from its
    // own mask.
    EXPECT_EQ(open({2, 2, 0x20, 30, 2, 0x12}), (std::vector{9, 50, 6, 30, 2, 0x12}));
    EXPECT_EQ(stakes, (std::vector{15u, 0u, 50u}));
}

TEST_F(ThirteenTables, TheMadeUpNumberOfPlayersEndsWithTheWait) {
    std::vector<int> counts;
    const auto heard = engine::Events::Listen(PvMobile::LobbyEvent::kWaitJoinUpdate, [&](int count) { counts.push_back(count); });
    const auto pass = [&](int seconds) {
        // Ten steps of 0.1 make one second, so the manager sees many short frames instead of one
        // long jump.
        for (int i = 0; i < 10 * seconds; ++i) player.app.Step(0.1f);
    };
    tables.OnAutoAssignAck({ASSIGN_ACCEPTED});
    pass(60);
    EXPECT_GE(counts.size(), 6u);
    // The exchange leaves counts empty, so the last check sees only what arrives after ReadyStart:
    // a single update to 4 and no further made-up numbers during ten more seconds.
    for (const int count : std::exchange(counts, {})) EXPECT_TRUE(count >= 1 && count <= 3) << count;
    tables.ReadyStart();
    pass(10);
    EXPECT_EQ(counts, std::vector{4});
}

}
}
