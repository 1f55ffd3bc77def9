/*
 * Reads the lobby's configuration from a script and answers questions about pages, buttons and
 * services. An initialization runs the script, starts the download of the files it names, and
 * fills the maps from its lists. The download ends in a callback that sets the two result flags,
 * while `Process` only moves the progress display. Most lookups use the maps and fall back to
 * default records; the functions at the end ask the script on each call instead.
 */
#include "lobby/CommonLobby.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "app/names/SharedNames.h"
#include "app/packages/Package.h"
#include "app/packages/ResourceManager.h"
#include "app/settings/AppConstants.h"
#include "core/trace/Trace.h"
#include "lobby/hosted/CrossGameRecords.h"
#include "lobby/hosted/LusServiceModel.h"
#include "models/PokerServiceManager.h"
#include "script/LuaConnecter.h"
#include "script/LuaJson.h"
#include "ui/layers/LoadingView.h"

namespace PvMobile {
namespace {

constexpr char kName[] = "CommonLobby";  // the script's global table, and the tag of the download
// Says that the feature is under maintenance. `GetLayerMsg` returns it when the script has no text
// of its own.
constexpr char kClosed[] = "此項目目前維修中，請靜候片刻，感謝您的耐心等候。";

// The answer can be nil or of an unexpected kind, so callers check it before they rely on it.
engine::ScriptValue Ask(const char* function, const engine::ScriptValue& argument) {
    return LuaConnecter::GetInstance()->TryLuaCall(kName, function, argument);
}

std::vector<std::string> AskFileList(const char* function, const engine::ScriptValue& argument) {
    FileList files;
    AskLuaJson(kName, function, argument, "FileList", files);
    return files.list;
}

std::uint16_t CurrentGameId() { return UserApplication::sharedUserApplication()->m_gameId; }

}

// The script has to run first, because the other steps call its functions. If it returns no file
// list, the failure is recorded before the other lists are read, and they are read all the same.
void CommonLobby::Initailize() {
    LuaConnecter::GetInstance()->ExecuteLuaFile(LOBBY_SCRIPT_PATHS[0].lobby);
    PreDowloadFileList();
    GetLayerEventList();
    GetToolButtonList();
    GetTopButtonList();
    InitServiceList();
}

void CommonLobby::AppleInitailize() {
    LuaConnecter::GetInstance()->ExecuteLuaFile(LOBBY_SCRIPT_PATHS[1].lobby);
    PreDowloadFileList();
    GetTopButtonList();
}

// The download

void CommonLobby::PreDowloadFileList() {
    const engine::ScriptValue answer = Ask("PreDowloadFileList", ConfigCross::GAME_ID);
    if (answer.IsNil()) {
        // A script is damaged. Nothing else notices this if its package was installed without checksums, so make the
        // next attempt download the package again.
        Package("GameAppBase.zip").Forget();
        OnPreDowloadComplete(RESULT_ERROR);  // the login stage waits for this, and offers another attempt
        return;
    }
    FileList files;
    ReadLuaJson(answer, "FileList", files);
    ResourceManager& resources = *ResourceManager::Instance();
    // The tag has to be the same here, in `StartDownload` and in `Process`, because it tells this
    // download from others.
    for (const std::string& file : files.list) resources.AddLoadingFile(file, kName);
    LoadingView::Instance()->DownloadLoading();
    resources.StartDownload({m_alive, [this](const std::string& result) { OnPreDowloadComplete(result); }}, kName, false);
}

void CommonLobby::OnPreDowloadComplete(const std::string& result) {
    Velkor::Trace::WriteInfo("##########CommonLobby::OnPreDowloadComplete -> Download result : [%s]", result);
    m_isSucceeded = result == RESULT_SUCCESS;
    // `Process` stops its updates as soon as `m_isComplete` is set, so without this line the
    // display could stay below 100.
    if (m_isSucceeded) LoadingView::Instance()->UpdateDownloadPercent(100);
    // A failed download is complete too. Only both flags together tell success from failure.
    m_isComplete = true;
}

void CommonLobby::Process() {
    const ResourceManager& resources = *ResourceManager::Instance();
    if (!m_isComplete && resources.IsLoading(kName)) LoadingView::Instance()->UpdateDownloadPercent(resources.GetProcessTime(kName));
}

// Lists of the script

void CommonLobby::GetLayerEventList() {
    // Clearing first removes entries that the script no longer lists. If it lists a `layerType`
    // twice, the later entry stays.
    m_layerEvents.Clear();
    LayerEventList events;
    AskLuaJson(kName, "GetLayerEventList", nullptr, "LayerEventList", events);
    for (const LayerEventObject& event : events.eventList) m_layerEvents.InsertOrUpdate(event.layerType, event);
}

void CommonLobby::GetTopButtonList() {
    m_topButtons.Clear();
    TopButtonList buttons;
    AskLuaJson(kName, "GetTopButtonList", nullptr, "TopButtonList", buttons);
    for (const TopButtonObject& button : buttons.buttonList) m_topButtons.InsertOrUpdate(button.buttonType, button);
}

void CommonLobby::GetToolButtonList() {
    m_toolButtons.Clear();
    ToolButtonList buttons;
    // The script gets the current game's id, so after a change of game the map keeps the old
    // game's buttons until this runs again.
    AskLuaJson(kName, "GetToolButtonList", CurrentGameId(), "ToolButtonList", buttons);
    for (const ToolButtonObject& button : buttons.buttonList) m_toolButtons.InsertOrUpdate(button.toolType, button);
}

void CommonLobby::InitPokerService() {
    Pv2::PokerServiceManager& manager = *Pv2::PokerServiceManager::Instance();
    const auto& userClient = UserApplication::sharedUserApplication()->GetUserClient();
    if (manager.IsInitialised()) return manager.UpdateService(userClient);
    manager.Init(userClient);
    // Makes a model for each service in `m_services`, so `InitServiceList` has to run first.
    // Services that a later list adds get no model here while the manager stays initialised,
    // because the function returns early above.
    for (const ServiceObject& service : GetServiceList()) {
        const Pv2::PokerServiceType type = service.pokerServiceType;
        // The manager files the model under `serviceType`, but the model and the script's
        // `GetIsJson` get `pokerServiceType`. Don't swap the two.
        manager.AddLuaServiceModel(service.serviceType, std::make_shared<LusServiceModel>(type, IsJson(type), &manager));
    }
    // Comes last, so that the models are already registered when the manager starts.
    manager.Start();
}

void CommonLobby::InitServiceList() {
    m_services.Clear();
    ServiceList services;
    AskLuaJson(kName, "GetServiceList", CurrentGameId(), "ServiceList", services);
    // The key is `pokerServiceType`. Of two entries that share it, only the later remains, and the
    // searches by page or game can't find the other.
    for (const ServiceObject& service : services.serviceList) m_services.InsertOrUpdate(service.pokerServiceType, service);
}

// Pages and buttons

std::string CommonLobby::GetEventName(LOBBY_LAYER_TYPE type) const {
    LayerEventObject event;
    // The result of `Find` isn't needed: after a miss, the record still has its defaults, and
    // these are the answer.
    m_layerEvents.Find(type, event);
    return event.eventName;
}
LOBBY_LAYER_TYPE CommonLobby::GetLayerType(TOP_BUTTON_TYPE type) const {
    TopButtonObject button;
    m_topButtons.Find(type, button);
    return button.layerType;
}
std::vector<ToolButtonObject> CommonLobby::GetToolBarItemList() const {
    const auto buttons = m_toolButtons.GetValuesSnapshot();
    return {buttons.begin(), buttons.end()};
}
ToolButtonObject CommonLobby::GetToolButton(ToolType tool) const {
    ToolButtonObject button;
    m_toolButtons.Find(tool, button);
    return button;
}

// Services

std::vector<ServiceObject> CommonLobby::GetServiceList() const {
    const auto services = m_services.GetValuesSnapshot();
    return {services.begin(), services.end()};
}

/// Returns the first service that matches, or an empty record.
template <class Matches>
ServiceObject CommonLobby::FindService(Matches matches) const {
    const auto services = m_services.GetValuesSnapshot();
    const auto found = std::find_if(services.begin(), services.end(), matches);
    // `found` points into the local snapshot, so the record is returned as a copy.
    return found == services.end() ? ServiceObject() : *found;
}
ServiceObject CommonLobby::GetService(Pv2::PokerServiceType type) const {
    ServiceObject service;
    m_services.Find(type, service);
    return service;
}

bool CommonLobby::ContainsLayerType(LOBBY_LAYER_TYPE type) const {
    const auto services = m_services.GetValuesSnapshot();
    return std::any_of(services.begin(), services.end(), [&](const ServiceObject& service) { return service.layerType == type; });
}
bool CommonLobby::ContainsGameType(GameType type) const {
    const auto services = m_services.GetValuesSnapshot();
    return std::any_of(services.begin(), services.end(), [&](const ServiceObject& service) { return service.gameType == type; });
}
// If several services share a page, the order of the snapshot decides which one is returned.
// Without a match, the result is the default `pokerServiceType`; use `ContainsLayerType` to tell
// whether there is a match.
Pv2::PokerServiceType CommonLobby::GetPokerServiceType(LOBBY_LAYER_TYPE type) const {
    return FindService([&](const ServiceObject& service) { return service.layerType == type; }).pokerServiceType;
}
Pv2::PokerServiceType CommonLobby::GetPokerServiceType(GameType type) const {
    return FindService([&](const ServiceObject& service) { return service.gameType == type; }).pokerServiceType;
}
LOBBY_LAYER_TYPE CommonLobby::GetLobbyType(Pv2::PokerServiceType service) const { return GetService(service).layerType; }
std::string CommonLobby::GetLayerName(Pv2::PokerServiceType service) const { return GetService(service).layerName; }
GameType CommonLobby::GetAmusementGameType(Pv2::PokerServiceType service) const {
    // Tests for the service first, so the 0 for an unlisted one doesn't depend on the default in
    // `ServiceObject`.
    return m_services.Contains(service) ? GetService(service).gameType : GameType(0);
}

// Questions to the script

std::string CommonLobby::GetLayerMsg(LOBBY_LAYER_TYPE type) const {
    const engine::ScriptValue answer = Ask("GetLayerMsg", type);
    return answer.GetKind() == engine::ScriptValue::Kind::Text ? answer.ToText() : kClosed;
}
bool CommonLobby::IsJson(Pv2::PokerServiceType service) const { return Ask("GetIsJson", service).ToBool(); }
int CommonLobby::GetU2SCommandType(Pv2::PokerServiceType service) const {
    const engine::ScriptValue answer = Ask("GetU2SCommandType", service);
    // An answer that isn't a number also gives 0, so callers can't tell it from a 0 that the
    // script returns.
    return answer.GetKind() == engine::ScriptValue::Kind::Number ? answer.ToInt() : 0;
}
std::vector<std::string> CommonLobby::GetServiceFileList(Pv2::PokerServiceType service) const {
    return AskFileList("GetFileList", service);
}
std::vector<std::string> CommonLobby::GetLobbyFileList() const { return AskFileList("GetLobbyFileList", nullptr); }

}
