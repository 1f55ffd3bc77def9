#pragma once
#include <string>
#include <string_view>

namespace Velkor {

/// Returns the path of `name` inside `folder`. Use it for names that come from servers or scripts. Returns an empty text if `name`
/// is empty or ".", or might lead out of the folder: if it is an absolute path, or has a part "..", a backslash or a zero byte.
std::string SafePath(const std::string& folder, std::string_view name);

/// True if `SafePath` accepts `name`, and it is only a file name, without a folder.
bool IsPlainFileName(std::string_view name);

}
