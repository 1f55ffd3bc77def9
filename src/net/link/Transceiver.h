#pragma once
#include <initializer_list>

#include "net/link/ConnectParameters.h"
#include "net/link/Transmitter.h"

namespace Pv2 {

/// What the owner of a transceiver polls.
enum ConnectState : std::uint32_t {
    CS_INITIAL = 0,
    CS_CONNECT_FAILED = 1,  // no connection, or it dropped before it was ready
    CS_CONNECTING = 2,
    CS_ACCESS_DENIED = 3,
    CS_CONNECTED = 4,
    CS_DISCONNECTED = 5,       // dropped or closed after it was ready
    CS_RETRIES_EXHAUSTED = 6,  // the account login link's last attempt is used
};

/// What the platform's links have in common: the login record comes from connect parameters, and the link's events become a state.
class Transceiver : public PvMobile::Transmitter {
public:
    ConnectState GetConnectState() const { return m_connectState; }

protected:
    /// `section` is the link's in the configuration.
    explicit Transceiver(const char* section) : m_section(section) {}

    /// Throws unless the link is new or has been closed. `condition` is how the exception names that.
    void CheckUnconnected(const char* condition) const;
    void ConnectTo(const Velkor::IpEndpoint& server);  // once the login record is filled

    void LoginInformation() override {}
    void OnConnect() override {}
    void OnReady() override { m_connectState = CS_CONNECTED; }
    void OnDisconnect() override;

    void TraceDenied(PvMobile::PERMISSION_TYPE permission) const;
    /// The types in `passed` are reasons as they are; all others count as one.
    static AccessDenyReason ToDenyReason(PvMobile::PERMISSION_TYPE permission, std::initializer_list<AccessDenyReason> passed);

    const char* m_section;
    ConnectState m_connectState = CS_INITIAL;
    std::string m_userName;  // for the trace
    std::string m_server;    // likewise
};

}
