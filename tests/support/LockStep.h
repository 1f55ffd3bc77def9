#pragma once
#include <cstdint>

#include "practice/Platform.h"

/// Keeps the app and the practice platform in step in tests whose clock moves only with the frames. After each frame, it waits in real time
/// until everything that they have sent has arrived. So the answer to a request is there in the next frame, however slow the machine is.
/// Only signing in and out, and answers that a simulated delay or a fault holds back, take several frames.
class LockStep {
public:
    explicit LockStep(practice::Platform& platform) : m_platform(platform) {}

    /// Call this between two frames.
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
