#pragma once
#include <optional>
#include <string>
#include <vector>

namespace PvMobile {

/// A JSON object in a file whose members are packages with their version codes, or the files or folders of one package.
/// Any thread; lists are changed whole, and one at a time.
class NameList {
public:
    explicit NameList(std::string path) : m_path(std::move(path)) {}

    std::optional<std::vector<std::string>> Names() const;                 // nothing: missing or broken
    std::string Code(const std::string& name) const;                       // empty: none
    bool SetCode(const std::string& name, const std::string& code) const;  // a broken list starts anew
    std::string Remove(const std::string& name) const;                     // what went wrong, for the player; a missing list is fine

    /// The text is a list, as a server's answer should be.
    static bool IsList(const std::string& text, std::string* problem = nullptr);

private:
    std::string m_path;
};

/// To the analytics; `where` is a path or a file name.
void ReportDownloadError(const std::string& where, const std::string& reason);

}
