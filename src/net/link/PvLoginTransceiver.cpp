#include "net/link/PvLoginTransceiver.h"

#include "core/records/Serialization.h"
#include "core/trace/Trace.h"
#include "net/link/AccountCommands.h"

namespace Pv2 {

using namespace Velkor;

namespace {

constexpr char kUnconnected[] = "( CS_INITIAL == m_connectState ) || ( CS_DISCONNECTED == m_connectState )";
constexpr char kUnconnectedYahoo[] = "(CS_INITIAL == m_connectState) || (CS_DISCONNECTED == m_connectState)";
constexpr char kGameServer[] = "Pavona2";

// The server's answers to a transfer request.
constexpr std::uint8_t kPermitted = 1;
constexpr std::uint8_t kExtraNotice = 9;
constexpr std::uint8_t kNoNickname = 35;

std::uint8_t ByteAt(PvMobile::Payload payload, std::size_t offset) { return offset < payload.size() ? payload[offset] : 0; }

std::string TextAt(PvMobile::Payload payload, std::size_t offset, std::size_t width) {
    payload = payload.subspan(std::min(offset, payload.size()));
    payload = payload.first(std::min(width, payload.size()));
    return {payload.begin(), std::find(payload.begin(), payload.end(), 0)};
}

}

PvLoginTransceiver::PvLoginTransceiver(std::uint32_t resumeCode) : Transceiver("PvLoginTransceiver"), m_resumeCode(resumeCode) {}

void PvLoginTransceiver::Connect(const ConnectParameters& parameters) {
    Prepare(parameters, kUnconnected);
    m_userName = parameters.userName;
    m_login.SetAccount(parameters.userName);
    m_login.SetPassword(parameters.password);
    m_login.SetKey(parameters.loginValue);
    Open();
}

void PvLoginTransceiver::ProceedConnectWithCheckKey(const ConnectParameters& parameters) {
    ConnectParameters withoutPassword = parameters;
    withoutPassword.password.clear();
    Connect(withoutPassword);
}

void PvLoginTransceiver::FacebookConnect(const ConnectParameters& parameters) { WebConnect(parameters, kUnconnected); }

void PvLoginTransceiver::YahooConnect(const ConnectParameters& parameters) { WebConnect(parameters, kUnconnectedYahoo); }

void PvLoginTransceiver::GuestConnect(const ConnectParameters& parameters) { WebConnect(parameters, kUnconnected); }

// The user name is a login code here, so it must not get into the trace.
void PvLoginTransceiver::WebConnect(const ConnectParameters& parameters, const char* condition) {
    Prepare(parameters, condition);
    m_userName.clear();
    m_login.SetWebName(parameters.userName);
    m_login.SetKey(0);
    Open();
}

void PvLoginTransceiver::Prepare(const ConnectParameters& parameters, const char* condition) {
    CheckUnconnected(condition);
    m_parameters = parameters;
    m_reconnectable = parameters.maxRetries != 0;
    m_reconnectInterval = parameters.reconnectDelay;
    m_attempts = 0;
    m_accountDataReceived = m_gameServerFound = m_extraNotice = false;
    m_login.SetFlag(static_cast<std::uint8_t>(parameters.loginFlag));
}

void PvLoginTransceiver::Open() {
    ConnectTo(m_parameters.server);
    m_loginCode.clear();
}

void PvLoginTransceiver::HostInitialize() {
    if (++m_attempts != m_parameters.maxRetries + 1) return;
    m_connectState = CS_RETRIES_EXHAUSTED;
    m_reconnectable = false;
}

void PvLoginTransceiver::OnAccessDenied(PvMobile::PERMISSION_TYPE permission) {
    m_resultCode = permission;
    TraceDenied(permission);
    m_connectState = CS_ACCESS_DENIED;
}

bool PvLoginTransceiver::OnCommand(std::uint8_t command, PvMobile::Payload payload) {
    switch (command) {
        case A2U_LOGIN_VALUE: {
            // The value has the same offset as the key in a login record.
            m_parameters.loginValue = PvMobile::LinkLoginRecord(payload).GetKey();
            const std::uint8_t answer[4]{};
            SendData(U2A_LOGIN_VALUE_TAKEN, answer);
            m_accountDataReceived = true;
            break;
        }
        case A2U_GAME_SERVER:
            OnGameServer(payload);
            break;
        case A2U_ASK_TRANSFER:
            AskTransfer();
            break;
        case A2U_RESUME_PLAY:
            Trace::WriteWarning("Resume play not supported on non-Windows system");
            break;
        case A2U_TRANSFER_RESULT:
            OnTransferResult(payload);
            break;
    }
    return true;
}

void PvLoginTransceiver::OnGameServer(PvMobile::Payload payload) {
    if (TextAt(payload, 0, 32) != kGameServer) return;
    IpAddress address;
    if (!address.TryParse(TextAt(payload, 32, 16))) {
        Trace::WriteWarning("WARNING: %s - %s", "OnCommand", "Invalid game server address");
        return;
    }
    m_parameters.server = IpEndpoint(address, static_cast<std::uint16_t>(ByteAt(payload, 48) | ByteAt(payload, 49) << 8));
    m_gameServerFound = true;
}

void PvLoginTransceiver::AskTransfer() {
    if (m_resumeCode == 0) {
        std::array<std::uint8_t, PvMobile::LOGIN_TRANSFER_REQUEST::kSize> request{};
        MemoryWriter writer(request);
        WriteFields(writer, m_request);
        SendData(U2A_TRANSFER, request);
    } else {
        Trace::WriteWarning("Resume play not supported on non-Windows system");
    }
    if (m_parameters.loginFlag == 1) return;
    // After a login with a code, the server's login record has the account and password that belong to the code.
    m_parameters.userName = GetLoginRecord().GetAccount();
    m_parameters.password = GetLoginRecord().GetPassword();
}

void PvLoginTransceiver::OnTransferResult(PvMobile::Payload payload) {
    const std::uint8_t result = ByteAt(payload, 0);
    const std::string text = TextAt(payload, 4, PvMobile::kMaxPayload);
    switch (result) {
        case kPermitted:
            m_parameters.loginValue = GetLinkKey();
            m_accountDataReceived = true;
            m_ticketText = text;
            return;
        case kExtraNotice:
            m_extraNotice = true;
            m_resultCode = kExtraNotice;
            return;
        case kNoNickname:
            m_loginCode = text;
            m_resultCode = static_cast<std::uint32_t>(AccessDenyReason::NoNickname);
            break;
        default:
            m_resultCode = result;
    }
    m_connectState = CS_ACCESS_DENIED;
}

}
