#pragma once
#include <future>
#include <set>
#include <string>
#include <vector>

#include "app/web/WebLuaObject.h"
#include "engine/motion/Scheduler.h"
#include "engine/system/Files.h"

namespace PvMobile {

/// Brings the packages of one module up to date: downloads those that have another version than the installed ones or are damaged, and
/// checks that no file is missing. Also removes all installed packages, of any module, that the server no longer lists. Main thread only,
/// except for the static functions. The callback may release the loader.
class LuaLoader : public engine::Object {
public:
    /// `result` is "Success" or an error message. Called at most once, and possibly before `UpdateVersion` returns. If
    /// `LUA_DYNAMIC_LOADING` is off, nothing is downloaded, and the result is "Success" at once.
    using OnDone = engine::Callback<void(const std::string& result)>;

    ~LuaLoader() override;

    /// `baseUrl` ends in "/". With `force`, the server's version file, which lists its packages, is downloaded even if the device has a
    /// copy.
    void UpdateVersion(const std::string& baseUrl, std::vector<std::string> files, OnDone onDone, bool force);
    float GetProcessTime();  // progress in percent; never decreases during an update
    bool IsFinish() const { return !m_isActive; }
    static bool IsUnpacking();  // true while any loader unpacks a package
    // The package that is being downloaded or unpacked; empty if there is none.
    const std::string& GetRequestFileName() const { return m_requestedName; }
    const std::string& GetRequestFileVersion() const { return m_requestedVersion; }

    // Where packages are stored: their files in the save folder, and lists of these files in the check folder. The path is empty if the
    // name would lead out of the folder.
    static std::string GetSaveFolderPath(const std::string& name);
    static std::string GetSimpleSaveFolderPath();  // the writable folder, which holds the save folder
    static std::string GetCheckFolderPath(const std::string& name);
    static std::string GetSimpleCheckFolderPath();
    static std::string RemoteVersionPath();  // the copy of the server's version file
    static std::string LocalVersionPath();   // file with the versions of all installed packages
    static std::string CheckListPath();      // file with the versions of those packages that were unpacked from an archive

private:
    void Update();
    void OnVersionSuccess(const std::string& bytes);
    void SaveVersion(const std::string& bytes);
    void OnVersionFailure(const std::string& reason);
    void RequestNextFile();
    void RequestFile();
    void OnRequestFileSuccess(std::string bytes);
    void OnRequestFileFailure();
    void CheckAllFile();
    void DeleteNoUsedFiles();
    void CheckEssentialFiles();
    void Finish();
    void ShowFailedMsg(const std::string& text);

    OnDone m_onDone;
    std::string m_baseUrl;
    std::vector<std::string> m_files;
    int m_index = -1;  // the current file in `m_files`
    std::string m_requestedName, m_requestedVersion;
    std::set<std::string> m_notInstalled;  // packages that this update downloaded, but couldn't install
    float m_progress = 0;
    bool m_isActive = false;
    bool m_isDiskFull = false;
    std::future<engine::Files::Unzipped> m_installing;
    WebLuaObject m_queue;
    engine::Timers m_timers;
};

}
