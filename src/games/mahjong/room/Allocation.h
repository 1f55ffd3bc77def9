#pragma once
#include <optional>

#include "core/time/TimedBool.h"
#include "lobby/rooms/WaitJoinInfo.h"

namespace PvMobile {
struct BasicThemeData;
}

// Shared by the screens on which the player waits for a table. Their waiting panel is a `PvMobile::WaitJoinLayer`.
namespace LumoMJ {

inline constexpr int kTableIsFull = 4;  // number of players that makes the waiting panel show a full table

PvMobile::WaitJoinInfo WaitInfoOf(const PvMobile::BasicThemeData& room);
/// Logs the end of the player's wait for a table. `action` is "Allocate_Cancel" or "Allocate_Success".
void ReportAllocation(const char* action, const char* event = "MJ");

/// The timer of the waiting panel. While the server looks for a table, the panel shows a random number of players.
/// When a table has been found, the panel shows a full table, and the timer measures one second.
class AllocationTimer {
public:
    AllocationTimer() { m_timer.Start(0); }

    void Delay(std::uint32_t shortest, std::uint32_t longest);  // chooses the milliseconds until the next number of players to show
    std::optional<int> NextCount();                             // poll it; returns a new number of players to show, 0 to 3, if one is due

    void StartLastSecond() { m_timer.Start(1000); }
    bool TakeLastSecond();  // returns true once, when the waiting panel has shown a full table for a second

private:
    Velkor::TimedBool m_timer;
};

}
