#pragma once
#include <deque>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "app/packages/LuaLoader.h"
#include "core/Singleton.h"

namespace PvMobile {

/// Keeps track of package downloads by module: a name with its list of files. Any result, a failure text as much as "Success", ends
/// what is known of a module. Main thread only.
class ResourceManager {
public:
    using OnDone = LuaLoader::OnDone;
    using OnSequenceDone = engine::Callback<void(const std::string& result, const std::string& module)>;

    static ResourceManager* Instance() { return Velkor::Singleton<ResourceManager>::Instance(); }
    ResourceManager();
    ~ResourceManager();

    void AddLoadingFile(const std::string& file, const std::string& module);
    /// At once, beside the others. The callback comes once; not at all when the module is started again or reset before.
    void StartDownload(OnDone onDone, const std::string& module, bool force);
    /// When nothing else is loading, one module after the other.
    void StartSequenceDownload(OnSequenceDone onDone, const std::string& module);

    bool IsComplete(const std::string& module) const;  // or unknown
    bool IsLoading(const std::string& module) const;
    bool IsAllComplete() const;
    bool IsNowLoading() const;                            // any module
    int GetProcessTime(const std::string& module) const;  // percent
    int GetAverageProcessTime() const;
    bool IsInstalled(const std::string& module) const;      // all its files, as far as any are downloaded
    bool IsRequestedFile(const std::string& module) const;  // a download of it has ended, well or not
    /// What to tell of the last download, which has failed: this text, unless the device is full.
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
    std::deque<LuaLoadObject> m_sequence;  // those that wait
    std::set<std::string> m_requested;
    bool m_isDiskFull = false;
    Velkor::Alive m_alive;
};

}
