#pragma once
#include "net/link/Transceiver.h"
#include "net/records/TransferRecords.h"

namespace Pv2 {

/// The login screen's link to the account server: checks who the player is and finds the login server for the user client.
/// Done once both the game server and the account data are there; GetParameters then leads on.
class PvLoginTransceiver : public Transceiver {
public:
    explicit PvLoginTransceiver(std::uint32_t resumeCode);

    void SetRequestTransfer(const PvMobile::LOGIN_TRANSFER_REQUEST& request) { m_request = request; }

    // One of these opens the link; each throws while it is open or was refused.
    void Connect(const ConnectParameters& parameters);                     // account and password
    void ProceedConnectWithCheckKey(const ConnectParameters& parameters);  // account and the key in loginValue
    void FacebookConnect(const ConnectParameters& parameters);             // the 33 bytes of a web login code as userName
    void YahooConnect(const ConnectParameters& parameters);
    void GuestConnect(const ConnectParameters& parameters);

    bool IsAccountDataReceived() const { return m_accountDataReceived; }
    bool IsGameServerFound() const { return m_gameServerFound; }
    const ConnectParameters& GetParameters() const { return m_parameters; }

    std::uint32_t GetResultCode() const { return m_resultCode; }     // why it was refused
    bool HasExtraNotice() const { return m_extraNotice; }            // refused for good with result 9
    const std::string& GetLoginCode() const { return m_loginCode; }  // for registering a nickname after result 30
    const std::string& GetTicketText() const { return m_ticketText; }

protected:
    bool IsReconnectable() override { return m_reconnectable; }
    void HostInitialize() override;
    void OnReconnect() override { m_connectState = CS_CONNECTING; }
    void OnAccessDenied(PvMobile::PERMISSION_TYPE permission) override;
    bool OnCommand(std::uint8_t command, PvMobile::Payload payload) override;

private:
    void Prepare(const ConnectParameters& parameters, const char* condition);
    void Open();
    void WebConnect(const ConnectParameters& parameters, const char* condition);
    void OnGameServer(PvMobile::Payload payload);
    void AskTransfer();
    void OnTransferResult(PvMobile::Payload payload);

    ConnectParameters m_parameters;
    std::uint32_t m_resultCode = 0;
    bool m_accountDataReceived = false;
    bool m_gameServerFound = false;
    bool m_reconnectable = false;
    std::uint32_t m_attempts = 0;
    bool m_extraNotice = false;
    std::string m_ticketText;
    PvMobile::LOGIN_TRANSFER_REQUEST m_request;
    std::uint32_t m_resumeCode;
    std::string m_loginCode;
};

}
