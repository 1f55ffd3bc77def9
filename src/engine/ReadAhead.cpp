/*
 * Reads files into a shared map and hands their contents out again while the file on disk is still
 * the same. The folder worker and single-file calls both go through Read, which stores an entry
 * under the full path. The getters go through Known, which compares the stored file state with the
 * caller's. One mutex guards the map, but reading and parsing happen outside it.
 */
#include "engine/ReadAhead.h"

#include <filesystem>

#include "engine/pictures/Decoding.h"
#include "engine/scenes/SceneData.h"
#include "engine/system/Backend.h"
#include "engine/system/Chore.h"
#include "engine/system/Developer.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// The file's ending decides which field is filled; the others stay empty. The pointers are shared,
// so a caller's copy outlives the replacement of its entry.
struct Contents {
    std::optional<std::pair<int, int>> pictureSize;
    std::shared_ptr<const SceneData> scene;
    std::shared_ptr<const PropertyValue> list;
};

struct Entry {
    FileState file;
    Contents contents;
};

struct Shelf {
    std::mutex mutex;
    std::unordered_map<std::string, Entry> entries;  // by full path
};

// Never destroyed, since threads may use it while the process ends.
Shelf& TheShelf() {
    static auto& shelf = *new Shelf;
    return shelf;
}

// Copies under the lock. An unknown path and a changed file both give empty contents.
Contents Known(const FileState& file) {
    Shelf& shelf = TheShelf();
    const std::lock_guard lock(shelf.mutex);
    const auto found = shelf.entries.find(file.path);
    return found != shelf.entries.end() && found->second.file == file ? found->second.contents : Contents();
}

void Read(const std::string& name, const std::string& path) {
    const bool isPicture = name.ends_with(".png"), isList = name.ends_with(".plist");
    if (!isPicture && !isList && !name.ends_with(".csb") && !name.ends_with(".flick")) return;
    const std::optional<FileState> file = Files::Find(path);  // before reading, so that a file that changes meanwhile won't match
    if (!file) return;

    Entry entry{*file, {}};
    if (isPicture)
        entry.contents.pictureSize = Decoding::PeekSize(*file);
    else if (isList)
        entry.contents.list = std::make_shared<PropertyValue>(PropertyValue::Load(file->path));
    else if (const auto text = Files::Read(file->path))
        entry.contents.scene = SceneData::Parse(*text, name);
    if (isList && entry.contents.list->entries.empty()) TellDeveloper(path + " is no valid property list. Perhaps a tag isn't closed.");

    Shelf& shelf = TheShelf();
    const std::lock_guard lock(shelf.mutex);
    // The swap leaves the old entry in the local, which was declared before the lock and so is
    // destroyed after the mutex is released.
    std::swap(shelf.entries[file->path], entry);
}

class FolderReading final : public Chore {
public:
    FolderReading(fs::path place, fs::path folder) : m_place(std::move(place)), m_folder(std::move(folder)) {}
    void BreakOff() { m_isWanted = false; }

private:
    void Work() override {
        std::error_code error;
        // An error ends the walk without an exception. The flag is checked between files, so a
        // file in hand is finished first. With place /data and folder ui, the file /data/ui/a.csb
        // gets the name ui/a.csb.
        for (fs::recursive_directory_iterator at(m_place / m_folder, error); m_isWanted && !error && at != end(at); at.increment(error))
            Read(at->path().lexically_relative(m_place), at->path());
    }

    const fs::path m_place, m_folder;
    std::atomic<bool> m_isWanted{true};
};

}

void ReadAhead::Start(const std::string& place, const std::string& folder) {
    const auto reading = std::make_shared<FolderReading>(place, folder);
    reading->Start();
    // The lambda shares ownership, so the flag still exists when it runs.
    AtShutDown([reading] { reading->BreakOff(); });
}

void ReadAhead::File(const std::string& name) { Read(name, name); }

std::optional<std::pair<int, int>> ReadAhead::PictureSize(const FileState& file) { return Known(file).pictureSize; }
std::shared_ptr<const SceneData> ReadAhead::Scene(const FileState& file) { return Known(file).scene; }

std::shared_ptr<const PropertyValue> ReadAhead::List(const std::string& name) {
    const std::optional<FileState> file = Files::Find(name);
    // A miss loads the list for this caller and stores nothing.
    if (auto list = file ? Known(*file).list : nullptr) return list;
    return std::make_shared<PropertyValue>(file ? PropertyValue::Load(file->path) : PropertyValue());
}

}
