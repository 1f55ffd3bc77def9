#pragma once
#include "net/link/Transceiver.h"

namespace Pv2 {

enum TransferState : std::uint32_t {
    TRANSFER_NONE = 0,
    TRANSFER_REQUESTED = 1,
    TRANSFER_REJECTED = 2,
    TRANSFER_PERMITTED = 3,  // GetParameters names the base server now
    TRANSFER_CANCELED = 4,
    TRANSFER_COMPLETED = 5,
};

/// The user client's link to the login server, which assigns a base server to it.
class LoginTransceiver : public Transceiver {
public:
    LoginTransceiver() : Transceiver("LoginTransceiver") {}

    void Connect(const ConnectParameters& parameters);  // throws unless the link is new or disconnected
    void RequestTransfer(const std::string& gameName);

    TransferState GetTransferState() const { return m_transferState; }
    AccessDenyReason GetAccessDenyReason() const { return m_denyReason; }
    /// The parameters of Connect. After a permitted transfer they have the base server's endpoint and the login server's key.
    const ConnectParameters& GetParameters() const { return m_parameters; }

protected:
    void OnAccessDenied(PvMobile::PERMISSION_TYPE permission) override;
    bool OnCommand(std::uint8_t command, PvMobile::Payload payload) override;

private:
    void OnPermitTransfer(PvMobile::Payload payload);
    void Follow(TransferState next, const char* command);
    void Unexpected(const char* command) const;

    ConnectParameters m_parameters;
    TransferState m_transferState = TRANSFER_NONE;
    AccessDenyReason m_denyReason = AccessDenyReason::None;
};

}
