#pragma once
#include <string>
#include <string_view>

namespace Velkor {

/// The path of `name` inside `folder`. Empty for a name from outside that would lead out of it: absolute, with "..", or a
/// character that file systems read in their own way.
std::string SafePath(const std::string& folder, std::string_view name);

/// A name from outside that names a file and no folder.
bool IsPlainFileName(std::string_view name);

}
