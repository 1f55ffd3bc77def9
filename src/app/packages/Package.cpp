#include "app/packages/Package.h"

#include <zlib.h>

#include <algorithm>
#include <filesystem>
#include <mutex>

#include "app/packages/LuaLoader.h"
#include "app/packages/NameList.h"
#include "core/trace/Trace.h"
#include "engine/ReadAhead.h"
#include "engine/system/Files.h"

namespace PvMobile {
namespace {

using engine::Files;
namespace fs = std::filesystem;

constexpr char kArchive[] = ".zip", kFiles[] = ".json", kFolders[] = "_folder.json";

/// Archives are first unpacked in a folder of their own, one at a time, so that a broken archive doesn't change what is installed.
std::mutex s_unpacking;
std::string UnpackingFolder() { return Files::WritablePath() + "Unpacking/"; }

bool Save(const std::string& path, const std::string& bytes) {
    if (!path.empty() && Files::MakeFolder(fs::path(path).parent_path()) && Files::Write(path, bytes)) return true;
    ReportDownloadError(path, "Open File Error");
    return false;
}

bool Move(const fs::path& from, const fs::path& to) {
    std::error_code error;
    fs::create_directories(to.parent_path(), error);
    if (fs::is_directory(to, error)) fs::remove_all(to, error);  // the previous version had a folder with this name
    fs::rename(from, to, error);
    if (error) ReportDownloadError(to, "Write Error " + error.message());
    return !error;
}

/// True for the loader's own lists. They are in the same folder as the packages' files, and no package may change them.
bool IsLoadersOwn(const fs::path& path) {
    return (path.string() + '/').starts_with(LuaLoader::GetSimpleCheckFolderPath()) || path == LuaLoader::LocalVersionPath() ||
           path == LuaLoader::RemoteVersionPath();
}

bool MoveAll(const fs::path& from, const fs::path& to) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(from)) {
        if (!entry.is_directory() && !IsLoadersOwn(to / entry.path().lexically_relative(from))) files.push_back(entry.path());
    }
    for (const fs::path& file : files) {
        const fs::path target = to / file.lexically_relative(from);
        if (!Move(file, target)) return false;
        engine::ReadAhead::File(target.lexically_relative(Files::WritablePath()));
    }
    return true;
}

constexpr char kSum[] = "crc32:";  // begins a script's checksum, which replaces the script's value in the package's file list

