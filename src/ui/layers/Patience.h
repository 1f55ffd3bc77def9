#pragma once
#include <string>

#include "core/time/TimedBool.h"

namespace PvMobile {

/// A player's patience with answers that are awaited behind the loading view, which lets no touch past. A member of whoever awaits them.
/// Joining and leaving a room need none: they end by themselves.
class Patience {
public:
    Patience() { Renew(); }
    void Renew(std::uint32_t milliseconds = kLongestWait) { m_limit.Start(milliseconds); }  // an answer has come, or another is awaited

    /// To be asked every frame; once true, it begins anew. No time passes while the loading view is hidden: a table may fill for minutes.
    /// Nor in the background, where the answers lie unread.
    bool IsOver();
    static std::string Reason();  // for the player whom this sends out

private:
    static constexpr std::uint32_t kLongestWait = 15000;

    Velkor::TimedBool m_limit;
    std::uint64_t m_askedAt = 0;
};

}
