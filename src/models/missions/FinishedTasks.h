#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace Pv2 {

using FinishedTask = std::pair<std::string, std::string>;  // text of its notice in UTF-8, and a count such as "10/10"
using FinishedTasks = std::vector<FinishedTask>;

FinishedTask MakeFinishedTask(const std::wstring& name, std::uint32_t count);

}
