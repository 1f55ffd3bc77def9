/*
 * Tests the slot machine from the rule that judges a stop up to the callbacks of the client.
 * Machine turns the callbacks of a spin into one line of text, so a test can compare their order
 * and amounts at once. The platform is told in advance where the reels stop, which makes the
 * outcomes predictable. Jackpots, ranking and money are then checked against the sum of the spins.
 */
#include "models/chance/PokerSlotModel.h"
#include "practice/Hub.h"
#include "practice/services/Mail.h"
#include "practice/services/chance/Slot.h"
#include "tests/support/SignedIn.h"

using namespace Pv2;

namespace {

struct Machine : PokerSlotModelCallbacks {
    explicit Machine(const SignedInOptions& options) : player(options) {
        slot->SetCallBackDelegate(this);
        // The ranking has a queue of its own that must be emptied in each frame. Otherwise the
        // score awaited after the spins would not change.
        player.EachFrame([this] { slot->GetSlotRankingModel()->ProcessRankingCommand(); });
        player.Settle();
    }

    void OnPlayerBetResult(PokerSlotPlayerBetDataResult result) override { Note("bet", result.result); }
    void OnPlayerDecreaseMoney(PokerSlotDecreaseMoney change) override { Note("down", change.value1); }
    void OnPlayerBetPrize(PokerSlotPlayerBetPrize prize) override { Note("wins", prize.win); }
    void OnPlayerGotBox(PokerSlotPlayerGotBox box) override { Note(box.opened ? "opens" : "diamond", box.diamonds); }
    void OnPlayerGotJP(PokerSlotPlayerGotJP won) override { Note("jackpot", won.win); }
    void OnPlayerIncreaseMoney(PokerSlotIncreaseMoney change) override { Note("up", change.value1); }
    // Notes are joined in the order of the callbacks, as in "bet 0, down 1000", so a wrong order
    // fails the comparison too.
    void Note(const char* what, std::int64_t number) { told += (told.empty() ? "" : ", ") + (what + (" " + std::to_string(number))); }

    std::string Spin(PokerSlotMode mode, const practice::SlotStop& stop) {
        // An "up" left from the last spin would end the wait below immediately.
        told.clear();
        // Has to come before the bet, because the platform decides the stop when it handles the
        // bet.
        player.platform.StopSlotAt(stop[0], stop[1], stop[2]);
        slot->PlayerBet(mode);
        // A spin that was accepted ends with "up", even if the amount is 0. A refused one reports
        // a negative result and nothing more, so waiting for "up" alone would not end in time.
        player.Await([&] { return told.find("up") != std::string::npos || told.starts_with("bet -"); });
        return told;
    }

    SignedIn player;
    // Needs the player's manager, so it must stay below player.
    std::shared_ptr<PokerSlotModel> slot = player.manager.GetPokerSlotModel();
    std::string told;
};

}

TEST(Slot, JudgePaysTheRightTotalOverAllStops) {
    std::map<practice::SlotVerdict::Kind, int> stops;
    std::uint32_t percent = 0;
    // Three reels with 9 symbols have 9 * 9 * 9 = 729 stops. The number is split into its digits
    // to base 9: 100 becomes {1, 2, 1}.
    for (SlotSymbol stop = 0; stop < 729; ++stop) {
        const auto verdict = practice::JudgeSlot({stop / 81, stop / 9 % 9, stop % 9});
        ++stops[verdict.kind];
        percent += verdict.percent;
    }
    using enum practice::SlotVerdict::Kind;
    EXPECT_EQ(std::tuple(stops[Win], stops[Diamond], stops[JackPot], percent), std::tuple(175, 1, 1, 33640u));
}

