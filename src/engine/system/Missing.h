#pragma once
#include <string_view>

namespace engine {

inline constexpr std::string_view kMissingMark = "Missing ";

/// Logs a warning that the app needs something that doesn't exist, such as "Missing picture: Logo.png". `kind` is "picture", "sound",
/// "node" and so on. The line is also added to the file that the environment variable SORVANTA_MISSING names: `tools/road` fails if it
/// finds one that isn't allowed.
void ReportMissing(std::string_view kind, std::string_view name);

}
