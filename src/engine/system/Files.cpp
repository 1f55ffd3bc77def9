/*
 * Turns file names into full paths and carries out file operations on them. `FullPath`, `Find` and
 * `Read` share one search, `FirstPlace`, and differ only in the test that a place must pass. The
 * folders searched are shared by all threads under a mutex, and the getters return copies, so no
 * lock is held while the disk is accessed. Functions that change files take their path as given,
 * without a search. `Unzip` goes through the archive twice: first to check every entry, then to
 * write.
 */
#include "engine/system/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <mutex>

#include <minizip/unzip.h>  // must come after the system headers: before them, it would enlarge their structures on 32-bit systems

#include "core/files/File.h"
#include "core/files/SafePath.h"
#include "core/trace/Trace.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// `mutex` guards both other fields. Stored folders end in "/" unless they are empty, so a name can
// simply be appended.
struct Paths {
    std::mutex mutex;
    std::string writable;
    std::vector<std::string> search;
};
// Never destroyed, so that threads still running while the process ends can look up files.
Paths& ThePaths() {
    static Paths& paths = *new Paths;
    return paths;
}

// "res" becomes "res/". An empty path stays empty, because "/" would be the root folder.
std::string AsFolder(std::string path) {
    if (!path.empty() && path.back() != '/') path += '/';
    return path;
}

bool IsThere(const std::string& path) { return ::access(path.c_str(), F_OK) == 0; }

/// Returns the first full path that `name` can stand for and for which `test` returns true, or an empty text.
template <class Test>
std::string FirstPlace(std::string_view name, const Test& test) {
    // Otherwise the writable folder itself would be found.
    if (name.empty()) return {};
    const std::string path(name);
    if (path.front() == '/') return test(path) ? path : std::string();
    // The search stops at the first success, so whatever `test` has stored by then belongs to the
    // returned path.
    if (std::string full = Files::WritablePath() + path; test(full)) return full;
    for (const std::string& folder : Files::SearchPaths()) {
        // A relative search path is a folder in the writable folder.
        if (std::string full = (folder.starts_with('/') ? std::string() : Files::WritablePath()) + folder + path; test(full)) return full;
    }
    return {};
}

// Ignores what `act` returns: `create_directories` returns false for a folder that already exists,
// which isn't a failure.
bool Succeeds(bool (*act)(const fs::path&, std::error_code&), const std::string& path) {
    std::error_code error;
    act(path, error);
    return !error;
}

constexpr std::string_view kOwnFolder = "./";  // some archives have an entry for their own folder

/// Unpacks the archive's current entry. Returns no value if the entry is damaged.
std::optional<std::string> UnpackEntry(unzFile zip) {
    if (unzOpenCurrentFile(zip) != UNZ_OK) return std::nullopt;
    std::string bytes;
    char buffer[65536];
    // Ends as 0 after the last byte and negative after an error, which the check after the loop
    // tells apart.
    int count = 0;
    while ((count = unzReadCurrentFile(zip, buffer, sizeof buffer)) > 0) bytes.append(buffer, static_cast<std::size_t>(count));
    // Closing the entry also checks its checksum.
    if (unzCloseCurrentFile(zip) != UNZ_OK || count != 0) return std::nullopt;
    return bytes;
}

}

// Until a path is set, this is the current folder at the time of the first call, even if the
// process changes its folder later.
std::string Files::WritablePath() {
    Paths& paths = ThePaths();
    std::lock_guard lock(paths.mutex);
    if (paths.writable.empty()) paths.writable = AsFolder(fs::current_path().string());
    return paths.writable;
}

void Files::SetWritablePath(const std::string& path) {
    Paths& paths = ThePaths();
    std::lock_guard lock(paths.mutex);
    paths.writable = AsFolder(path);
}

std::vector<std::string> Files::SearchPaths() {
    Paths& paths = ThePaths();
    std::lock_guard lock(paths.mutex);
    return paths.search;
}

void Files::AddSearchPath(const std::string& path, bool inFront) {
    Paths& paths = ThePaths();
    std::lock_guard lock(paths.mutex);
    paths.search.insert(inFront ? paths.search.begin() : paths.search.end(), AsFolder(path));
}

void Files::SetSearchPaths(std::vector<std::string> search) {
    Paths& paths = ThePaths();
    std::lock_guard lock(paths.mutex);
    for (std::string& path : search) path = AsFolder(std::move(path));
    paths.search = std::move(search);
}

std::string Files::FullPath(std::string_view name) { return FirstPlace(name, IsThere); }

// The first place where anything exists decides, so a folder there hides a file of the same name
// in a later place.
std::optional<FileState> Files::Find(std::string_view name) {
    struct stat about{};
    std::string path = FirstPlace(name, [&about](const std::string& place) { return ::stat(place.c_str(), &about) == 0; });
    if (path.empty() || !S_ISREG(about.st_mode)) return std::nullopt;
    // 2 s and 5 ns give 2'000'000'005. Widening before the multiplication avoids an overflow where
    // seconds have 32 bits.
    const std::int64_t written = std::int64_t{about.st_mtim.tv_sec} * 1'000'000'000 + about.st_mtim.tv_nsec;
    return FileState{std::move(path), about.st_ino, static_cast<std::uint64_t>(about.st_size), written};
}

