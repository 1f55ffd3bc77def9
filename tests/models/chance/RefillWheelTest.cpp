/*
 * Plays the refill wheel against a platform with known prizes and a price of 30 diamonds. A spin
 * has two halves: a request brings the prizes and makes the plate ready, then Stop claims the
 * prize and ends the play. The tests compare the player's coins and diamonds before and after, for
 * free, paid and refused spins.
 */
#include "models/chance/RefillWheelModel.h"
#include "tests/support/SignedIn.h"

using namespace Pv2;
using namespace std::chrono_literals;
using Type = RefillWheelPrizeType;

namespace {

struct RefillWheel : testing::Test {
    RefillWheel() {
        wheel->RequestFreePlate();
        player.Settle();
    }

    /// Plays a spin, and returns the coins of the prize at which the wheel stops.
    std::uint32_t Stop(Type plate) {
        RefillWheelModel::Prizes prizes;
        int index = -1;
        // Without a ready plate there is nothing to claim, so 0 stands for a spin that did not
        // take place.
        if (!wheel->GetFallPrizeInfo(prizes, index, plate)) return 0;
        RefillWheelPrizeInfo claimed = prizes[0];
        // Claims a hundred times the coins on a copy. The tests expect the money to grow by the
        // original count, so the platform must pay by its own record and not by what the client
        // reports.
        claimed.count *= 100;
        wheel->SendResult(claimed);
        wheel->SendPlayEnd();
        player.Settle();
        return prizes[0].count;
    }
    std::uint32_t Diamonds() const { return player.platform.Money("ana", CurrencyType::Diamond); }

    SignedIn player{{.changes = R"({"refillWheel": {"price": 30, "free!": [{"amount": 1}, {"amount": 2}, {"amount": 3}],
        "paid!": [{"amount": 10}, {"amount": 20}, {"amount": 30}, {"amount": 40}, {"amount": 50}, {"amount": 60}]}})"}};
    // Must stay below player, because members are initialised in this order and the wheel comes
    // from the player's manager.
    std::shared_ptr<RefillWheelModel> wheel = player.manager.GetRefillWheelModel();
};

}

TEST_F(RefillWheel, TheFreePlatePaysWhereItStopsOnceADay) {
    // The money is read before Stop runs, since the variables of one declaration are initialised
    // from left to right.
    const std::uint32_t before = player.Money(), won = Stop(Type::Free);
    EXPECT_GT(won, 0u);
    EXPECT_EQ(player.Money(), before + won);
    wheel->RequestFreePlate();
    player.Settle();
    // A second request on the same day does not make the plate ready.
    EXPECT_EQ(wheel->GetDataState(Type::Free), RefillWheelModel::NotReady);

    player.platform.Forward(24h);
    wheel->RequestFreePlate();
    player.Settle();
    EXPECT_EQ(wheel->GetDataState(Type::Free), RefillWheelModel::Ready);
}

TEST_F(RefillWheel, APaidSpinCostsItsDiamondsAndARefusedOneNothing) {
    const std::uint32_t before = player.Money();
    player.platform.FaultService({practice::ServiceFault::Refuse, {ServiceType::Poker, 56}, WheelCode::Charged, 12});
    wheel->RequestDiamondFall();
    player.Settle();
    EXPECT_EQ(wheel->GetDataState(Type::Pay), RefillWheelModel::Ready);  // the prizes were requested again
    EXPECT_EQ(std::pair(Stop(Type::Pay), Diamonds()), std::pair(0u, 50u));

    wheel->RequestDiamondFall();
    player.Settle();
    const std::uint32_t won = Stop(Type::Pay);
    // 10 is the smallest prize of the paid plate. The free one ends at 3, so a mix-up would show.
    EXPECT_GE(won, 10u);
    // The first spin has left 50 - 30 = 20 diamonds, too few for another, so this one is refused
    // and the 20 remain.
    wheel->RequestDiamondFall();
    player.Settle();
    EXPECT_NE(wheel->GetChargeResult().result, 0);
    EXPECT_EQ(std::pair(player.Money(), Diamonds()), std::pair(before + won, 20u));
}