TEST(Slot, EveryKindOfSpinWorksWithNewAndOldCommands) {
    // Kept as text because it is pasted into the JSON of the settings.
    for (const std::string isOld : {"false", "true"}) {
        SCOPED_TRACE(isOld);
        Machine machine({.changes = R"({"slot": {"payAfter": 100, "jackPotShow": 100, "boxShow": 100, "isOld": )" + isOld + "}}"});
        const auto small = PokerSlotMode::Small, big = PokerSlotMode::Big;
        // For older servers, the client has a pay table of its own. It must contain the same prizes.
        EXPECT_TRUE(Velkor::SameFields(machine.slot->GetPokerSlotPrizeSetting(big), PokerSlotPrizeSetting{big, practice::SlotPayTable()}));
        EXPECT_EQ(machine.slot->GetPokerSlotSetting()->boxPrize, 4000u);

        const std::int64_t before = machine.player.Money();
        EXPECT_EQ(machine.Spin(small, {0, 0, 2}), "bet 0, down 1000, wins 0, up 0");
        EXPECT_EQ(machine.Spin(big, {3, 8, 3}), "bet 0, down 5000, wins 15000, up 15000");
        // Diamonds are counted separately for each size of bet. The big spin below is therefore
        // again at 1, and the third small one opens the box.
        EXPECT_EQ(machine.Spin(small, {1, 1, 1}), "bet 0, down 1000, diamond 1, up 0");
        EXPECT_EQ(machine.Spin(big, {1, 1, 1}), "bet 0, down 5000, diamond 1, up 0");
        EXPECT_EQ(machine.Spin(small, {1, 1, 1}), "bet 0, down 1000, diamond 2, up 0");
        EXPECT_EQ(machine.Spin(small, {1, 1, 1}), "bet 0, down 1000, opens 3, up 12000");
        // Each bet adds 5 percent to the jackpot of its size. This is the fifth small bet of 1000,
        // so the pot has grown from 200000 by 5 * 50.
        EXPECT_EQ(machine.Spin(small, {0, 0, 0}), "bet 0, down 1000, jackpot 200250, up 200250");
        machine.player.Settle();
        // The prizes of three spins, less the bets: five of 1000 and two of 5000.
        EXPECT_EQ(machine.player.Money() - before, 15000 + 12000 + 200250 - 15000);
        EXPECT_TRUE(machine.player.Await([&] { return machine.slot->GetSlotJPAmount(small) == 200000; }));
        // The big pot is not touched by the small jackpot and keeps its two additions of 250.
        EXPECT_EQ(machine.slot->GetSlotJPAmount(big), 1000500u);
        EXPECT_EQ(machine.slot->GetPokerSlotJPNotify().name, L"安娜");
        // The score adds up the small spins that paid, each less its bet: 12000 - 1000 and 200250
        // - 1000. Spins without a win take nothing away.
        EXPECT_TRUE(machine.player.Await([&] { return machine.slot->GetSlotRankingModel(small)->GetCurrentScore() == 11000 + 199250; }));
    }
}

TEST(Slot, AllPlayersLearnThatAnotherOneHasWonTheJackpot) {
    Machine machine({.changes = R"({"slot": {"payAfter": 100, "reelsStop": 100, "jackPotShow": 100}})"});
    const auto pot = [&] { return machine.slot->GetSlotJPAmount(PokerSlotMode::Small); };
    // Raises the pot by 50 first. Otherwise it would stand at 200000 from the start, and the last
    // check would prove nothing.
    machine.Spin(PokerSlotMode::Small, {8, 7, 6});
    ASSERT_TRUE(machine.player.Await([&] { return pot() == 200050; }));
    machine.player.platform.StopSlotAt(0, 0, 0);
    machine.player.platform.Run([](practice::Hub& hub) {
        const PokerSlotPlayerBetData bet{PokerSlotMode::Small, 1000};
        // Bob has no client here, so his bet is handed directly to the service. Machine can learn
        // of his win only through what the platform sends to other players.
        hub.Find<practice::Slot>()->OnCommand(hub.GetPlayer("bob"), practice::Message::Of(SlotCode::Bet, bet));
    });
    EXPECT_TRUE(machine.player.Await([&] { return pot() == 200000; }));
}

TEST(Slot, TakesNoBetThatIsNotCoveredOrNotOnOffer) {
    Machine machine({.user = "poor"});
    EXPECT_EQ(machine.Spin(PokerSlotMode::Small, {2, 2, 2}), "bet -1");
    // Lowers the bet on the client's side to what the 3 coins can cover. It is then refused for
    // another reason, as an amount that is not on offer.
    machine.slot->GetPokerSlotSetting()->bet = 1;
    EXPECT_EQ(machine.Spin(PokerSlotMode::Small, {2, 2, 2}), "bet -3");
    EXPECT_EQ(machine.player.platform.Money("poor"), 3u);
}

TEST(Slot, WinIsPaidAfterTheReelsHaveStoppedOrWhenThePlayerLeaves) {
    // The payment is put off far beyond the length of the test, so the win can only arrive because
    // the player leaves.
    Machine machine({.changes = R"({"slot": {"payAfter": 3600000}})"});
    const std::uint32_t before = machine.player.Money();
    machine.player.platform.StopSlotAt(2, 2, 2);
    machine.slot->PlayerBet(PokerSlotMode::Small);
    machine.player.Settle();
    EXPECT_EQ(machine.player.Money(), before - 1000);
    // Signing in again ends the running session, and the win that was held back is paid.
    machine.player.SignIn("ana");
    EXPECT_EQ(machine.player.Money(), before + 24000);
    machine.player.platform.Run([](practice::Hub& hub) {
        const practice::Letter* const letter = hub.Find<practice::Mail>()->LatestOf(hub.GetPlayer("ana"));
        // The letter names the gain less the bet: 25000 were paid for a bet of 1000.
        EXPECT_TRUE(letter && letter->text.find("：+24000 ｉ幣") != std::string::npos);
    });
}