bool Files::Exists(std::string_view name) { return !FullPath(name).empty(); }

bool Files::IsFolder(std::string_view path) {
    std::error_code ignored;
    return fs::is_directory(FullPath(path), ignored);
}

// Reading is itself the test, so a place where it fails is passed over and the next one is tried.
std::optional<std::string> Files::Read(std::string_view name) {
    std::string bytes;
    if (FirstPlace(name, [&bytes](const std::string& path) { return Velkor::ReadWholeFile(path, bytes); }).empty()) return std::nullopt;
    return bytes;
}

bool Files::Write(const std::string& path, std::string_view bytes) { return Velkor::ReplaceFile(path, bytes); }
// `fs::remove` reports no error for a missing file, hence the check before it. It also removes an
// empty folder.
bool Files::Remove(const std::string& path) { return IsThere(path) && Succeeds(&fs::remove, path); }

bool Files::Rename(const std::string& from, const std::string& to) {
    std::error_code error;
    fs::rename(from, to, error);
    return !error;
}

bool Files::MakeFolder(const std::string& path) { return Succeeds(&fs::create_directories, path); }

bool Files::RemoveFolder(const std::string& path) {
    std::error_code error;
    // `remove_all` returns the number of things removed, so a missing folder gives false. After an
    // error it returns the largest number, so `error` must be checked too.
    return !path.empty() && fs::remove_all(path, error) > 0 && !error;
}

// If the second pass fails, the entries written before that stay on the disk.
Files::Unzipped Files::Unzip(const std::string& archive) {
    // "/d/pack.zip" gives "/d/". Without a slash, `npos + 1` is 0 and the folder is empty, which
    // means the current one.
    const std::string folder = archive.substr(0, archive.find_last_of('/') + 1);
    const std::unique_ptr<void, int (*)(unzFile)> zip(unzOpen64(archive.c_str()), [](unzFile file) { return file ? unzClose(file) : 0; });
    if (!zip) return Unzipped::Broken;

    // Check all names and sizes before anything is written. The sizes in the headers are reliable limits: no more than that is unpacked.
    constexpr std::uint64_t kMostBytes = 256 << 20;  // size of all unpacked files together
    // Empty files use up no `room`, so their number needs its own limit.
    constexpr std::size_t kMostEntries = 50000;
    std::uint64_t room = kMostBytes;
    std::vector<std::string> names;
    int next = unzGoToFirstFile(zip.get());
    for (; next == UNZ_OK; next = unzGoToNextFile(zip.get())) {
        char name[4096];
        unz_file_info64 info;
        if (unzGetCurrentFileInfo64(zip.get(), &info, name, sizeof name, nullptr, 0, nullptr, 0) != UNZ_OK) return Unzipped::Broken;
        // Comparing before subtracting keeps `room` from wrapping around. After an entry of 200
        // MiB, 56 MiB are left, and one of 60 MiB is refused.
        if (info.uncompressed_size > room || names.size() == kMostEntries) {
            Velkor::Trace::WriteWarning("Unzip - %s is too large", archive);
            return Unzipped::Broken;
        }
        room -= info.uncompressed_size;
        // The length comes first, because a name that fills the buffer has no terminating zero.
        if (info.size_filename >= sizeof name || (Velkor::SafePath(folder, name).empty() && name != kOwnFolder)) {
            Velkor::Trace::WriteWarning("Unzip - %s holds a name that leaves its folder", archive);
            return Unzipped::Broken;
        }
        names.emplace_back(name);
    }
    if (next != UNZ_END_OF_LIST_OF_FILE) return Unzipped::Broken;

    // Both passes follow the same order, so `name` always belongs to the current entry. The step
    // at the end of the loop keeps this true for folders too.
    unzGoToFirstFile(zip.get());
    for (const std::string& name : names) {
        const bool isFolder = name.ends_with('/');
        const std::optional<std::string> bytes = isFolder ? std::string() : UnpackEntry(zip.get());
        if (!bytes) {
            Velkor::Trace::WriteWarning("Unzip - %s: %s can't be unpacked", archive, name);
            return Unzipped::Broken;
        }
        const std::string to = Velkor::SafePath(folder, name);
        // An archive may lack entries for its folders, so each file's parent folder is made first.
        const bool isWritten = isFolder ? name == kOwnFolder || MakeFolder(to)
                                        : MakeFolder(fs::path(to).parent_path().string()) && Velkor::ReplaceFile(to, *bytes, false);
        if (!isWritten) {
            Velkor::Trace::WriteWarning("Unzip - %s: %s can't be written", archive, name);
            return Unzipped::NotWritten;
        }
        unzGoToNextFile(zip.get());
    }
    // Make sure that the files are on the disk. Doing this once is faster than doing it for each file.
    const int disk = ::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const bool isWritten = disk >= 0 && ::syncfs(disk) == 0;
    if (disk >= 0) ::close(disk);
    return isWritten ? Unzipped::Whole : Unzipped::NotWritten;
}

}
