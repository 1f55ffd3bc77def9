#include <gtest/gtest.h>

#include "practice/wire/Lag.h"
#include "tests/support/SignedIn.h"

// With a simulated delay, the platform's answers take as many frames as the delay lasts, however busy the machine is.
TEST(LockStep, AnswersTakeAsManyFramesAsTheSimulatedDelay) {
    SignedIn player({.startsManager = false, .faster = 0});
    practice::Lag::Set(300, 300);
    for (int visit = 0; visit < 20; ++visit) {
        for (const bool joins : {true, false}) {
            const auto start = Velkor::TickClock::Now();
            joins ? (void)player.Join("Echo1") : player.Leave();
            EXPECT_NEAR(static_cast<double>(Velkor::TickClock::Now() - start), 317, 17) << visit << joins;
        }
    }
}
