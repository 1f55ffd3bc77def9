#pragma once
#include <string>
#include <vector>

#include "engine/system/Files.h"

namespace PvMobile {

/// One downloadable file, as a rule an archive with files of the save folder. Its name is the one in the module's file list.
class Package {
public:
    explicit Package(std::string name);

    /// Puts a downloaded version in place and records its code. An archive that can't be unpacked whole, or doesn't list its files,
    /// is dropped: what was installed before stays. For worker threads.
    engine::Files::Unzipped Install(const std::string& bytes, const std::string& code) const;

    bool IsInstalled() const;  // not forgotten since; quick, and doesn't look for its files
    enum class State { Whole, NotListed, FileMissing };
    State Check(std::string& missingFile) const;
    /// Whole, and its scripts are those that were installed: a disk may fail. Packages from before scripts had checksums pass.
    bool IsSound() const;

    /// The folders that it installed go, but for those in which another package has files.
    void RemoveFolders(const std::vector<std::string>& otherPackages) const;
    /// It counts as not installed, and the copy of the server's list forgets it. What went wrong, for the player; empty: nothing.
    std::string Forget() const;

    const std::string& Base() const { return m_base; }  // the name up to ".zip"

private:
    std::string ListPath(const char* ending) const;
    bool NoteScripts() const;
    static bool IsFromAnother(const std::string& script, const std::string& sum);

    std::string m_name, m_base;
};

}
