/*
 * Signs in at the account server over one link, a step with each MainProcess. An account login
 * prepares its link in one step and opens it in the next, while a login with a web code does both
 * at once. LinkOpener connects on its own thread, and FollowLink leaves the link alone until that
 * has ended. It then permits or denies the login, waits for a retry, or begins again at m_way. The
 * callbacks come from MainProcess after the state has become Finished, so they may begin another
 * login.
 */
#include "login/LoginModel.h"

#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "app/social/FacebookCross.h"
#include "app/social/Yahoo.h"
#include "app/web/WebLoginCode.h"
#include "core/text/Format.h"
#include "core/time/TickClock.h"
#include "net/link/PvLoginTransceiver.h"

namespace PvMobile {
namespace {

constexpr std::uint64_t kRetryInterval = 2000;  // ms
constexpr std::uint32_t kLongestLogin = 60000;  // ms until the login has failed; the link itself may wait longer

}

LoginModel::LoginModel(std::uint16_t gameKind, const std::string& version, std::uint16_t clientType, const std::string& clientText,
                       std::uint8_t variation) {
    m_request.gameKind = gameKind;
    m_request.appVersion = version;
    m_request.clientType = clientType;
    m_request.clientText = clientText;
    m_request.variation = variation;
}

LoginModel::~LoginModel() = default;

void LoginModel::SetUserInfo(const std::string& account, const std::string& password) {
    m_account = account;
    m_password = password;
}

void LoginModel::DoLogin() {
    m_verifies = false;
    m_retries = kMostRetries;
    Begin(Account);
}

void LoginModel::DoLoginWithVerifyCode(const tagHSEncodeResult& result) {
    m_verifies = true;
    m_verifyResult = result;
    Begin(Account);
}

void LoginModel::DoFbLogin() {
    m_webCode = FacebookCross::Instance()->GetFacebookLc();
    Begin(Facebook);
}

void LoginModel::DoYahooLogin() {
    m_webCode = ::Yahoo::Instance()->GetToken();
    Begin(Yahoo);
}

void LoginModel::DoGuestLogin(const std::string& credential) {
    m_webCode = credential;
    Begin(Guest);
}

void LoginModel::DoDisconnect() {
    m_state = Finished;
    // Joins the worker thread first, because the link belongs to it until connect has ended.
    m_opener.GiveUp();
    if (!m_link) return;
    m_link->Disconnect();
    m_link->MainProcess();
}

void LoginModel::Begin(State way) { m_state = m_way = way; }

void LoginModel::MainProcess() {
    // HasSlept stands first so that it runs at each step, even when m_hasSlept is true already.
    m_hasSlept = Velkor::HasSlept(m_steppedAt) || m_hasSlept;
    switch (m_state) {
        case Account:
            PrepareAccountLogin();
            m_state = Connect;
            break;
        case Connect:
            ConnectWithAccount();
            break;
        case Facebook:
            ConnectWithWebCode(&Pv2::PvLoginTransceiver::FacebookConnect);
            break;
        case Guest:
            ConnectWithWebCode(&Pv2::PvLoginTransceiver::GuestConnect);
            break;
        case Yahoo:
            ConnectWithWebCode(&Pv2::PvLoginTransceiver::YahooConnect);
            break;
        case Linked:
            FollowLink();
            break;
        case Permitted:
            TakeOverPermission();
            break;
        case Refused:
            m_state = Finished;
            if (m_callbacks) m_callbacks->OnAccessDenied(m_denyReason);
            break;
        case WaitRetry:
            // After DoLogin there are three retries, each more than 2000 ms after the answer. The
            // fourth answer of this kind finds m_retries at 0 and ends the login with the reason
            // None.
            if (m_retries <= 0) {
                Deny(Pv2::AccessDenyReason::None);
            } else if (Velkor::TickClock::Now() - m_retryTime > kRetryInterval) {
                --m_retries;
                // Back to the first state and not to Linked, since a retry needs a new link.
                m_state = m_way;
            }
            break;
        case Idle:
        case Finished:
            break;
    }
}

void LoginModel::PrepareAccountLogin() {
    m_parameters.userName = m_account;
    m_parameters.password = m_password;
    m_parameters.loginFlag = 1;
    m_parameters.loginValue = m_verifies ? m_verifyResult.number : 0;
    MakeLink(ConfigCross::IsMahjongProduct() ? SORVANTA_MAHJONG_REVIEW_LOGIN_SERVER : SORVANTA_REVIEW_LOGIN_SERVER);
}

void LoginModel::ConnectWithAccount() {
    // A password goes before the check key. Without either, the login is still tried by the
    // ordinary way.
    if (!m_password.empty() || m_checkKey == 0) {
        Open(&Pv2::PvLoginTransceiver::Connect);
        return;
    }
    // Clears the key as it is used, so that a later login can't send it again.
    m_parameters.loginValue = std::exchange(m_checkKey, 0);
    Open(&Pv2::PvLoginTransceiver::ProceedConnectWithCheckKey);
}

void LoginModel::ConnectWithWebCode(Way way) {
    m_verifies = false;
    // Comes before MakeLink, which copies loginFlag from the parameters into the request.
    FromWebLoginCode(m_webCode, m_parameters);
    MakeLink(SORVANTA_REVIEW_LOGIN_SERVER);
    Open(way);
}

std::string LoginModel::GetLoginIpAddress() { return Velkor::Sprintf("%s:%d", LOGIN_IPADDRESS, s_port); }

void LoginModel::MakeLink(const char* reviewHost) {
    m_parameters.server = Velkor::IpEndpoint::FromString(GetLoginIpAddress());
    // Replaces the host but keeps the port of the address above.
    if (IsAppleTest()) m_parameters.server = Velkor::IpEndpoint(Velkor::IpAddress(reviewHost), m_parameters.server.Port());
    m_request.request = m_parameters.loginFlag;
    m_request.verifyKind = m_verifies ? m_verifyResult.kind : 0;
    m_request.verifyData = m_verifies ? m_verifyResult.data : decltype(m_verifyResult.data){};
    m_opener.GiveUp();
    m_link = std::make_shared<Pv2::PvLoginTransceiver>(0);
    m_link->SetRequestTransfer(m_request);
}

void LoginModel::Open(Way way) {
    m_state = Linked;
    // The time limit and the sleep flag start afresh for each link, retries included.
    m_patience.Start(kLongestLogin);
    m_hasSlept = false;
    // The worker gets its own copies of the link pointer and the parameters, so it doesn't read
    // members that this thread may change meanwhile.
    m_opener.Open(m_link, [link = m_link, way, parameters = m_parameters] { (*link.*way)(parameters); });
}

void LoginModel::FollowLink() {
    // Everything below waits for the worker, the time limit included.
    if (!m_opener.IsDone()) return;
    m_link->MainProcess();
    // Tested before the connection's state, so a server that sends the data and then closes the
    // link still counts as a success.
    if (m_link->IsAccountDataReceived()) {
        if (m_link->IsGameServerFound())
            m_state = Permitted;
        else
            Deny(Pv2::AccessDenyReason::None);
        return;
    }
    const Pv2::ConnectState state = m_link->GetConnectState();
    const bool isClosed = state == Pv2::CS_CONNECT_FAILED || state == Pv2::CS_DISCONNECTED;
    if (state == Pv2::CS_ACCESS_DENIED || m_link->HasExtraNotice()) {
        const auto reason = static_cast<Pv2::AccessDenyReason>(m_link->GetResultCode());
        // This is the one refusal that is tried again, and just when the server has sent no extra
        // notice with it.
        if (reason == Pv2::AccessDenyReason::InvalidProtocolVersion && !m_link->HasExtraNotice()) {
            m_retryTime = Velkor::TickClock::Now();
            m_state = WaitRetry;
        } else {
            Deny(reason);
        }
    } else if (isClosed || m_patience.IsOver()) {
        const bool hasKey = m_way == Account && m_password.empty();  // a check key works only once
        // A link that is still open but has run out of time isn't tried again, even if the app was
        // asleep.
        if (isClosed && m_hasSlept && !hasKey)
            m_state = m_way;  // the app was asleep, and the server closed the silent link: try again
        else
            Deny(Pv2::AccessDenyReason::LinkDropped);
    }
}

void LoginModel::TakeOverPermission() {
    const Pv2::ConnectParameters& received = m_link->GetParameters();
    if (received.userName.empty()) return Deny(Pv2::AccessDenyReason::LinkDropped);  // the user client can't connect without a name
    // The values are taken over before the link is disconnected. GetConnectParameters then returns
    // the server's answer in place of what was sent.
    m_parameters.userName = received.userName;
    m_parameters.password = received.password;
    m_parameters.server = received.server;
    m_parameters.loginValue = received.loginValue;
    m_link->Disconnect();
    m_link->MainProcess();
    m_state = Finished;
    if (m_callbacks) m_callbacks->OnAuthenticated();
}

void LoginModel::Deny(Pv2::AccessDenyReason reason) {
    m_denyReason = reason;
    m_state = Refused;
}

std::string LoginModel::GetTransferContextWhenNoNickname() const {
    return m_denyReason == Pv2::AccessDenyReason::NoNickname && m_link ? m_link->GetLoginCode() : std::string();
}

// While the worker still connects, the link is its own and must not be read here.
std::string LoginModel::GetTicketText() const { return m_link && m_opener.IsDone() ? m_link->GetTicketText() : std::string(); }

}
