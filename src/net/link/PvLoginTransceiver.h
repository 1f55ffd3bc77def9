#pragma once
#include "net/link/Transceiver.h"
#include "net/records/TransferRecords.h"

namespace Pv2 {

/// The login screen's link to the account server, which checks who the player is and names the login server for the user client.
/// The login has succeeded when both the account data and the login server's address (`IsGameServerFound`) have come. `GetParameters` then
/// returns what the user client connects with.
class PvLoginTransceiver : public Transceiver {
public:
    explicit PvLoginTransceiver(std::uint32_t resumeCode);

    void SetRequestTransfer(const PvMobile::LOGIN_TRANSFER_REQUEST& request) { m_request = request; }

    // Functions that open the link, one for each way to sign in. They throw unless the link is new or disconnected.
    void Connect(const ConnectParameters& parameters);                     // signs in with account and password
    void ProceedConnectWithCheckKey(const ConnectParameters& parameters);  // signs in with the account, and the check key in loginValue
    // Signs in with a login code, which `FromWebLoginCode` has decoded to the 33 bytes of the userName.
    void FacebookConnect(const ConnectParameters& parameters);
    void YahooConnect(const ConnectParameters& parameters);
    void GuestConnect(const ConnectParameters& parameters);

    bool IsAccountDataReceived() const { return m_accountDataReceived; }
    bool IsGameServerFound() const { return m_gameServerFound; }
    const ConnectParameters& GetParameters() const { return m_parameters; }

    std::uint32_t GetResultCode() const { return m_resultCode; }       // why the login was refused
    bool HasExtraNotice() const { return m_extraNotice; }              // the transfer request was refused with result 9; a retry is useless
    const std::string& GetLoginCode() const { return m_loginCode; }    // used to register a nickname after a refusal with result 30
    const std::string& GetTicketText() const { return m_ticketText; }  // the server's notice to the player after a success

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
