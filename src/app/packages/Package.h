#pragma once
#include <string>
#include <vector>

#include "engine/system/Files.h"

namespace PvMobile {

/// A package: one file to download, usually an archive whose files go into the save folder. It has the same name as in its module's file
/// list.
class Package {
public:
    explicit Package(std::string name);

    /// Installs a downloaded version and records its version code. If the archive can't be unpacked, or doesn't contain a list of its
    /// files, the version that was installed before stays. Called on worker threads.
    engine::Files::Unzipped Install(const std::string& bytes, const std::string& code) const;

    bool IsInstalled() const;  // quick: checks that the package's file list exists, not the files
    enum class State { Whole, NotListed, FileMissing };
    State Check(std::string& missingFile) const;
    /// True if no file is missing and no script is damaged. A failing disk can lose files and damage scripts. Scripts without a checksum,
    /// which earlier versions of the app have installed, count as undamaged.
    bool IsSound() const;

    /// Removes the folders that the package has installed, except those in which another package has files.
    void RemoveFolders(const std::vector<std::string>& otherPackages) const;
    /// Removes the package from all lists, so that it counts as not installed. Returns an error message for the player, or an empty text.
    std::string Forget() const;

    const std::string& Base() const { return m_base; }  // the name up to ".zip"

private:
    std::string ListPath(const char* ending) const;
    bool NoteScripts() const;
    static bool IsFromAnother(const std::string& script, const std::string& sum);

    std::string m_name, m_base;
};

}
