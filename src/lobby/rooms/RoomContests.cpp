#include "lobby/rooms/RoomContests.h"

namespace PvMobile::RoomContests {

bool IsContest(const std::string&, std::int32_t) { return false; }
bool HasRankings(const std::string&) { return false; }
bool IsRunning(const std::string&) { return false; }

}
