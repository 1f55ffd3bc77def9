#include "login/verify/VerifyCodeController.h"

#include <cstdlib>

#include "app/settings/ConfigReader.h"
#include "app/text/MultiLanguage.h"
#include "core/IpEndpoint.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"
#include "login/verify/VerifyCodeView.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace PvMobile {
namespace {

constexpr char kStep[] = "VerifyMainProcess";

VerifyConnectEntry ReadServer(const char* key) {
    const std::string text = ConfigReader::Instance()->GetConfigData(key);
    try {
        const auto endpoint = Velkor::IpEndpoint::FromString(text);
        return {endpoint.Address().ToString(), endpoint.Port()};
    } catch (const std::exception&) {
        Velkor::Trace::WriteWarning("VerifyCodeController - %s is no address of a server: \"%s\"", key, text);
        return {};
    }
}

void ShowLostLink() { TellPlayer(MultiLanguage::SystemInfoString("STRING_VERIFY_SERVER_DISCONNECTED")); }

}

VerifyCodeController* VerifyCodeController::Create(VerifyCodeControllerCallbacks* callbacks) {
    auto* controller = engine::Make<VerifyCodeController>();
    controller->m_callbacks = callbacks;
    return controller;
}

VerifyCodeController::VerifyCodeController() : m_model(this, {ReadServer("VerifyIPAddress"), ReadServer("VerifyIPAddress2")}) {}

VerifyCodeController::~VerifyCodeController() = default;

void VerifyCodeController::StartVerifyProcess() {
    if (m_running) return;
    m_running = true;
    m_step = WaitPicture;
    m_codeSent = false;
    m_model.Reset();
    Every(kStep, 0.01f, {this, &VerifyCodeController::VerifyMainProcess});
}

void VerifyCodeController::EndVerifyProcess() {
    if (!m_running) return;
    m_running = false;
    EndTimer(kStep);
}

void VerifyCodeController::VerifyMainProcess() {
    switch (m_step) {
        case WaitPicture:
            m_model.MainProcess();
            if (m_model.GetState() == VerifyCodeModel::HasPicture) ShowPicture();
            break;
        case Shown:
            m_step = WaitCheck;
            break;
        case WaitCheck:
            AwaitJudgement();
            break;
        case Accepted:
            m_step = Done;
            break;
        case WaitRetry:
            if (!std::exchange(m_retry, false)) break;
            m_step = WaitPicture;
            break;
        case Done:
            EndVerifyProcess();
            break;
        case Idle:
            break;
    }
}

void VerifyCodeController::ShowPicture() {
    if (!m_view) {
        m_view = m_place ? VerifyCodeView::Create(ContentSize()) : VerifyCodeView::Create(engine::Vec2());
        AddChild(m_view);
    }
    if (m_place)
        m_view->ResetVerifyCode(m_model.GetPicture(), *m_place);
    else
        m_view->ResetVerifyCode(m_model.GetPicture());
    m_callbacks->OnNewPicture();
    m_outageTold = false;
    m_codeSent = false;
    m_step = Shown;
}

void VerifyCodeController::AwaitJudgement() {
    m_model.MainProcess();
    if (m_model.GetState() == VerifyCodeModel::Accepted) {
        m_step = Accepted;
    } else if (m_model.GetState() == VerifyCodeModel::Rejected) {
        m_step = WaitRetry;
    } else if (m_codeSent && (m_model.IsLinkLost() || m_patience.IsOver())) {
        m_model.Reset();
        ReportLostLink();
    } else if (m_model.IsLinkLost()) {  // for example after a long time in another app; this code can't be checked any more
        m_model.RenewPicture();
        m_step = WaitPicture;
    }
}

bool VerifyCodeController::CheckVerifyCode(const std::string& account, const std::string& code) {
    const auto number = static_cast<std::uint32_t>(std::strtoul(code.c_str(), nullptr, 10));
    m_codeSent = m_model.RequestToVerifyPic(account, number);
    m_patience.Renew();
    if (!m_codeSent) ReportLostLink();
    return m_codeSent;
}

void VerifyCodeController::ReportLostLink() {
    LoadingView::Instance()->UnLoading();
    ShowLostLink();
    m_codeSent = false;
    m_step = WaitPicture;
    m_callbacks->HsServerOnDisconnect();
}

void VerifyCodeController::ConnectFailedWithHSServer() {
    if (!std::exchange(m_outageTold, true)) ShowLostLink();
    m_callbacks->ConnectFailedWithHSServer();
}

}
