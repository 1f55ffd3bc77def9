#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace PvMobile {

inline constexpr char kNotWritten[] = "Open File Fail.";  // how a download's result begins when the disk took no more

/// A JSON object in a file whose members are packages with their version codes, or the files or folders of one package.
/// Any thread; lists are changed whole, and one at a time.
class NameList {
public:
    explicit NameList(std::string path) : m_path(std::move(path)) {}

    using Codes = std::map<std::string, std::string>;  // by name

    std::optional<std::vector<std::string>> Names() const;  // nothing: missing or broken
    std::string Code(const std::string& name) const;        // empty: none
    Codes AllCodes() const;
    bool SetCodes(const Codes& codes) const;            // beside the others; a broken list starts anew
    std::string Remove(const std::string& name) const;  // what went wrong, for the player; a missing list is fine

    /// The text is a list, as a server's answer should be.
    static bool IsList(const std::string& text, std::string* problem = nullptr);

private:
    std::string m_path;
};

/// To the analytics; `where` is a path or a file name.
void ReportDownloadError(const std::string& where, const std::string& reason);

}
