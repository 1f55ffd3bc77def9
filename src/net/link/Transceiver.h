#pragma once
#include <initializer_list>

#include "net/link/ConnectParameters.h"
#include "net/link/Transmitter.h"

namespace Pv2 {

/// The state of a transceiver. Its owner polls it.
enum ConnectState : std::uint32_t {
    CS_INITIAL = 0,
    CS_CONNECT_FAILED = 1,  // no connection, or it dropped before it was ready
    CS_CONNECTING = 2,
    CS_ACCESS_DENIED = 3,
    CS_CONNECTED = 4,
    CS_DISCONNECTED = 5,       // dropped or closed after it was ready
    CS_RETRIES_EXHAUSTED = 6,  // only of the link to the account server: the last attempt has begun or failed
};

/// The common base of the links to the account, login and base servers. It turns the link's events into a state.
class Transceiver : public PvMobile::Transmitter {
public:
    ConnectState GetConnectState() const { return m_connectState; }

protected:
    /// `section` is the name of the link's section in the configuration.
    explicit Transceiver(const char* section) : m_section(section) {}

    /// Throws unless the link is new or disconnected. `condition` goes into the exception's text.
    void CheckUnconnected(const char* condition) const;
    void ConnectTo(const Velkor::IpEndpoint& server);  // the login record must be filled before

    void LoginInformation() override {}
    void OnConnect() override {}
    void OnReady() override { m_connectState = CS_CONNECTED; }
    void OnDisconnect() override;

    void TraceDenied(PvMobile::PERMISSION_TYPE permission) const;
    /// Converts a refusal to a reason. Those in `passed` keep their number, all others become `Other`.
    static AccessDenyReason ToDenyReason(PvMobile::PERMISSION_TYPE permission, std::initializer_list<AccessDenyReason> passed);

    const char* m_section;
    ConnectState m_connectState = CS_INITIAL;
    std::string m_userName;  // for the trace
    std::string m_server;    // for the trace
};

}
