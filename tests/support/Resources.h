#pragma once
#include <filesystem>

#include "engine/system/Files.h"

/// The packaged resources, drawn ones included, as `build/…/resources` holds them.
/// Make one before what needs them.
struct Resources {
    Resources() {
        const auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
        engine::Files::AddSearchPath((build / "resources").string());
    }
};
