#pragma once
#include <functional>

#include "net/link/Transceiver.h"

namespace Pv2 {

/// The user client's link to the base server. Passes every received command to the user client, and wraps those that are sent to games and
/// services.
class BaseTransceiver : public Transceiver {
public:
    /// Called inside MainProcess. An exception from it closes the link.
    using CommandHandler = std::function<void(std::uint8_t command, PvMobile::Payload payload)>;

    explicit BaseTransceiver(CommandHandler onCommand);

    void Connect(const ConnectParameters& parameters);  // throws unless the link is new or disconnected

    // Dropped with a warning unless the link is ready.
    void SendCommandToGame(std::uint32_t gameIndex, const Command& command);
    void SendPassCommandToGame(std::uint32_t gameIndex, const Command& command);
    void SendCommandToService(ServiceType type, const Command& command);
    void SendPassCommandToService(ServiceType type, const Command& command);
    void SendDiagnosticCommandToGame(const DiagnosticInfo& info);  // throws if the link is ready: not implemented

    bool IsRegistered() const { return m_registered; }  // true once the server has sent the user's information
    AccessDenyReason GetAccessDenyReason() const { return m_denyReason; }

    // Functions that any thread may call
    std::uint32_t GetNetworkQuality() const;  // 0 (best) to 4 (worst)
    std::string GetServerAddress() const;     // empty before Connect

protected:
    void OnConnect() override;
    void OnAccessDenied(PvMobile::PERMISSION_TYPE permission) override;
    bool OnCommand(std::uint8_t command, PvMobile::Payload payload) override;

private:
    void SendRedirected(std::uint8_t type, std::uint32_t index, const Command& command, const char* function, const char* indexName);

    CommandHandler m_onCommand;
    bool m_registered = false;
    AccessDenyReason m_denyReason = AccessDenyReason::None;
    mutable std::mutex m_addressMutex;
    std::string m_serverAddress;
};

}
