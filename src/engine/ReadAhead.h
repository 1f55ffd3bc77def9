#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/system/Files.h"

namespace engine {

struct SceneData;

/// What making a screen has to know of its files, read before and on another thread: the sizes of pictures, scene files, property lists.
/// That is little, and stays: one entry a path. An entry holds only while its file is unchanged. Any thread may call, but for `Start`.
class ReadAhead {
public:
    /// Has a worker read all files of a folder, which lies in `place`: the writable folder or a search path.
    static void Start(const std::string& place, const std::string& folder = {});
    /// Reads one file now, which callers will ask for by that name.
    static void File(const std::string& name);

    /// Nothing when the file hasn't been read ahead, or is broken.
    static std::optional<std::pair<int, int>> PictureSize(const FileState& file);
    static std::shared_ptr<const SceneData> Scene(const FileState& file);

    /// Reads it now if need be. Never null: a missing or broken file gives an empty list.
    static std::shared_ptr<const PropertyValue> List(const std::string& name);
};

}
