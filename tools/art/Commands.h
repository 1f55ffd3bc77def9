#pragma once
#include <filesystem>
#include <string>
#include <vector>

/// Brings `build`/resources and `build`/web up to date: makes the files that the lists in `resources`/art describe, and copies the files
/// of the other folders in `resources`. Returns false if a row of a list is wrong.
bool MakeAll(const std::filesystem::path& resources, const std::filesystem::path& build);

/// Writes one picture, which shows all pictures of the lists and folders in `sources`, with their names.
void MakeContactSheet(const std::string& out, const std::vector<std::string>& sources);
