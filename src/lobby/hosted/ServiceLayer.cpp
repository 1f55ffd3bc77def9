/*
 * Runs the page of a service whose script draws it. `create` needs the service's script model to
 * exist already; `Create` then opens the script host, registers the buttons and either downloads
 * the files or goes straight to the script. Both ways meet in `RegisterAndExecuteLua`, which also
 * ends the loading view and counts the visit. Buttons mostly just send lobby events, so other code
 * opens the pages they ask for.
 */
#include "lobby/hosted/ServiceLayer.h"

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "app/settings/UserPreferences.h"
#include "core/text/Format.h"
#include "lobby/CommonLobby.h"
#include "lobby/hosted/LusServiceModel.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/pages/WebPage.h"
#include "lobby/stage/DailyCounts.h"
#include "lobby/store/ProductInfo.h"
#include "models/PokerServiceManager.h"
#include "models/PokerServiceModels.h"
#include "ui/Sounds.h"
#include "ui/layers/LoadingView.h"

namespace PvMobile {

using engine::Events;

ServiceLayer* ServiceLayer::create(Pv2::PokerServiceType service, LOBBY_LAYER_TYPE type) {
    // The cast gives null if the service has no model or one of another class. `create` then
    // returns null, so its callers must check the result.
    const auto model = std::dynamic_pointer_cast<LusServiceModel>(Pv2::PokerServiceManager::Instance()->GetPokerServiceLuaModel(service));
    return model ? MakePage<ServiceLayer>(model, service, type) : nullptr;
}

// The base class is built before the members, so the names are read from `model` before it is
// moved into `m_model`.
ServiceLayer::ServiceLayer(std::shared_ptr<LusServiceModel> model, Pv2::PokerServiceType service, LOBBY_LAYER_TYPE type)
    : SwitchLayerLua(model->GetLayerName(), type, "Lua/", model->GetFileName()), m_model(std::move(model)), m_service(service) {}

// A virtual call made in a destructor wouldn't reach a derived class anyway; the qualified name
// makes that plain.
ServiceLayer::~ServiceLayer() { ServiceLayer::Destroy(); }

void ServiceLayer::Create() {
    using namespace LobbyEvent;
    LoadingView::Instance()->SetLayerType(getSelfLayerType());
    m_script.Open(GetLayerName(), this);
    m_script.Event("OnClickHideLayer", {this, &ServiceLayer::OnClickHideLayer});
    m_script.Event("OnClickRefillCoin", {this, &ServiceLayer::OnClickRefillCoin});
    m_script.Event("OnClickMallOpen", [] { Events::Send(kShoppingMall); });
    m_script.Event("OnClickAvatarOpen", [] { Events::Send(kChangeAvatar); });
    m_script.Event("OnClickChangeStar", [] { Events::Send(kChangeStar); });
    m_script.Event("OnClickHideWeb", [] { WebPage::Close(); });
    m_script.Event("OnClickStarAgentOpen", [] { Events::Send(kButton, LOBBY_LAYER_STARAGENT, 0); });

    for (const std::string& file : CommonLobby::Instance()->GetServiceFileList(m_service)) AddLoadFile(file);
    // True means that the files do need a check, in spite of the variable's name. If the script
    // answers false, the download is switched off.
    const bool isChecked = LuaConnecter::GetInstance()->TryLuaCall("CommonLobby", "IsNeedToCheckFile", getSelfLayerType()).ToBool();
    if (!isChecked) SetNeedsDownload(false);
    if (NeedsDownload()) return StartDownload();
    // Without a download nothing else would start the script, so this does it at once and reports
    // success.
    RegisterAndExecuteLua(ScriptPath(), RESULT_SUCCESS);
}

void ServiceLayer::Destroy() {
    // The script's own `Destroy` has to run while the host is still open. As the destructor calls
    // this function too, it must bear being called twice.
    m_script.Call("Destroy");
    m_script.Close();
}

void ServiceLayer::RegisterAndExecuteLua(const std::string& scriptPath, const std::string&) {
    // A service without a name in the table is called by a general phrase, so that the failure
    // message still reads as a sentence.
    const std::string name = Pv2::FindPokerService(m_service).name ? Pv2::Translate(m_service) : "此項目";
    const std::string failure = Velkor::Sprintf("%s目前維修中，請靜候片刻，感謝您的耐心等候。", name);
    ScriptHost::Run(scriptPath, failure, {this, &ServiceLayer::OnClickHideLayer});
    // Runs whether or not the script started, so that the loading view doesn't stay over the
    // failure message. The visit is counted in both cases too.
    LoadingView::Instance()->UnLoading();
    DailyCounts::CountVisit(static_cast<std::int32_t>(UserApplication::sharedUserApplication()->GetAccountId()), m_model->GetLobbyType());
}

void ServiceLayer::OnClickHideLayer() {
    PlayClick();
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

// Unlike the button of `ScriptGameLayer`, this one doesn't ask for the page to be closed.
void ServiceLayer::OnClickRefillCoin() {
    // Figures are bought with diamonds, so the store opens with its list of diamonds.
    if (getSelfLayerType() == LOBBY_LAYER_STARAGENT) UserPreferences::Instance()->SetKeyAndInteger(kDepositTag, DEPOSIT_TAG_DIAMONDS);
    // Sent after the tag is stored, so that a listener which opens the store at once finds it.
    Events::Send(LobbyEvent::kDeposit);
}

}
