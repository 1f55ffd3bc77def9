#pragma once
#include <filesystem>

#include "engine/system/Files.h"

/// The packaged resources, drawn ones included, as `build/…/resources` holds them.
/// Make one before what needs them.
struct Resources {
    Resources() { engine::Files::AddSearchPath((Build() / "resources").string()); }

    static std::filesystem::path Build() { return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path(); }
};

/// What the practice platform's packages add, without a download: the catalogue then lists all its games and services.
struct PracticePackages {
    PracticePackages() { engine::Files::AddSearchPath((Resources::Build() / "web/packages").string()); }
};
