#include "net/link/LoginTransceiver.h"

#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "net/Command.h"
#include "net/Translate.h"
#include "net/link/LinkCommands.h"
#include "net/records/TransferRecords.h"
#include "net/settings/Configuration.h"

namespace Pv2 {

using namespace Velkor;

void LoginTransceiver::Connect(const ConnectParameters& parameters) {
    CheckUnconnected("( CS_INITIAL == m_connectState ) || ( CS_DISCONNECTED == m_connectState )");
    m_parameters = parameters;
    m_userName = parameters.userName;
    m_transferState = TRANSFER_NONE;
    m_login.SetAccount(parameters.userName);
    m_login.SetPassword(parameters.password);
    m_login.SetKey(parameters.loginValue);
    m_login.SetFlag(static_cast<std::uint8_t>(parameters.loginFlag));
    ConnectTo(parameters.server);
}

void LoginTransceiver::RequestTransfer(const std::string& gameName) {
    SendCommand(
        Command(U2L_REQUEST_TRANSFER, RequestTransferContent{Configuration::GetSection(m_section).GetUintValue("BaseId"), gameName}));
    m_transferState = TRANSFER_REQUESTED;
}

void LoginTransceiver::OnAccessDenied(PvMobile::PERMISSION_TYPE permission) {
    using enum AccessDenyReason;
    TraceDenied(permission);
    m_denyReason = ToDenyReason(permission, {UserNameNotFound, DuplicateLogin, PasswordIncorrect, InvalidProtocolVersion, UserNameEmpty,
                                             PassedOn, RejectedByFirstTier, ReloginTooFast});
    m_connectState = CS_ACCESS_DENIED;
}

bool LoginTransceiver::OnCommand(std::uint8_t command, PvMobile::Payload payload) {
    switch (command) {
        case L2U_PERMIT_TRANSFER:
            // An answer that can't be read closes the link. The user client then reports that the login has failed.
            return !ExceptionCatcher([&] { OnPermitTransfer(payload); }).IsCaught();
        case L2U_CANCEL_TRANSFER:
            Follow(TRANSFER_CANCELED, "L2U_CANCEL_TRANSFER");
            break;
        case L2U_COMPLETE_TRANSFER:
            Follow(TRANSFER_COMPLETED, "L2U_COMPLETE_TRANSFER");
            break;
        default: {
            std::lock_guard lock(Trace::GetMutex());
            Trace::WriteWarning("Unknown command");
            Trace::WriteWarning("  commandType: %u", command);
        }
    }
    return true;
}

void LoginTransceiver::OnPermitTransfer(PvMobile::Payload payload) {
    if (m_transferState != TRANSFER_REQUESTED) return Unexpected("L2U_PERMIT_TRANSFER");
    const auto permit = MemoryReader(payload).ReadObject<PermitTransferContent>();
    if (permit.result != TRANSFER_RESULT_ALLOWED) {
        std::lock_guard lock(Trace::GetMutex());
        Trace::WriteWarning("Transfer rejected");
        Trace::WriteInfo("  userName: %s, result: %s", m_userName, Translate(permit.result));
        m_transferState = TRANSFER_REJECTED;
        return;
    }
    m_parameters.server = IpEndpoint(IpAddress(permit.address), permit.port);
    m_parameters.loginValue = GetLoginRecord().GetKey();
    m_transferState = TRANSFER_PERMITTED;
}

void LoginTransceiver::Follow(TransferState next, const char* command) {
    if (m_transferState != TRANSFER_PERMITTED) return Unexpected(command);
    m_transferState = next;
}

void LoginTransceiver::Unexpected(const char* command) const {
    std::lock_guard lock(Trace::GetMutex());
    Trace::WriteWarning("Unexpected command %s", command);
    Trace::WriteWarning("  userName: %s", m_userName);
}

}
