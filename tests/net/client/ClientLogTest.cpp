#include "net/client/ClientLog.h"

#include <gtest/gtest.h>

#include "tests/support/TraceLines.h"

// The sanitizers report a listener that is leaked, freed twice, or called after its end.
TEST(ClientLog, StartsAndStopsTwiceAndLeavesTheOtherListenersAlone) {
    const TraceLines lines;
    for (const auto step :
         {&PvMobile::ClientLog::Start, &PvMobile::ClientLog::Start, &PvMobile::ClientLog::Stop, &PvMobile::ClientLog::Stop}) {
        step();
        Velkor::Trace::WriteInfo("a line");
    }
    EXPECT_EQ(lines.Count("a line"), 4);
}
