#pragma once
#include <atomic>
#include <string>

#include "net/link/Connector.h"
#include "net/link/LinkLoginRecord.h"

namespace Pv2 {
class Command;
struct DiagnosticInfo;
}

namespace PvMobile {

enum TRANSMIT_STATUS : std::int32_t {
    TRANSMIT_STATUS_IDLE = 0,
    TRANSMIT_STATUS_LOGIN = 1,  // waiting for the answer to the login record
    TRANSMIT_STATUS_REMOTE_STATUS = 2,
    TRANSMIT_STATUS_SEND_READY = 3,
    TRANSMIT_STATUS_READY = 4,  // commands can be sent and received
    TRANSMIT_STATUS_WAIT_RECONNECT = 5,
    TRANSMIT_STATUS_TIMEOUT = 6,
    TRANSMIT_STATUS_CLOSING = 7,
    TRANSMIT_STATUS_CLOSED = 8,  // the link closes the socket; it may first wait for the peer to close, too
};

/// One link to a platform server. It logs in, passes received commands to OnCommand, sends keep-alives, closes in an orderly way, and may
/// reconnect. The owner calls Connect, and then MainProcess again and again. All hooks except OnSend run inside these two.
class Transmitter : public OrvelObject {
public:
    Transmitter();

    const char* GetClassName() const override { return "Transmitter"; }

    void SetRemote(const std::string& host, std::uint16_t port);
    /// Returns when the socket is connected and the login record queued, or when this has failed. `connectTimeout` is in ms; 0 means 30 s.
    NetResult Connect(bool transform, std::int16_t loginRequest, bool flag, int bufferCount, int connectTimeout);
    void GiveUpConnecting() { m_connector.GiveUp(); }  // from any thread; the link can't connect afterwards
    virtual void MainProcess();
    NetResult Disconnect();  // begins an orderly close; OnDisconnect is called at its end

    NetResult SendData(std::uint8_t command, Payload payload);  // fails unless the link is ready
    NetResult SendCommand(const Pv2::Command& command);
    void SendDiagnosticCommand(const Pv2::DiagnosticInfo& info);  // always throws: links don't carry diagnostics

    void EnableTimeout(std::uint32_t milliseconds);
    void DisableTimeout() { m_deadline = 0; }
    void EnableKeepAlive(bool on) { m_keepAlive = on; }

    TRANSMIT_STATUS GetStatus() const { return m_status; }
    std::uint32_t GetLinkKey() const { return m_linkKey; }             // the key in the server's answer to the login record
    const LinkLoginRecord& GetLoginRecord() const { return m_login; }  // the server's answer to the login record, once it has come
    std::uint32_t GetNetworkDelayTime() const { return m_delay; }      // ms; any thread may call it
    /// Returns the errno of the connection's last error, also after it has closed. 0 if there was none, or if `Connect` failed.
    int GetLastSocketError() const;
    int LastNetworkError() const;  // class of the connection's last error: 4 connection lost, 1 shut down, 0 other or none
    /// True if the connection broke. The server may not have noticed it.
    bool IsLost() const { return !m_isLoggedOut && LastNetworkError() == 4; }

protected:
    // Hooks, in the order of a link's life. Disconnect may be called inside OnConnect, OnReady, OnCommand and OnTimeout.
    virtual void HostInitialize() {}      // called before each attempt to connect
    virtual void LoginInformation() = 0;  // the socket is connected; the login record is sent next
    virtual void OnConnect() = 0;         // called when the login has been granted
    virtual void OnAccessDenied(PERMISSION_TYPE permission) = 0;
    virtual bool IsReceiveRemoteStatus() { return false; }
    virtual NetResult ServerStatusCommandProcess(std::uint8_t, Payload) { return NET_SUCCESS; }
    virtual bool IsSendReadyToRemote() { return true; }
    virtual bool CheckReadyCondition() { return true; }
    virtual void OnReady() {}
    virtual bool OnCommand(std::uint8_t command, Payload payload) = 0;  // returns false if the command is invalid, which closes the link
    virtual void OnReceive(std::uint8_t, Payload) {}                    // called for every received frame, until the link closes
    virtual void OnSend(std::uint8_t, Payload) {}                       // called for everything that is passed to SendData
    virtual void KeepAlivePulse();
    virtual void OnTimeout();
    virtual void OnOverFlow() {}
    virtual void OnNetworkFail() {}
    virtual void OnDisconnect() = 0;  // the socket is closed
    virtual bool IsReconnectable() { return false; }
    virtual void OnReconnect() {}
    virtual void StatusProcess();

    LinkLoginRecord m_login;
    std::uint32_t m_reconnectInterval = 0;  // ms
    std::uint32_t m_commandsPerPass = 1;
    Connector m_connector;

private:
    NetResult CheckLoginPermission();
    void ReceiveRemoteStatus();
    void SendReady();
    void ReceiveCommands();
    void Close();
    void ReceivePacket();
    NetResult ReceiveCMD();
    NetResult ForceFlushData(bool force);
    void TimerProcess();
    std::uint8_t ReceivedCommand() const { return m_frame[0]; }
    Payload ReceivedPayload() const;

    TRANSMIT_STATUS m_status = TRANSMIT_STATUS_IDLE;
    std::string m_host;
    std::uint16_t m_port = 0;
    bool m_transform = false;
    std::int16_t m_loginRequest = 0;
    std::uint32_t m_linkKey = 0;
    int m_lastError = 0;
    bool m_isLoggedOut = false;                     // the server has logged the client out, so later socket errors don't matter
    std::array<std::uint8_t, kMaxFrame> m_frame{};  // the frame received last

    // Times in ticks; 0 if there is none.
    std::uint64_t m_deadline = 0;
    std::uint64_t m_lastAttempt = 0;
    std::uint64_t m_waitPeerClose = 0;  // when to stop waiting for the peer to close
    std::uint64_t m_lastKeepAliveSent = 0;
    std::uint64_t m_lastKeepAliveReceived = 0;
    bool m_keepAlive = true;
    std::uint32_t m_keepAlivesReceived = 0;
    std::atomic<std::uint32_t> m_delay{0};
};

}
