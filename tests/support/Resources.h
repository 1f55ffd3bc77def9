#pragma once
#include <filesystem>

#include "engine/system/Files.h"

/// Lets the app find its packaged resources, from the build's folder `resources`. Create it before any object that needs them.
struct Resources {
    Resources() { engine::Files::AddSearchPath((Build() / "resources").string()); }

    static std::filesystem::path Build() { return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path(); }
};

/// Lets the app find the content of the practice platform's packages without a download. The catalogue then lists all games and services of
/// that platform.
struct PracticePackages {
    PracticePackages() { engine::Files::AddSearchPath((Resources::Build() / "web/packages").string()); }
};
