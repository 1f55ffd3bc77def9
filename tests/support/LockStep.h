#pragma once
#include <cstdint>

#include "practice/Platform.h"

/// Keeps the platform and the app's links in step with a clock that is driven by hand, so that a test goes the same way on a busy machine:
/// what a frame has asked for is there at the next. Only a lag, what a fault holds back, and signing in and out take frames, and the same
/// number each time.
class LockStep {
public:
    explicit LockStep(practice::Platform& platform) : m_platform(platform) {}

    /// Between two frames. Costs next to nothing when nothing is under way.
    void CatchUp();

private:
    struct Traffic {
        std::uint64_t fromApp = 0, fromPlatform = 0;
        bool operator==(const Traffic&) const = default;
    };

    Traffic CountTraffic();
    bool AwaitLink();
    bool AwaitEcho();
    bool AwaitWeb();

    practice::Platform& m_platform;
    Traffic m_arrived;
    std::uint64_t m_echoedAt = 0;
    std::uint32_t m_lastEcho = 0;
    bool m_hasCompany = false;
};
