#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/system/Files.h"

namespace engine {

struct SceneData;

/// Cache of what a new screen needs from its files: picture sizes, scene files and property lists. It is filled ahead of time on another
/// thread, so that screens don't wait for the disk. The entries are small and are never removed, but they are ignored once their file has
/// changed. All functions except `Start` may be called on any thread.
class ReadAhead {
public:
    /// Starts a worker that reads the picture sizes, scene files and property lists of a folder and its subfolders. `place` is the writable
    /// folder or the search path (see `Files`) that contains the folder.
    static void Start(const std::string& place, const std::string& folder = {});
    /// Reads one file immediately. `name` must be the name by which screens will ask for it.
    static void File(const std::string& name);

    // Empty or null if the file hasn't been read ahead or seems broken.
    static std::optional<std::pair<int, int>> PictureSize(const FileState& file);
    static std::shared_ptr<const SceneData> Scene(const FileState& file);

    /// Reads the list now if it isn't cached. Never null; empty if the file is missing or broken.
    static std::shared_ptr<const PropertyValue> List(const std::string& name);
};

}
