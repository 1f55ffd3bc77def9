#pragma once
#include <future>
#include <set>
#include <string>
#include <vector>

#include "app/web/WebLuaObject.h"
#include "engine/motion/Scheduler.h"
#include "engine/system/Files.h"

namespace PvMobile {

/// Brings the downloadable packages of one module up to date: downloads what has another version than the device, drops what the
/// server no longer lists, and checks that everything is there. Main thread only. It may be released in its own callback.
class LuaLoader : public engine::Object {
public:
    /// "Success" or a failure text. Comes once, at once when `LUA_DYNAMIC_LOADING` is off.
    using OnDone = engine::Callback<void(const std::string& result)>;

    ~LuaLoader() override;

    /// The base address ends in "/". `force`: the server's version file is fetched even when there is a copy.
    void UpdateVersion(const std::string& baseUrl, std::vector<std::string> files, OnDone onDone, bool force);
    float GetProcessTime();  // percent; never falls within a run
    bool IsFinish() const { return !m_isActive; }
    static bool IsUnpacking();  // any loader, on its other thread
    // Of the file that is being downloaded; empty between files.
    const std::string& GetRequestFileName() const { return m_requestedName; }
    const std::string& GetRequestFileVersion() const { return m_requestedVersion; }

    // Where packages live. A name that would lead out of its folder gives an empty path.
    static std::string GetSaveFolderPath(const std::string& name);
    static std::string GetSimpleSaveFolderPath();  // the writable folder, which holds the save folder
    static std::string GetCheckFolderPath(const std::string& name);
    static std::string GetSimpleCheckFolderPath();
    static std::string RemoteVersionPath();  // the copy of the server's version file
    static std::string LocalVersionPath();   // versions on the device
    static std::string CheckListPath();      // versions of unpacked archives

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
    int m_index = -1;  // of the file in hand
    std::string m_requestedName, m_requestedVersion;
    std::set<std::string> m_notInstalled;  // arrived in this run, but broken
    float m_progress = 0;
    bool m_isActive = false;
    bool m_isDiskFull = false;
    std::future<engine::Files::Unzipped> m_installing;
    WebLuaObject m_queue;
    engine::Timers m_timers;
};

}
