#pragma once
#include <cstdint>
#include <string>

/// Facts about a room's contests, from the contest model. The functions return false if there is no contest model.
namespace PvMobile::RoomContests {

bool IsContest(const std::string& themeName, std::int32_t score);
bool HasRankings(const std::string& themeName);
bool IsRunning(const std::string& themeName);  // true if a contest is running now, by the platform's clock

}
