#pragma once
#include <deque>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "app/packages/LuaLoader.h"
#include "core/Singleton.h"

namespace PvMobile {

/// Downloads packages in groups, which are called modules here. A module has a name and a list of packages (`files`). When its download has
/// ended, successfully or not, the manager forgets the module. Main thread only.
class ResourceManager {
public:
    using OnDone = LuaLoader::OnDone;
    using OnSequenceDone = engine::Callback<void(const std::string& result, const std::string& module)>;

    static ResourceManager* Instance() { return Velkor::Singleton<ResourceManager>::Instance(); }
    ResourceManager();
    ~ResourceManager();

    void AddLoadingFile(const std::string& file, const std::string& module);
    /// Starts the download at once, in parallel with others. `onDone` is called once, or never if the module is restarted or reset first.
    void StartDownload(OnDone onDone, const std::string& module, bool force);
    /// Downloads modules one after the other: waits until no other download is running.
    void StartSequenceDownload(OnSequenceDone onDone, const std::string& module);

    bool IsComplete(const std::string& module) const;  // also true for an unknown module
    bool IsLoading(const std::string& module) const;
    bool IsAllComplete() const;
    bool IsNowLoading() const;                            // true while any module is loading
    int GetProcessTime(const std::string& module) const;  // progress in percent
    int GetAverageProcessTime() const;
    /// True if all packages of the module are installed. Also true for an unknown module, and if `LUA_DYNAMIC_LOADING` is off.
    bool IsInstalled(const std::string& module) const;
    bool IsRequestedFile(const std::string& module) const;  // true if a download of the module has ended, successfully or not
    /// The message for the player after a failed download: `otherwise`, unless the device's storage is full.
    std::string WhyFailed(const std::string& otherwise) const;

    void Reset(const std::string& module);
    void ResetAll();

private:
    enum class State { Registered, Waiting, Loading, Complete };
    struct Module {
        State state = State::Registered;
        std::vector<std::string> files;
        engine::Strong<LuaLoader> loader;
    };
    struct LuaLoadObject {
        std::string module;
        OnSequenceDone onDone;
    };

    Module& AddLoader(const std::string& module);
    void Download(const std::string& module, OnDone onDone, bool force);
    void OnLoadLuaComplete(const std::string& module, const std::string& result, const OnDone& onDone);
    void DownloadLuaLoadObject(const LuaLoadObject& next);
    void CheckNextLoader();
    void Forget(const std::string& module);

    std::map<std::string, Module> m_modules;
    std::deque<LuaLoadObject> m_sequence;  // modules that wait for their turn
    std::set<std::string> m_requested;
    bool m_isDiskFull = false;
    Velkor::Alive m_alive;
};

}
