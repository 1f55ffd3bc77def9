#pragma once
#include <string_view>

namespace engine {

inline constexpr std::string_view kMissingMark = "Missing ";

/// Says that the app asked for a "picture", "sound", "node"… that isn't there: one warning, "Missing picture: Logo.png". The app goes on.
/// The line is also added to the file that SORVANTA_MISSING names, by which a road fails.
void ReportMissing(std::string_view kind, std::string_view name);

}
