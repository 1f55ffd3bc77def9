#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace PvMobile {

inline constexpr char kNotWritten[] = "Open File Fail.";  // start of a download's error message if a file couldn't be written

/// A file with a JSON object, whose members are packages with their version codes, or the files or folders of one package.
/// Thread-safe: each change rewrites the whole file, under a lock.
class NameList {
public:
    explicit NameList(std::string path) : m_path(std::move(path)) {}

    using Codes = std::map<std::string, std::string>;  // version codes of packages, or checksums of scripts, by name

    std::optional<std::vector<std::string>> Names() const;  // no value if the file is missing or broken
    std::string Code(const std::string& name) const;        // empty if the list lacks the name
    Codes AllCodes() const;
    bool SetCodes(const Codes& codes) const;            // keeps the list's other members; replaces a broken list
    std::string Remove(const std::string& name) const;  // returns an error message for the player, or an empty text

    /// True if a server's answer is a list of packages. Otherwise `problem` receives the reason.
    static bool IsList(const std::string& text, std::string* problem = nullptr);

private:
    std::string m_path;
};

/// Reports a failed download to the analytics service. `where` is a path or a file name.
void ReportDownloadError(const std::string& where, const std::string& reason);

}
