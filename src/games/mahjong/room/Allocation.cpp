/*
 * Supports the wait for a table: it fills the waiting panel's data from a room, logs how the wait
 * ended, and times the panel's changing number of players. One timer serves both the random counts
 * and the last second.
 */
#include "games/mahjong/room/Allocation.h"

#include "core/Random.h"
#include "lobby/rooms/ThemeRecords.h"
#include "lobby/rooms/WaitJoinLayer.h"

namespace LumoMJ {

using Velkor::GenRandomUint;

PvMobile::WaitJoinInfo WaitInfoOf(const PvMobile::BasicThemeData& room) {
    PvMobile::WaitJoinInfo info;
    info.rounds = room.roundNum;
    info.seconds = static_cast<std::uint8_t>(room.time.empty() ? 0 : room.time.front());
    info.score = static_cast<std::uint32_t>(room.score);
    info.dei = static_cast<std::uint32_t>(room.dei);
    info.type = PvMobile::WAIT_JOIN_MAHJONG;
    return info;
}

// The two names change places in the call.
void ReportAllocation(const char* action, const char* event) { PvMobile::WaitJoinLayer::SendAllocEvent(event, action, {3, 10, 60}); }

void AllocationTimer::Delay(std::uint32_t shortest, std::uint32_t longest) { m_timer.Start(GenRandomUint(shortest, longest)); }

std::optional<int> AllocationTimer::NextCount() {
    if (!m_timer.IsDue()) return std::nullopt;
    // Subtracts 0 or 1 from 1 to 3: 1 - 1 gives 0 and 3 - 0 gives 3. A count of 0 sets no new
    // delay below.
    const int count = static_cast<int>(GenRandomUint(1, 3) - GenRandomUint(0, 100) % 2);
    if (count == 1) Delay(1000, 3000);
    if (count > 1) Delay(3000, 6000);
    return count;
}

bool AllocationTimer::TakeLastSecond() {
    if (!m_timer.IsDue()) return false;
    m_timer.Stop();
    return true;
}

}
