#pragma once
#include <string>
#include <string_view>

namespace Velkor {

/// Returns the path of `name` inside `folder`. Use it for names that come from servers or scripts. Returns an empty text for a name that
/// might lead out of the folder: an absolute path, or one with a part "..", a backslash or a zero byte.
std::string SafePath(const std::string& folder, std::string_view name);

/// True if `name` is safe in the same sense, and has no folder in it.
bool IsPlainFileName(std::string_view name);

}