std::string SumOf(const std::string& script) {
    const std::string bytes = Files::Read(LuaLoader::GetSaveFolderPath(script)).value_or("");
    return kSum + std::to_string(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

std::string WithSlashes(std::string folder) {
    if (!folder.starts_with('/')) folder.insert(0, 1, '/');
    if (!folder.ends_with('/')) folder += '/';
    return folder;
}

}

Package::Package(std::string name) : m_name(std::move(name)), m_base(m_name.substr(0, m_name.find(kArchive))) {}

std::string Package::ListPath(const char* ending) const { return LuaLoader::GetCheckFolderPath(m_base + ending); }

Files::Unzipped Package::Install(const std::string& bytes, const std::string& code) const {
    using enum Files::Unzipped;
    const fs::path target = LuaLoader::GetSaveFolderPath(m_name);
    const NameList installed(LuaLoader::LocalVersionPath());
    const NameList::Codes version{{'/' + m_name, code}};
    if (target.empty() || IsLoadersOwn(target) || ListPath(kFiles) == LuaLoader::CheckListPath()) return Broken;
    if (m_base == m_name) return Save(target, bytes) && installed.SetCodes(version) ? Whole : NotWritten;

    const std::lock_guard lock(s_unpacking);
    const std::string folder = UnpackingFolder(), archive = folder + target.filename().string();
    Files::RemoveFolder(folder);
    const std::string files = folder + fs::path(m_base).filename().string() + kFiles;
    const std::string folders = folder + fs::path(m_base).filename().string() + kFolders;
    Files::Unzipped result = Save(archive, bytes) ? Files::Unzip(archive) : NotWritten;
    if (result == Whole && !NameList(files).Names()) result = Broken;
    if (result != Whole) {
        ReportDownloadError(target.filename(), "Unzip File Fail");
    } else {
        Files::Remove(archive);
        installed.Remove('/' + m_name);  // if the app ends during the next steps, the package is downloaded again
        Files::Remove(ListPath(kFolders));
        const bool isInPlace = (!Files::Exists(folders) || Move(folders, ListPath(kFolders))) && Move(files, ListPath(kFiles)) &&
                               MoveAll(folder, target.parent_path()) && NoteScripts();
        if (!isInPlace || !NameList(LuaLoader::CheckListPath()).SetCodes(version) || !installed.SetCodes(version)) result = NotWritten;
    }
    Files::RemoveFolder(folder);
    return result;
}

bool Package::NoteScripts() const {
    const NameList files(ListPath(kFiles));
    NameList::Codes sums;
    for (const std::string& file : files.Names().value_or(std::vector<std::string>())) {
        if (file.ends_with(".lua")) sums[file] = SumOf(file);
    }
    return sums.empty() || files.SetCodes(sums);
}

bool Package::IsSound() const {
    std::string missing;
    if (Check(missing) != State::Whole) return false;
    return std::ranges::all_of(NameList(ListPath(kFiles)).AllCodes(), [](const auto& entry) {
        const auto& [file, noted] = entry;
        if (!noted.starts_with(kSum)) return true;
        const std::string sum = SumOf(file);
        return sum == noted || IsFromAnother(file, sum);
    });
}

/// True if another package's file list has this checksum for the script. Two packages may contain the same script, and the last one
/// installed wins.
bool Package::IsFromAnother(const std::string& script, const std::string& sum) {
    const auto packages = NameList(LuaLoader::CheckListPath()).Names().value_or(std::vector<std::string>());
    return std::ranges::any_of(packages, [&](const std::string& name) {
        return NameList(Package(name.substr(name.starts_with('/'))).ListPath(kFiles)).Code(script) == sum;
    });
}

bool Package::IsInstalled() const { return Files::Exists(ListPath(kFiles)); }

Package::State Package::Check(std::string& missingFile) const {
    const auto files = NameList(ListPath(kFiles)).Names();
    if (!files) return State::NotListed;
    for (const std::string& file : *files) {
        const std::string path = LuaLoader::GetSaveFolderPath(file);
        if (path.empty() || Files::Exists(path)) continue;
        missingFile = file;
        return State::FileMissing;
    }
    return State::Whole;
}

void Package::RemoveFolders(const std::vector<std::string>& otherPackages) const {
    std::vector<std::string> kept;
    for (const std::string& other : otherPackages) {
        kept.push_back(other);
        const auto files = NameList(Package(other).ListPath(kFiles)).Names();
        if (files) kept.insert(kept.end(), files->begin(), files->end());
    }
    for (std::string& file : kept) file.insert(0, file.starts_with('/') ? "" : "/");
    for (const std::string& folder : NameList(ListPath(kFolders)).Names().value_or(std::vector<std::string>())) {
        const auto isInside = [start = WithSlashes(folder)](const std::string& file) { return file.starts_with(start); };
        if (std::none_of(kept.begin(), kept.end(), isInside) && !IsLoadersOwn(LuaLoader::GetSaveFolderPath(folder)))
            Files::RemoveFolder(LuaLoader::GetSaveFolderPath(folder));
    }
}

std::string Package::Forget() const {
    Files::Remove(ListPath(kFiles));
    Files::Remove(ListPath(kFolders));
    std::string problem;
    for (const std::string& list : {LuaLoader::CheckListPath(), LuaLoader::LocalVersionPath(), LuaLoader::RemoteVersionPath()}) {
        if (const std::string found = NameList(list).Remove('/' + m_name); problem.empty()) problem = found;
    }
    return problem;
}

}
