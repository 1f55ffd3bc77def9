#include <filesystem>
#include <mutex>

#include "practice/Hub.h"
#include "practice/web/Packages.h"

// The packages that an app downloads: one for each folder Lua/NAME of the built resources and of practice/packages.
namespace practice::web {
namespace {

namespace fs = std::filesystem;

using Files = std::map<std::string, fs::path>;  // by their path below Lua

/// Settings that tests add to the world as "packages".
struct Settings {
    std::vector<std::string> folders;  // more folders that contain a folder Lua; if two have the same file, the later one counts

    void Fields(Velkor::FieldVisitor& v) { v.List16("folders", folders); }
};

std::string PackageOf(const fs::path& path) {
    const std::string folder = path.begin()->string();
    return (folder == "CommonLobby" ? "GameAppBase" : folder) + ".zip";
}

/// Lists the files that exist now. So a changed file is served without a restart.
std::map<std::string, Files> ListPackages(const World& world) {
    Settings settings;
    world.Read("packages", settings);
    settings.folders.insert(settings.folders.begin(), {BUILD_FOLDER "/resources", BUILD_FOLDER "/web/packages"});

    std::map<std::string, Files> packages;
    for (const std::string& folder : settings.folders) {
        const fs::path root = fs::path(folder) / "Lua";
        std::error_code noFolder;
        for (const auto& entry : fs::recursive_directory_iterator(root, noFolder)) {
            const fs::path path = entry.path().native().substr(root.native().size() + 1);
            if (entry.is_regular_file() && path.has_parent_path()) packages[PackageOf(path)][path.string()] = entry.path();
        }
    }
    return packages;
}

std::string Read(const fs::path& file) { return FileAnswer(file.parent_path(), file.filename()).body; }

/// Returns the checksum of a file. The file is only read again after it has changed.
std::size_t ChecksumOf(const fs::path& file) {
    static std::mutex mutex;  // for several platforms in one process
    static std::map<std::string, std::pair<fs::file_time_type, std::size_t>> known;
    std::error_code gone;
    const auto written = fs::last_write_time(file, gone);
    const std::lock_guard lock(mutex);
    auto& [time, sum] = known[file.native()];
    if (std::exchange(time, written) != written) sum = std::hash<std::string>()(Read(file));
    return sum;
}

std::string VersionOf(const Files& files) {
    std::string sums;
    for (const auto& [path, file] : files) sums += path + ':' + std::to_string(ChecksumOf(file)) + '\n';
    return std::to_string(std::hash<std::string>()(sums));
}

Answer AnswerPackages(Hub& hub, const Request& request) {
    const std::string name = request.path.substr(request.path.rfind('/') + 1);
    const auto packages = ListPackages(hub.world);
    Fields members;
    if (name == "Version.json") {
        for (const auto& [package, files] : packages) members['/' + package] = VersionOf(files);
        return {200, JsonOf(members), "application/json"};
    }
    if (!packages.contains(name)) return {404, "not found"};
    for (const auto& [path, file] : packages.at(name)) members[path] = Read(file);
    return {200, PackageArchive(name, members), "application/zip"};
}

const Page s_page("/rd2/LuaUpdateZyn/*", AnswerPackages);  // the path continues with the app's version

}
}
