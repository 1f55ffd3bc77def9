/*
 * Joins a relative name to a folder part by part, dropping "." parts and refusing names that could
 * leave it.
 */
#include "core/files/SafePath.h"

#include "core/text/AnsiString.h"

namespace Velkor {

std::string SafePath(const std::string& folder, std::string_view name) {
    if (name.starts_with('/') || name.find_first_of(std::string_view("\\\0", 2)) != name.npos) return {};
    std::string path;
    for (const std::string& part : AnsiString::Split(name, '/')) {
        if (part == "..") return {};
        if (part != ".") path += '/' + part;
    }
    if (path.empty()) return {};
    // Each part brought its own '/': "a/" and "b" give "a/b", and an empty folder gives "b".
    if (folder.empty() || folder.ends_with('/')) path.erase(0, 1);
    return folder + path;
}

bool IsPlainFileName(std::string_view name) { return name.find('/') == name.npos && !SafePath("", name).empty(); }

}
