/*
 * Drives one link to a server as a state machine that the owner advances by calling MainProcess.
 * Connect opens the socket and queues the login record; each pass then reads from the socket,
 * takes one status step, flushes output and runs the timers. The normal path is LOGIN,
 * REMOTE_STATUS, SEND_READY, READY, then CLOSING and CLOSED, where the socket is closed. Methods
 * that meet an error mostly just set m_status and leave the work to a later step. The frame
 * received last is shared through m_frame.
 */
#include "net/link/Transmitter.h"

#include <sys/socket.h>

#include <algorithm>
#include <cerrno>

#include "core/time/TickClock.h"
#include "core/trace/Exception.h"
#include "net/Command.h"
#include "net/memory/OrvelDebug.h"

namespace PvMobile {
namespace {

constexpr std::uint32_t kLoginTime = 60000;  // ms from the connection to the first frame after the login
constexpr std::uint32_t kIdleTime = 120000;
constexpr std::uint64_t kKeepAliveTime = 5000;
constexpr std::uint64_t kPeerCloseTime = 5000;
constexpr std::uint16_t kLoginRecordKind = 16;
constexpr PERMISSION_TYPE kNoLoginAnswer = 2;

std::uint64_t Now() { return Velkor::TickClock::Now(); }

}

// m_lastKeepAliveSent may copy m_lastAttempt because the header declares m_lastAttempt first.
// Starting from the current tick keeps the first keep-alive from being due at once.
Transmitter::Transmitter() : m_lastAttempt(Now()), m_lastKeepAliveSent(m_lastAttempt) {
    // Servers refuse an empty name. A link that sets none sends a name of zeros ('0').
    m_login.SetWebName(std::string(LinkLoginRecord::kWebNameLength - 1, '0'));
}

void Transmitter::SetRemote(const std::string& host, std::uint16_t port) {
    m_host = host;
    m_port = port;
}

NetResult Transmitter::Connect(bool transform, std::int16_t loginRequest, bool flag, int bufferCount, int connectTimeout) {
    if (m_connector.IsConnected()) return NET_FAILED;
    // These two are kept because a reconnect in StatusProcess calls Connect with them again; the
    // other arguments are fixed there.
    m_transform = transform;
    m_loginRequest = loginRequest;
    // Both values describe the previous connection. IsLost reads them, so they must not survive
    // into a new one.
    m_lastError = 0;
    m_isLoggedOut = false;
    HostInitialize();
    if (m_connector.Start(m_host, m_port, bufferCount, transform, flag, connectTimeout) != NET_SUCCESS) {
        // No login was begun, so there is no orderly close and OnDisconnect isn't called.
        m_status = IsReconnectable() ? TRANSMIT_STATUS_WAIT_RECONNECT : TRANSMIT_STATUS_IDLE;
        ORVEL_PRINT("[!] %s()-> Failed to connect remote peer.", "Connect");
        return NET_FAILED;
    }

    LoginInformation();
    m_login.SetKind(kLoginRecordKind);
    if (loginRequest != 0) m_login.SetPermission(static_cast<std::uint8_t>(loginRequest));
    if (m_connector.SendData(LINK_LOGIN, m_login.Bytes()) != NET_SUCCESS) {
        ORVEL_PRINT("[!] %s()-> Cannot send login information.", "Connect");
        // Here the socket is already open. Although Connect fails, the owner must go on calling
        // MainProcess, which closes the socket and calls OnDisconnect.
        m_status = TRANSMIT_STATUS_CLOSING;
        return NET_FAILED;
    }
    // The request was meant for the record just sent. Left in place, it could go out again with a
    // later Connect whose loginRequest is 0.
    m_login.SetPermission(PERMISSION_GRANTED);
    m_status = TRANSMIT_STATUS_LOGIN;
    // This deadline isn't renewed by the login answer. It runs until ReceiveCommands gets its
    // first frame in READY and sets the idle time instead.
    EnableTimeout(kLoginTime);
    m_lastKeepAliveReceived = Now();
    m_keepAlivesReceived = 0;
    m_delay = 0;
    return NET_SUCCESS;
}

NetResult Transmitter::Disconnect() {
    // The comparison relies on the order of TRANSMIT_STATUS. An idle, reconnecting or closing link
    // is left as it is.
    if (m_status < TRANSMIT_STATUS_LOGIN || m_status > TRANSMIT_STATUS_READY) return NET_DISCONNECTED;
    m_status = TRANSMIT_STATUS_CLOSING;
    return NET_SUCCESS;
}

void Transmitter::MainProcess() {
    if (m_status > TRANSMIT_STATUS_IDLE) {
        ReceivePacket();
        StatusProcess();
        // The status is read again because both calls above can change it. A link that has just
        // become CLOSED gets no further flush.
        if (m_status >= TRANSMIT_STATUS_LOGIN && m_status <= TRANSMIT_STATUS_CLOSING) ForceFlushData(false);
    }
    // Timers stop after READY, so a login or idle deadline can't interrupt a close that has begun.
    if (m_status >= TRANSMIT_STATUS_LOGIN && m_status <= TRANSMIT_STATUS_READY) TimerProcess();
}

// The status changes before the callback, so that a callback can change it again, for example with Disconnect.
void Transmitter::StatusProcess() {
    // One step is taken per pass. With the default hooks, the login answer comes in one pass, the
    // next two lead to SEND_READY and READY, and commands are read from the one after that.
    switch (m_status) {
        case TRANSMIT_STATUS_IDLE:
            break;
        case TRANSMIT_STATUS_LOGIN:
            if (CheckLoginPermission() != NET_SUCCESS) break;
            if (m_login.GetPermission() == PERMISSION_GRANTED) {
                m_status = TRANSMIT_STATUS_REMOTE_STATUS;
                OnConnect();
            } else {
                m_status = TRANSMIT_STATUS_CLOSING;
                OnAccessDenied(m_login.GetPermission());
            }
            break;
        case TRANSMIT_STATUS_REMOTE_STATUS:
            ReceiveRemoteStatus();
            break;
        case TRANSMIT_STATUS_SEND_READY:
            SendReady();
            break;
        case TRANSMIT_STATUS_READY:
            ReceiveCommands();
            break;
        case TRANSMIT_STATUS_WAIT_RECONNECT:
            // The interval counts from the last retry or from construction, not from the loss of
            // the connection. After a long connection the first retry therefore comes without a
            // wait. With an interval of 3000, a difference of 3000 still waits and 3001 tries.
            if (Now() - m_lastAttempt <= m_reconnectInterval) break;
            // Set before Connect, so that the time spent in a blocking attempt counts towards the
            // interval.
            m_lastAttempt = Now();
            if (Connect(m_transform, m_loginRequest, true, 30, 0) == NET_SUCCESS) OnReconnect();
            break;
        case TRANSMIT_STATUS_TIMEOUT:
            // A timed-out link skips CLOSING: nothing is flushed by force, and as m_waitPeerClose
            // is still 0, Close doesn't wait for the peer.
            m_status = TRANSMIT_STATUS_CLOSED;
            break;
        case TRANSMIT_STATUS_CLOSING:
            // The flush must come before the shutdown, after which nothing more can be sent. Its
            // result doesn't matter, since the status is set to CLOSED below in any case.
            ForceFlushData(true);
            m_connector.Shutdown(SHUT_WR);
            m_waitPeerClose = Now() + kPeerCloseTime;
            m_status = TRANSMIT_STATUS_CLOSED;
            break;
        case TRANSMIT_STATUS_CLOSED:
            Close();
            break;
    }
}

/// Returns NET_SUCCESS once the server has answered the login record.
NetResult Transmitter::CheckLoginPermission() {
    // Takes at most one frame per call. A keep-alive is no answer, so the link stays in LOGIN and
    // looks again in the next pass.
    if (ReceiveCMD() != NET_SUCCESS || ReceivedCommand() == LINK_KEEP_ALIVE) return NET_FAILED;
    if (ReceivedCommand() == LINK_LOGIN) {
        m_login = LinkLoginRecord(ReceivedPayload());
        m_linkKey = m_login.GetKey();
        return NET_SUCCESS;
    }
    // Any other frame before the answer counts as a refusal. The failure returned below keeps
    // StatusProcess from calling OnAccessDenied a second time.
    m_login.SetPermission(kNoLoginAnswer);
    m_status = TRANSMIT_STATUS_CLOSING;
    OnAccessDenied(kNoLoginAnswer);
    return NET_FAILED;
}

void Transmitter::ReceiveRemoteStatus() {
    if (IsReceiveRemoteStatus()) {
        if (ReceiveCMD() != NET_SUCCESS) return;
        const NetResult result = ServerStatusCommandProcess(ReceivedCommand(), ReceivedPayload());
        if (result == NET_DISCONNECTED) Disconnect();
        // Any result but success keeps the link in this status, and the next pass reads another
        // frame.
        if (result != NET_SUCCESS) return;
    }
    // A hook may have called Disconnect meanwhile. Without this test, its CLOSING would be
    // overwritten and the link would go on.
    if (m_status == TRANSMIT_STATUS_REMOTE_STATUS) m_status = TRANSMIT_STATUS_SEND_READY;
}

void Transmitter::SendReady() {
    if (IsSendReadyToRemote()) {
        // Not ready yet: the condition is asked again in each pass, until it holds or the login
        // deadline expires.
        if (!CheckReadyCondition()) return;
        // A copy is changed, so that m_login stays as the server sent it.
        LinkLoginRecord ready = m_login;
        ready.SetPermission(PERMISSION_GRANTED);
        if (m_connector.SendData(LINK_READY, ready.Bytes()) != NET_SUCCESS) {
            ORVEL_PRINT("[!] %s()-> Send ready command failed.", "StatusProcess");
            m_status = TRANSMIT_STATUS_CLOSING;
            return;
        }
    }
    m_status = TRANSMIT_STATUS_READY;
    OnReady();
}

void Transmitter::ReceiveCommands() {
    // The status is tested before each frame because OnCommand may call Disconnect. Keep-alives
    // use up the count, too.
    for (std::uint32_t count = 0; count < m_commandsPerPass && m_status == TRANSMIT_STATUS_READY; ++count) {
        if (ReceiveCMD() != NET_SUCCESS) return;
        // Every frame renews the deadline, even a keep-alive, so a quiet link stays open as long
        // as the server sends those.
        EnableTimeout(kIdleTime);
        const std::uint8_t command = ReceivedCommand();
        if (command == LINK_KEEP_ALIVE) continue;
        // From the server, in this status, LINK_READY means a logout. The flag set below makes
        // IsLost return false even if the socket then reports ECONNRESET.
        if (command == LINK_READY) {
            m_login = LinkLoginRecord(ReceivedPayload());
            ORVEL_PRINT("[!] %s()-> Receive logout. STAT=TRANSMIT_STATUS_READY", "StatusProcess");
            m_isLoggedOut = true;
            m_status = TRANSMIT_STATUS_CLOSING;
        } else if (!OnCommand(command, ReceivedPayload())) {
            ORVEL_PRINT("[!] %s()-> Invalid command. CMD=%d, STAT=TRANSMIT_STATUS_READY", "StatusProcess", command);
            m_status = TRANSMIT_STATUS_CLOSING;
        }
    }
}

void Transmitter::Close() {
    // The wait ends at the deadline or earlier, when ReceivePacket notices the peer's close and
    // clears m_waitPeerClose.
    if (Now() < m_waitPeerClose) {
        // Discard what still arrives. If it filled the buffer pool, the peer's close would go unnoticed.
        while (m_connector.ReceiveCMD(m_frame) == NET_SUCCESS) {}
        return;
    }
    m_waitPeerClose = 0;
    // Read before the socket is closed, so that GetLastSocketError can still report it. A zero
    // doesn't erase an error stored earlier, such as ETIMEDOUT.
    if (const int error = m_connector.LastSocketError()) m_lastError = error;
    m_connector.Disconnect();
    m_status = IsReconnectable() ? TRANSMIT_STATUS_WAIT_RECONNECT : TRANSMIT_STATUS_IDLE;
    OnDisconnect();
}

void Transmitter::ReceivePacket() {
    const NetResult result = m_connector.ReceivePacket();
    if (result != NET_FAILED && result != NET_DISCONNECTED) return;
    // Clearing the wait lets Close finish in this same pass. If a wait was running, the peer's
    // close was expected and isn't reported as a network failure.
    const bool waited = std::exchange(m_waitPeerClose, 0) != 0;
    if (result == NET_FAILED) return;
    m_status = TRANSMIT_STATUS_CLOSED;
    if (!waited) OnNetworkFail();
}

NetResult Transmitter::ReceiveCMD() {
    const NetResult result = m_connector.ReceiveCMD(m_frame);
    if (result == NET_NO_CONNECTION) {
        m_status = TRANSMIT_STATUS_CLOSING;
        return NET_FAILED;
    }
    if (result != NET_SUCCESS) return result;
    if (ReceivedCommand() == LINK_KEEP_ALIVE) {
        // The server sends keep-alives at the same interval as this side. Any difference from it is the network's delay.
        const auto interval = static_cast<std::int64_t>(Now() - m_lastKeepAliveReceived);
        // The first interval began at the login, not at a keep-alive, so measuring starts with the
        // second. Keep-alives 5180 ms apart give a delay of 180, and 4900 ms apart give 100.
        if (++m_keepAlivesReceived >= 2) m_delay = static_cast<std::uint32_t>(std::abs(interval - std::int64_t{kKeepAliveTime}));
        m_lastKeepAliveReceived = Now();
    }
    OnReceive(ReceivedCommand(), ReceivedPayload());
    return NET_SUCCESS;
}

Payload Transmitter::ReceivedPayload() const {
    // The result points into m_frame, so the next received frame overwrites it.
    return Payload(m_frame).subspan(kFrameHeader, CommonFunction::PayloadLength(m_frame.data()));
}

NetResult Transmitter::ForceFlushData(bool force) {
    const NetResult result = m_connector.FlushData(force);
    switch (result) {
        case NET_SUCCESS:
            return NET_SUCCESS;
        case NET_OVERFLOW:
            OnOverFlow();
            [[fallthrough]];
        case NET_PENDING:
        case NET_EXCEPTION_PENDING:
            return NET_PENDING;
        case NET_FAILED:
            ORVEL_PRINT("[!] %s()-> send() after shutdown().", "ForceFlushData");
            [[fallthrough]];
        default:
            // The connection can't send any more, so the link goes straight to CLOSED without
            // another flush.
            m_status = TRANSMIT_STATUS_CLOSED;
            return NET_FAILED;
    }
}

void Transmitter::TimerProcess() {
    const std::uint64_t now = Now();
    if (m_deadline != 0 && now >= m_deadline) {
        // Cleared first, so that OnTimeout runs once per deadline and may set a new one.
        DisableTimeout();
        OnTimeout();
        return;
    }
    // An overdue keep-alive counts as a delay, too. Otherwise the delay would stay the same when the network is gone.
    const std::uint64_t due = m_lastKeepAliveReceived + kKeepAliveTime;
    // The test now > due keeps the unsigned difference from wrapping. With the last keep-alive at
    // 10000 and now at 15300, the delay is at least 300; it can only grow until the next one
    // arrives.
    if (m_keepAlivesReceived >= 2 && now > due) m_delay = std::max(m_delay.load(), static_cast<std::uint32_t>(now - due));
    if (now - m_lastKeepAliveSent >= kKeepAliveTime) {
        KeepAlivePulse();
        m_lastKeepAliveSent = now;
    }
    m_connector.FlowControlRefresh(now);
}

void Transmitter::KeepAlivePulse() {
    if (!m_keepAlive) return;
    const auto now = static_cast<std::uint32_t>(Now());
    std::array<std::uint8_t, 4> payload;
    // Lowest byte first: 0x01020304 is sent as 04 03 02 01.
    for (std::size_t i = 0; i < payload.size(); ++i) payload[i] = static_cast<std::uint8_t>(now >> (8 * i));
    // Goes to the connector directly, because SendData refuses everything before READY and
    // keep-alives are due from LOGIN on.
    m_connector.SendData(LINK_KEEP_ALIVE, payload);
}

void Transmitter::OnTimeout() {
    // The name isn't traced: for a guest or social login it is half of the login code.
    ORVEL_PRINT("[*] %s()-> NAME=%s", "OnTimeout", "(hidden)");
    // The socket itself may have no error here. The stored one makes LastNetworkError return 4, so
    // IsLost reports the link as lost.
    m_lastError = ETIMEDOUT;
    m_status = TRANSMIT_STATUS_TIMEOUT;
}

void Transmitter::EnableTimeout(std::uint32_t milliseconds) { m_deadline = Now() + milliseconds; }

NetResult Transmitter::SendData(std::uint8_t command, Payload payload) {
    OnSend(command, payload);
    return m_status == TRANSMIT_STATUS_READY ? m_connector.SendData(command, payload) : NET_FAILED;
}

NetResult Transmitter::SendCommand(const Pv2::Command& command) {
    const NetResult result = SendData(command.Type(), command.Content());
    if (result != NET_SUCCESS) ORVEL_PRINT("   cmdType: %u, result: %u", command.Type(), result);
    return result;
}

void Transmitter::SendDiagnosticCommand(const Pv2::DiagnosticInfo&) {
    throw Velkor::Exception(__LINE__, "PvMobile/Network/Transmitter", "SendDiagnosticCommand", "Not implemented");
}

int Transmitter::GetLastSocketError() const {
    const int error = m_connector.LastSocketError();
    // The socket's current error comes first; the stored one serves after the close.
    return error != 0 ? error : m_lastError;
}

int Transmitter::LastNetworkError() const {
    switch (GetLastSocketError()) {
        case EACCES:
        case EFAULT:
        case EINVAL:
        case ENOTSOCK:
        case EMSGSIZE:
        case ENETDOWN:
        case ENETRESET:
        case ECONNABORTED:
        case ECONNRESET:
        case ENOTCONN:
        case ETIMEDOUT:
        case EHOSTUNREACH:
            // IsLost tests for this value, so adding an error to this group also changes which
            // links count as lost.
            return 4;
        case ESHUTDOWN:
            return 1;
        default:
            return 0;
    }
}

}
