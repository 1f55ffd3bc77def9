#pragma once
#include <cstdint>
#include <string>

/// What the contest model says of a room. Without one no room has a contest.
namespace PvMobile::RoomContests {

bool IsContest(const std::string& themeName, std::int32_t score);
bool HasRankings(const std::string& themeName);
bool IsRunning(const std::string& themeName);  // now, by the platform's clock

}
