#pragma once
#include <filesystem>

#include "engine/Files.h"

/// The scripts and texts that the app packages.
inline void AddPackagedResources() {
    engine::Files::AddSearchPath((std::filesystem::path(__FILE__).parent_path() / "../../resources/").lexically_normal());
}
