/*
 * Packs files into zip archives and publishes them together with a list of versions.
 * PackageArchive shortens the paths and adds two JSON listings, and ZipArchive writes the bytes.
 * Packages sets a page for each archive, and after each change sets Version.json anew from
 * m_versions.
 */
#include "practice/web/Packages.h"

#include <json/value.h>

#include "core/files/Json.h"
#include "practice/web/Checksum.h"

namespace practice::web {
namespace {

/// Appends {number, size in bytes} pairs in little-endian order, as zip archives need it.
void Put(std::string& out, std::initializer_list<std::pair<std::uint32_t, int>> numbers) {
    // The lowest byte comes first, so {0x800, 2} appends 00 08. A size may be 4 at most, the width
    // of the number.
    for (const auto& [number, size] : numbers) {
        for (int i = 0; i < size; ++i) out += static_cast<char>(number >> 8 * i);
    }
}

}

std::string JsonOf(const Fields& members) {
    // Starts as an object, so that no members give {} instead of null.
    Json::Value object(Json::objectValue);
    for (const auto& [name, value] : members) object[name] = value;
    return Velkor::JsonText(object);
}

std::string ZipArchive(const Fields& files) {
    // The files are stored without compression, so both size fields below hold the same number.
    // Time and day are fixed, so equal files give equal archives.
    constexpr std::uint32_t kVersion = 20, kUtf8 = 0x800, kStored = 0, kTime = 0, kDay = 0x21;
    std::string archive, directory;
    for (const auto& [name, bytes] : files) {
        // The offset is taken before the entry is appended, because the directory must point to
        // the entry's start.
        const auto offset = static_cast<std::uint32_t>(archive.size()), size = static_cast<std::uint32_t>(bytes.size());
        const auto nameSize = static_cast<std::uint32_t>(name.size()), sum = Crc32(bytes);
        archive += "PK\3\4";
        Put(archive,
            {{kVersion, 2}, {kUtf8, 2}, {kStored, 2}, {kTime, 2}, {kDay, 2}, {sum, 4}, {size, 4}, {size, 4}, {nameSize, 2}, {0, 2}});
        archive += name + bytes;
        directory += "PK\1\2";
        Put(directory, {{kVersion, 2}, {kVersion, 2}, {kUtf8, 2}, {kStored, 2}, {kTime, 2}, {kDay, 2}, {sum, 4}, {size, 4}, {size, 4}});
        Put(directory, {{nameSize, 2}, {0, 2}, {0, 2}, {0, 2}, {0, 2}, {0, 4}, {offset, 4}});
        directory += name;
    }
    // `start` must be measured before the directory is appended. The count has two bytes, enough
    // for 65535 files.
    const auto count = static_cast<std::uint32_t>(files.size()), start = static_cast<std::uint32_t>(archive.size());
    archive += directory + "PK\5\6";
    Put(archive, {{0, 2}, {0, 2}, {count, 2}, {count, 2}, {static_cast<std::uint32_t>(directory.size()), 4}, {start, 4}, {0, 2}});
    return archive;
}

std::string PackageArchive(const std::string& name, const Fields& files) {
    // Without a slash, npos + 1 wraps to 0 and nothing is cut off. For "A/B.zip" it is 2, so
    // "A/B/x.lua" is packed as "B/x.lua" and the base name is "B".
    const std::size_t folder = name.rfind('/') + 1;  // length of the folder's name; the archive is unpacked there
    Fields archive, paths, folders;
    for (const auto& [path, bytes] : files) {
        archive[path.substr(folder)] = bytes;
        // Only the keys matter in both listings; their values stay empty. Paths get a slash in
        // front, folders don't.
        paths['/' + path];
        if (const auto slash = path.rfind('/'); slash != path.npos) folders[path.substr(0, slash)];
    }
    const std::string base = name.substr(folder, name.find(".zip") - folder);
    archive[base + ".json"] = JsonOf(paths);
    archive[base + "_folder.json"] = JsonOf(folders);
    return ZipArchive(archive);
}

void Packages::PutBytes(const std::string& name, const std::string& version, const std::string& bytes) {
    // The page holds its own copy of the bytes. It is set before the new version is told.
    m_platform.Page(m_folder + name, [bytes](const Request&) { return Answer{200, bytes, "application/zip"}; });
    m_versions['/' + name] = version;
    TellVersions();
}

void Packages::Drop(const std::string& name) {
    m_platform.Page(m_folder + name, [](const Request&) { return Answer{404, "not found"}; });
    m_versions.erase('/' + name);
    TellVersions();
}

void Packages::TellVersions() {
    // The text is made now, not at the request, so every change of m_versions needs another call.
    m_platform.Page(m_folder + "Version.json",
                    [text = JsonOf(m_versions)](const Request&) { return Answer{200, text, "application/json"}; });
}

}
