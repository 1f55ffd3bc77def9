#pragma once
#include <optional>

#include "core/time/TimedBool.h"
#include "lobby/rooms/WaitJoinInfo.h"

namespace PvMobile {
struct BasicThemeData;
}

// What all screens share that wait for a table.
namespace LumoMJ {

inline constexpr int kTableIsFull = 4;  // as a waiting count

PvMobile::WaitJoinInfo WaitInfoOf(const PvMobile::BasicThemeData& room);
void ReportAllocation(const char* action, const char* event = "MJ");  // "Allocate_Cancel", "Allocate_Success"

/// Paces the wait: the made-up number of players who are there already, and then the second in which the table shows as full.
class AllocationTimer {
public:
    AllocationTimer() { m_timer.Start(0); }

    void Delay(std::uint32_t shortest, std::uint32_t longest);  // milliseconds until the next count
    std::optional<int> NextCount();                             // every frame; 0 to 3 when it is time for another

    void StartLastSecond() { m_timer.Start(1000); }
    bool TakeLastSecond();  // true once, when it is over

private:
    Velkor::TimedBool m_timer;
};

}
