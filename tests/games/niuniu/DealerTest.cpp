/*
 * Talks to the table as bare guests who send and take wire messages, without any views. A round
 * runs in a fixed order: state, ready, room info, bets, result, end of round, continue, and each
 * guest must answer in turn or the table acts for it. The first test recomputes every payment from
 * the bets and hands, and the second follows a latecomer from watching to being banker to being
 * removed.
 */
#include <gtest/gtest.h>

#include "games/niuniu/rules/Hands.h"
#include "games/niuniu/wire/Codes.h"
#include "tests/support/Runs.h"
#include "tests/support/WireTable.h"

// Tests the practice platform's bull-bull table, command by command.
namespace NiuNiu {
namespace {

using Guest = WireTable::Guest;

constexpr char kRoom[] = "NiuNiu_2";
// Charged to the account each round on top of the win or loss. The entries of GameResult don't
// include it.
constexpr std::int64_t kFee = 20;

AllocatedResult::Result Ask(Guest& guest, RequestAllocated request) {
    guest.Send(NIU_NIU_U2G_REQUEST_ALLOCATED, request);
    return guest.Take<AllocatedResult>(NIU_NIU_G2U_ALLOCATED_ACK).result;
}

// The state message is taken before the answer, so this belongs at the start of a round, before
// the room info.
void GetReady(Guest& guest) {
    guest.Take(NIU_NIU_G2U_PLAYER_STATE);
    guest.Send(NIU_NIU_U2G_READY_OK);
}

TEST(BullBullDealer, EveryRoundPaysWhatTheClientsRulesAndOddsSay) {
    // Translates a hand's kind into its index in kOdds. The order must follow the kinds, and if
    // KIND_COUNT grew, the new entries would silently be 0.
    constexpr int kGroupOf[KIND_COUNT] = {3, 0, 0, 0, 0, 0, 0, 1, 1, 2, 0, 4, 5, 6, 7};
    WireTable table;
    table.platform.Pay("ana", 900000);
    Guest& ana = table.SignIn("ana");
    ASSERT_TRUE(ana.Join(kRoom));
    ASSERT_EQ(Ask(ana, {}), AllocatedResult::Seated);
    std::set<std::uint32_t> opponents;
    for (int round = 0; round < test::Runs(12, 300); ++round) {
        const std::int64_t before = table.platform.Money("ana");
        GetReady(ana);
        const auto room = ana.Take<RoomInfo>(NIU_NIU_G2U_ROOM_INFO);
        const SeatIndex own = room.FindInfoByAccountId(1001).seat;
        for (const GamePlayerInfo& player : room.players) opponents.insert(player.accountId);
        // Round 0 bets nothing and is raised to 200, round 3 bets 750 and gets 600, and from round
        // 4 on the limit of 1000 applies.
        ana.Send(NIU_NIU_U2G_PLAYER_BET, PlayerBet{round * 250u});
        std::map<SeatIndex, int> bets;
        // Everyone but the banker bets, so the loop ends when one player fewer than the room holds
        // has done so.
        while (bets.size() + 1 < room.players.size()) {
            const auto bet = ana.Take<PlayerBetResult>(NIU_NIU_G2U_PLAYER_BET);
            bets[bet.seat] = bet.money;
        }
        EXPECT_EQ(bets[own], std::clamp(round * 250 / 200 * 200, 200, 1000))
            << "the table must round the bet down to whole steps, within the limits";

        const auto result = ana.Take<GameResult>(NIU_NIU_G2U_GAME_RESULT);
        const WinLostInfo& banker = *result.Banker();
        int balance = 0;
        for (const WinLostInfo& entry : result.seats) {
            if (entry.isBanker) continue;
            // An equal hand doesn't win, so the banker would keep the bet.
            const bool wins = entry.hand > banker.hand;
            // A winner is paid by the odds of the own hand, a loser pays by those of the banker's.
            // The entry of a winner also contains the returned bet: 400 at odds of 3 wins 1200 and
            // is reported as 1600.
            const int won = bets[entry.seat] * (wins ? kOdds[kGroupOf[entry.hand.kind]] : -kOdds[kGroupOf[banker.hand.kind]]);
            ASSERT_EQ(entry.money, won + (wins ? bets[entry.seat] : 0)) << Velkor::PrintFields(result);
            if (entry.seat == own) ASSERT_EQ(table.platform.Money("ana"), before + won - kFee);
            balance -= won;
        }
        ASSERT_EQ(banker.money, balance);
        ana.Send(NIU_NIU_U2G_END_GAME_ROUND_OK);
        ana.Take(NIU_NIU_G2U_END_GAME_ROUND);
        ana.Forget();
        ana.Send(NIU_NIU_U2G_CONTINUE);
        EXPECT_EQ(ana.Take<PlayerContinue>(NIU_NIU_G2U_PLAYER_CONTINUE).seat, own);
    }
    // The set also holds the local player's id. A table whose players never changed could give at
    // most kSeats ids.
    EXPECT_GT(opponents.size(), kSeats) << "over many rounds, some bots must leave and others arrive";
}

TEST(BullBullDealer, PlayerWhoArrivesMidRoundCanBecomeBankerAndIsRemovedWhenSilent) {
    WireTable table;
    // "bob" starts with 5000, so this makes 60000, enough for the banker's role.
    table.platform.Pay("bob", 55000);
    Guest &ana = table.SignIn("ana"), &bob = table.SignIn("bob");
    ASSERT_TRUE(ana.Join(kRoom) && bob.Join(kRoom));
    EXPECT_EQ(Ask(ana, {.isAuto = false}), AllocatedResult::NotAutomatic);
    Ask(ana, {});
    GetReady(ana);
    ana.Take(NIU_NIU_G2U_ROOM_INFO);

    EXPECT_EQ(Ask(bob, {.isBanker = true}), AllocatedResult::Seated);
    bob.Take(NIU_NIU_G2U_MIDWAY);
    bob.Send(NIU_NIU_U2G_END_MIDWAY_OK);
    EXPECT_TRUE(bob.Take<AllSeatInfo>(NIU_NIU_G2U_ALL_SEAT_INFO).isBeforeBet);
    ana.Take(NIU_NIU_G2U_GAME_RESULT);  // the table has bet for "ana", who was late
    ana.Send(NIU_NIU_U2G_END_GAME_ROUND_OK);
    bob.Take(NIU_NIU_G2U_END_GAME_ROUND);
    // The round that "bob" only watched costs him neither a bet nor a fee.
    EXPECT_EQ(table.platform.Money("bob"), 60000);
    ana.Send(NIU_NIU_U2G_CONTINUE);

    GetReady(ana);
    GetReady(bob);
    EXPECT_TRUE(ana.Take<RoomInfo>(NIU_NIU_G2U_ROOM_INFO).FindInfoByAccountId(1002).isBanker);
    const auto result = bob.Take<GameResult>(NIU_NIU_G2U_GAME_RESULT);
    EXPECT_TRUE(Velkor::SameFields(result, ana.Take<GameResult>(NIU_NIU_G2U_GAME_RESULT)));
    // The banker pays the fee too, in addition to the balance of the round.
    EXPECT_EQ(table.platform.Money("bob"), 60000 + result.Banker()->money - kFee);

    // "bob" sends nothing more and is removed, and a bot becomes the banker.
    ana.Forget();
    ana.Send(NIU_NIU_U2G_END_GAME_ROUND_OK);
    EXPECT_EQ(bob.Take<LeaveResult>(NIU_NIU_G2U_LEAVE_ACK).result, LeaveResult::TimedOut);
    ana.Take(NIU_NIU_G2U_END_GAME_ROUND);
    ana.Send(NIU_NIU_U2G_CONTINUE);
    GetReady(ana);
    const auto room = ana.Take<RoomInfo>(NIU_NIU_G2U_ROOM_INFO);
    // Looking up an account that isn't in the room gives an entry with no seat.
    EXPECT_EQ(room.FindInfoByAccountId(1002).seat, SEAT_NONE);
    EXPECT_FALSE(room.FindInfoByAccountId(1001).isBanker);

    ana.Disconnect();
    // The table closes some time after its last guest has gone, hence the wait.
    EXPECT_TRUE(table.Await([&] { return table.NumTables(kRoom) == 0; }));
}

}
}
