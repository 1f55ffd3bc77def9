#include "ui/layers/SwitchLayerLua.h"

#include <algorithm>

#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "app/packages/LuaLoader.h"
#include "app/packages/ResourceManager.h"
#include "app/settings/AppConstants.h"
#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace PvMobile {

SwitchLayerLua::SwitchLayerLua(std::string name, LOBBY_LAYER_TYPE selfType, std::string scriptFolder, std::string scriptFile)
    : SwitchLayer(std::move(name), selfType), m_scriptFolder(std::move(scriptFolder)), m_scriptFile(std::move(scriptFile)) {}

SwitchLayerLua::~SwitchLayerLua() { ResourceManager::Instance()->Reset(GetLayerName()); }

void SwitchLayerLua::AddLoadFile(const std::string& file) { ResourceManager::Instance()->AddLoadingFile(file, GetLayerName()); }

std::string SwitchLayerLua::ScriptPath() const {
    const bool isDownloaded = LUA_DYNAMIC_LOADING == 1 && !m_scriptFile.empty();  // a native page has no script
    return isDownloaded ? LuaLoader::GetSaveFolderPath(m_scriptFile) : m_scriptFolder + m_scriptFile;
}

// A package can be missing even if the page has used it before: each download deletes packages that aren't in the platform's list of
// packages at that time.
bool SwitchLayerLua::NeedsDownload() const { return m_needsDownload || !ResourceManager::Instance()->IsInstalled(GetLayerName()); }

void SwitchLayerLua::StartDownload() {
    if (std::exchange(m_started, true)) return;
    const bool downloads = NeedsDownload();
    m_state = downloads ? State::Downloading : State::LoadScript;
    if (!downloads) return;
    m_loading.Begin(LoadingHold::Download);
    ResourceManager::Instance()->StartDownload({this, &SwitchLayerLua::OnLoadLuaComplete}, GetLayerName(), true);
}

void SwitchLayerLua::FakeDownload(const std::string& scriptPath, const std::string& loadResult) {
    m_started = true;
    LoadingView::Instance()->UpdateDownloadPercent(100);
    RegisterAndExecuteLua(scriptPath, loadResult);
    m_state = State::ScriptStarted;
    m_loading.Begin(LoadingHold::Translucent);
}

bool SwitchLayerLua::HasFailed(const std::string& loadResult) { return loadResult != RESULT_SUCCESS; }

std::string SwitchLayerLua::GetAllFileResult() const {
    const auto first = std::find_if(m_results.begin(), m_results.end(), HasFailed);
    if (first == m_results.end()) return RESULT_SUCCESS;
    return *first + Velkor::Sprintf("( %d )", static_cast<int>(std::count_if(first, m_results.end(), HasFailed)));
}

void SwitchLayerLua::Update(float dt) {
    LoadingView& loading = *LoadingView::Instance();
    const ResourceManager& resources = *ResourceManager::Instance();
    switch (m_state.Tick()) {
        case State::Created:
            break;
        case State::Downloading:
            loading.UpdateDownloadPercent(resources.GetProcessTime(GetLayerName()));
            if (resources.IsComplete(GetLayerName())) m_state = State::Downloaded;
            break;
        case State::Downloaded:
            if (m_state.IsEntered()) loading.UpdateDownloadPercent(100);
            if (loading.IsLoadingCompelete()) m_state = State::LoadScript;
            break;
        case State::LoadScript:
            if (!AwaitReady(dt)) break;
            m_state = State::Running;
            RunScript();
            break;
        case State::ScriptStarted:
            if (AwaitReady(dt)) m_state = State::Running;
            break;
        case State::Running:
            m_loading.Release();
            m_state.IsEntered() ? OnReady() : LayerProcess(dt);
            break;
    }
}

bool SwitchLayerLua::AwaitReady(float dt) {
    if (m_state.IsEntered()) m_patience.Renew();
    if (IsReady(dt)) return true;
    // If nothing was downloaded, the loading view isn't visible yet.
    if (!LoadingView::Instance()->getIsLoading()) m_loading.Begin(LoadingHold::Translucent);
    if (m_patience.IsOver()) OnNotReady();
    return false;
}

void SwitchLayerLua::OnNotReady() {
    TellPlayer(Patience::Reason());
    LoadingView::Instance()->UnLoading();
    engine::Events::Send(LobbyEvent::kSwitchLayer, this);
}

void SwitchLayerLua::RunScript() {
    const std::string result = GetAllFileResult();
    if (HasFailed(result)) Velkor::Trace::WriteError(result);
    RegisterAndExecuteLua(ScriptPath(), result);

    // Some pages show their own message about the failure, and one is enough. If the download was only for a missing package, there is no
    // message: the page may work without it.
    if (HasFailed(result) && m_needsDownload && !MsgBoxMgr::GetInstance()->HaveStageMsg())
        TellPlayer(ResourceManager::Instance()->WhyFailed("「無法正常進入遊戲\n請確認網路環境或重新登入」"));
}

void SwitchLayerLua::OnReady() { LoadingView::Instance()->UnLoading(); }

}
