#include "app/packages/ResourceManager.h"

#include <algorithm>

#include "app/device/DeviceCross.h"
#include "app/packages/NameList.h"
#include "app/packages/Package.h"
#include "app/settings/AppConstants.h"
#include "core/trace/Trace.h"

namespace PvMobile {
namespace {

/// The server has a folder of packages for each version of the app, named after the version's first two numbers: 2_3 for 2.3.1.
std::string BaseUrl() {
    std::string version = DeviceCross::Instance()->GetVersion();
    if (const auto point = version.find('.'); point != version.npos) {
        version[point] = '_';
        version = version.substr(0, version.find('.', point));
    }
    return Velkor::FillText(LUA_DYNAMIC_LOADING_URL, version);
}

}

ResourceManager::ResourceManager() { Velkor::Trace::WriteInfo("ResourceManager::ResourceManager()"); }
ResourceManager::~ResourceManager() = default;

void ResourceManager::AddLoadingFile(const std::string& file, const std::string& module) {
    Module& entry = m_modules[module];
    entry.state = State::Registered;
    entry.files.push_back(file);
}

ResourceManager::Module& ResourceManager::AddLoader(const std::string& module) {
    std::erase_if(m_sequence, [&](const LuaLoadObject& waiting) { return waiting.module == module; });
    Module& entry = m_modules[module];
    entry.state = State::Registered;
    entry.loader = engine::Strong<LuaLoader>::Adopt(new LuaLoader);  // the earlier loader ends without calling its callback
    return entry;
}

void ResourceManager::StartDownload(OnDone onDone, const std::string& module, bool force) {
    AddLoader(module);
    Download(module, std::move(onDone), force);
}

void ResourceManager::StartSequenceDownload(OnSequenceDone onDone, const std::string& module) {
    Module& entry = AddLoader(module);
    LuaLoadObject next{module, std::move(onDone)};
    if (!IsNowLoading()) {
        DownloadLuaLoadObject(next);
        return;
    }
    entry.state = State::Waiting;
    m_sequence.push_back(std::move(next));
}

void ResourceManager::DownloadLuaLoadObject(const LuaLoadObject& next) {
    Download(next.module, [next](const std::string& result) { next.onDone(result, next.module); }, true);
}

void ResourceManager::Download(const std::string& module, OnDone onDone, bool force) {
    Module& entry = m_modules[module];
    entry.state = State::Loading;
    const engine::Strong<LuaLoader> loader = entry.loader;  // the callback may run at once, and remove the module
    loader->UpdateVersion(BaseUrl(), entry.files,
                          {m_alive, [this, module, onDone](const std::string& result) { OnLoadLuaComplete(module, result, onDone); }},
                          force);
}

void ResourceManager::OnLoadLuaComplete(const std::string& module, const std::string& result, const OnDone& onDone) {
    const auto found = m_modules.find(module);
    if (found == m_modules.end()) return;
    found->second.state = State::Complete;
    m_isDiskFull = result.starts_with(kNotWritten);
    onDone(result);
    m_requested.insert(module);
    // The callback may have started the module again.
    if (const auto still = m_modules.find(module); still != m_modules.end() && still->second.state == State::Complete) Forget(module);
    CheckNextLoader();
}

void ResourceManager::CheckNextLoader() {
    if (m_sequence.empty() || IsNowLoading()) return;
    const LuaLoadObject next = std::move(m_sequence.front());
    m_sequence.pop_front();
    DownloadLuaLoadObject(next);
}

bool ResourceManager::IsComplete(const std::string& module) const {
    const auto found = m_modules.find(module);
    return found == m_modules.end() || found->second.state == State::Complete;
}

bool ResourceManager::IsLoading(const std::string& module) const {
    const auto found = m_modules.find(module);
    return found != m_modules.end() && found->second.state == State::Loading;
}

bool ResourceManager::IsAllComplete() const {
    return std::all_of(m_modules.begin(), m_modules.end(), [](const auto& entry) { return entry.second.state == State::Complete; });
}

bool ResourceManager::IsNowLoading() const {
    return std::any_of(m_modules.begin(), m_modules.end(), [](const auto& entry) { return entry.second.state == State::Loading; });
}

int ResourceManager::GetProcessTime(const std::string& module) const {
    const auto found = m_modules.find(module);
    return found != m_modules.end() && found->second.loader ? static_cast<int>(found->second.loader->GetProcessTime()) : 0;
}

int ResourceManager::GetAverageProcessTime() const {
    int sum = 0, count = 0;
    for (const auto& [name, module] : m_modules) {
        if (!module.loader) continue;
        sum += static_cast<int>(module.loader->GetProcessTime());
        ++count;
    }
    return count ? sum / count : 0;
}

bool ResourceManager::IsInstalled(const std::string& module) const {
    const auto found = m_modules.find(module);
    if (!LUA_DYNAMIC_LOADING || found == m_modules.end()) return true;
    return std::ranges::all_of(found->second.files, [](const std::string& file) { return Package(file).IsInstalled(); });
}

bool ResourceManager::IsRequestedFile(const std::string& module) const { return m_requested.contains(module); }

std::string ResourceManager::WhyFailed(const std::string& otherwise) const {
    return m_isDiskFull ? "手機儲存空間不足\n無法下載遊戲資料\n請清出空間後再試一次" : otherwise;
}

void ResourceManager::Reset(const std::string& module) {
    Forget(module);
    CheckNextLoader();  // the end of the module's download would have done this, but now it is ignored
}

void ResourceManager::Forget(const std::string& module) {
    std::erase_if(m_sequence, [&](const LuaLoadObject& waiting) { return waiting.module == module; });
    m_modules.erase(module);
}

void ResourceManager::ResetAll() {
    m_sequence.clear();
    m_requested.clear();
    m_modules.clear();
}

}
