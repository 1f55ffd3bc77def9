#include "app/packages/LuaLoader.h"

#include <algorithm>
#include <atomic>

#include "app/AppHooks.h"
#include "app/names/SharedNames.h"
#include "app/packages/NameList.h"
#include "app/packages/Package.h"
#include "app/settings/AppConstants.h"
#include "core/Singleton.h"
#include "core/files/File.h"
#include "core/files/SafePath.h"
#include "core/text/PercentEncode.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"

namespace PvMobile {
namespace {

using engine::Files;

constexpr char kVersionFile[] = "Version.json";
constexpr int kAttempts = 3;
constexpr std::uint32_t kPriority = 10;

std::atomic<int> s_unpacking{0};

enum DownloadTip { kStarts = 1, kLoadsFile = 2, kChecks = 3 };

void ShowTip(DownloadTip tip) {
    if (GetAppHooks().setDownloadTip) GetAppHooks().setDownloadTip(tip);
}

/// Returns the path of `name` in the folder, or an empty text if the name leads outside. It may begin with "/", as the
/// names in version files do.
std::string Inside(const std::string& folder, const std::string& name) {
    const std::string path = Velkor::SafePath(folder, std::string_view(name).substr(name.starts_with('/')));
    if (path.empty()) Velkor::Trace::WriteWarning("LuaLoader - \"%s\" names nothing inside of %s", name, folder);
    return path;
}

using Installing = std::future<Files::Unzipped>;

bool IsReady(const Installing& installing) {
    return installing.valid() && installing.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

/// Packages that were still being unpacked when their loader was destroyed. The app only waits for them when it ends.
struct Leftovers {
    std::vector<Installing> installing;
};

}

LuaLoader::~LuaLoader() {
    if (!m_installing.valid()) return;
    if (Leftovers* const leftovers = Velkor::Singleton<Leftovers, 1>::Instance()) {
        std::erase_if(leftovers->installing, IsReady);
        leftovers->installing.push_back(std::move(m_installing));
    }
}

std::string LuaLoader::GetSimpleSaveFolderPath() { return Files::WritablePath(); }
std::string LuaLoader::GetSaveFolderPath(const std::string& name) { return Inside(GetSimpleSaveFolderPath() + "Lua/", name); }
std::string LuaLoader::GetSimpleCheckFolderPath() { return GetSimpleSaveFolderPath() + "Lua/checkList/"; }
std::string LuaLoader::GetCheckFolderPath(const std::string& name) { return Inside(GetSimpleCheckFolderPath(), name); }
std::string LuaLoader::RemoteVersionPath() { return GetSaveFolderPath(kVersionFile); }
std::string LuaLoader::LocalVersionPath() { return GetSaveFolderPath("LocalVersion.json"); }
std::string LuaLoader::CheckListPath() { return GetCheckFolderPath("checkList.json"); }

void LuaLoader::UpdateVersion(const std::string& baseUrl, std::vector<std::string> files, OnDone onDone, bool force) {
    ShowTip(kStarts);
    if (onDone) m_onDone = std::move(onDone);
    if (!LUA_DYNAMIC_LOADING) {
        if (const OnDone done = std::exchange(m_onDone, nullptr)) done(RESULT_SUCCESS);
        return;
    }
    m_index = -1;
    m_isDiskFull = false;
    m_files = std::move(files);
    m_baseUrl = baseUrl;
    m_progress = 0;
    m_isActive = true;
    m_timers.Every("LuaLoader::Update", 0.1f, {this, &LuaLoader::Update});
    if (!force && NameList(RemoteVersionPath()).Names()) {
        RequestNextFile();
        return;
    }
    m_queue.loadAsset(
        kVersionFile, m_baseUrl + kVersionFile, [this](const std::string& bytes) { OnVersionSuccess(bytes); },
        [this](const std::string&) { OnVersionFailure(m_queue.GetErrorBuffer()); }, kAttempts, kPriority);
}

float LuaLoader::GetProcessTime() {
    if (!m_isActive || m_index < 0) return 0;
    if (m_files.empty()) return 100;
    const float halves = 2 * static_cast<float>(m_index) + m_queue.GetLoadingPercentage();
    m_progress = std::max(m_progress, std::min(100.0f, halves / static_cast<float>(m_files.size()) * 50));
    return m_progress;
}

bool LuaLoader::IsUnpacking() { return s_unpacking > 0; }

void LuaLoader::Update() {
    if (IsReady(m_installing)) {
        const Files::Unzipped result = m_installing.get();
        if (result != Files::Unzipped::Whole) m_notInstalled.insert(m_requestedName);
        if (result == Files::Unzipped::NotWritten) m_isDiskFull = true;
        RequestNextFile();
    }
    m_queue.Process();
}

void LuaLoader::OnVersionSuccess(const std::string& bytes) {
    // The answer may be the sign-in page of a Wi-Fi network, or an error message. An error message in JSON would count as a version file
    // that lists no packages, and all installed packages would be removed.
    std::string problem;
    if (!NameList::IsList(bytes, &problem)) {
        OnVersionFailure(problem);
        return;
    }
    SaveVersion(bytes);
    RequestNextFile();
}

/// Writes the version file only if it has changed. Many pages download it when they open, and replacing a file may delay frames until
/// it is on the disk.
void LuaLoader::SaveVersion(const std::string& bytes) {
    if (Files::Read(RemoteVersionPath()) == bytes) return;
    // No flush: if the copy gets lost, it is downloaded again.
    m_isDiskFull = !Files::MakeFolder(GetSimpleCheckFolderPath()) || !Velkor::ReplaceFile(RemoteVersionPath(), bytes, false);
    if (m_isDiskFull) ReportDownloadError(RemoteVersionPath(), "Open File Error");
}

void LuaLoader::OnVersionFailure(const std::string& reason) {
    ShowFailedMsg(Velkor::Sprintf("Download Fail.\nFile:[Version.json],\nReason:[%s],\nFrom:[%sVersion.json]-(ovrc)", reason, m_baseUrl));
}

void LuaLoader::RequestNextFile() {
    m_requestedName.clear();
    m_requestedVersion.clear();
    while (++m_index < static_cast<int>(m_files.size())) {
        const std::string& name = m_files[static_cast<std::size_t>(m_index)];
        const std::string remote = NameList(RemoteVersionPath()).Code('/' + name);
        if (remote.empty() || GetSaveFolderPath(name).empty()) continue;
        if (remote == NameList(LocalVersionPath()).Code('/' + name) && Package(name).IsSound()) continue;
        ShowTip(kLoadsFile);
        m_requestedName = name;
        m_requestedVersion = remote;
        RequestFile();
        return;
    }
    CheckAllFile();
}

void LuaLoader::RequestFile() {
    const std::string url = Velkor::Sprintf("%s%s?version=%s", m_baseUrl, m_requestedName, Velkor::PercentEncode(m_requestedVersion));
    m_queue.loadAsset(
        m_requestedName, url, [this](std::string bytes) { OnRequestFileSuccess(std::move(bytes)); },
        [this](const std::string&) { OnRequestFileFailure(); }, kAttempts, kPriority);
}

void LuaLoader::OnRequestFileSuccess(std::string bytes) {
    const auto install = [package = Package(m_requestedName), code = m_requestedVersion](std::string archive) {
        Files::Unzipped result = Files::Unzipped::Broken;
        try {
            result = package.Install(archive, code);
        } catch (const std::exception& error) {
            Velkor::Trace::WriteWarning("LuaLoader - %s can't be installed: %s", package.Base(), error.what());
        }
        --s_unpacking;
        return result;
    };
    ++s_unpacking;
    m_installing = std::async(std::launch::async, install, std::move(bytes));
}

void LuaLoader::OnRequestFileFailure() {
    const std::string from = Velkor::Sprintf("%s %s?version=%d", m_baseUrl, m_requestedName, m_requestedVersion);
    const std::string text = Velkor::Sprintf("Download Fail.\nFile:[%s(%d)],\nFrom:[%s]\nReason:[%s]-(orff)", m_requestedName,
                                             m_requestedVersion, from, m_queue.GetErrorBuffer());
    m_requestedName.clear();
    m_requestedVersion.clear();
    ShowFailedMsg(text);
}

void LuaLoader::CheckAllFile() {
    ShowTip(kChecks);
    DeleteNoUsedFiles();
    CheckEssentialFiles();
    Finish();
}

void LuaLoader::DeleteNoUsedFiles() {
    const auto remote = NameList(RemoteVersionPath()).Names();
    if (!remote) return;
    std::set<std::string> dropped, kept;
    for (const std::string& list : {LocalVersionPath(), CheckListPath()}) {
        for (const std::string& name : NameList(list).Names().value_or(std::vector<std::string>())) {
            const bool isListed = std::find(remote->begin(), remote->end(), name) != remote->end();
            if (name.starts_with('/')) (isListed ? kept : dropped).insert(name.substr(1));
        }
    }
    for (const std::string& name : dropped) {
        const Package package(name);
        package.RemoveFolders({kept.begin(), kept.end()});
        if (const std::string problem = package.Forget(); !problem.empty()) ShowFailedMsg(problem);
    }
}

void LuaLoader::CheckEssentialFiles() {
    for (const std::string& name : m_files) {
        const Package package(name);
        std::string missing;
        const Package::State state = package.Check(missing);
        // After a broken download the previous version is still installed, but the new one is missing.
        const bool isBroken = m_notInstalled.contains(name);
        if (state == Package::State::Whole && !isBroken) continue;

        if (m_isDiskFull) ShowFailedMsg(Velkor::Sprintf("%s\nFile:[%s]-(cef)", kNotWritten, package.Base()));
        const std::string problem = state == Package::State::Whole ? std::string() : package.Forget();
        if (!problem.empty()) ShowFailedMsg(problem);
        ShowFailedMsg(state == Package::State::FileMissing ? Velkor::Sprintf("Check file filed[ %s ]", missing)
                                                           : Velkor::Sprintf("JSON file disappear[ %s ]", package.Base()));
        return;
    }
}

void LuaLoader::Finish() {
    m_requestedName.clear();
    m_requestedVersion.clear();
    m_notInstalled.clear();
    m_isActive = false;
    if (const OnDone done = std::exchange(m_onDone, nullptr)) done(RESULT_SUCCESS);
}

void LuaLoader::ShowFailedMsg(const std::string& text) {
    Velkor::Trace::WriteWarning("ShowFailedMsg: %s", text);
    if (const OnDone done = std::exchange(m_onDone, nullptr)) done(text);
}

}
