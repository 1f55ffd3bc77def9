#pragma once
#include <filesystem>
#include <string>
#include <vector>

/// Brings `build`/resources and `build`/web up to date with the lists and the real files below `resources`. Returns false if a row is
/// wrong.
bool MakeAll(const std::filesystem::path& resources, const std::filesystem::path& build);

/// Writes one picture that shows all pictures of these lists and folders, with their names.
void MakeContactSheet(const std::string& out, const std::vector<std::string>& sources);
