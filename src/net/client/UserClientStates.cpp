// The state machine of UserClient, which runs on its socket thread. It leads through the login server to the base server, and back out.
#include <algorithm>
#include <cerrno>

#include "core/time/AwakeLimit.h"
#include "core/trace/Exception.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "net/client/GameClientImpl.h"
#include "net/client/OldStays.h"
#include "net/client/UserClientImpl.h"
#include "net/link/BaseTransceiver.h"
#include "net/link/LoginTransceiver.h"
#include "net/settings/Configuration.h"

namespace Pv2 {
namespace {

constexpr std::uint32_t kTransferLimit = 5000;
constexpr std::uint32_t kRegistrationLimit = 10'000;
// How long the base server may take to close the link after a logout, before the client does it.
constexpr std::uint32_t kLogoutLimit = 5000;
constexpr std::uint32_t kLogoutLimitReleased = 1000;  // shorter, because a thread waits for the client's end
// When nothing has been sent or received for a while, the socket is polled less often, so that the phone's processor can rest.
constexpr std::uint64_t kQuietAfter = 100;
constexpr std::uint32_t kQuietInterval = 10;

bool IsClosed(ConnectState state) { return state == CS_DISCONNECTED || state == CS_CONNECT_FAILED; }

bool HasReached(std::uint64_t time) { return Velkor::TickClock::Now() >= time; }

}

std::string UserClient::GetName() { return Velkor::Sprintf("UserClient[%s].SocketThread", GetUserName()); }

int UserClient::Execute() {
    MainProcess();
    return IsDisconnected() ? Velkor::Thread::kFinished : Velkor::Thread::kAgain;
}

void UserClient::MainProcess() {
    if (IsConnected())
        SendQueued();
    else
        m_busyAt = Velkor::TickClock::Now();
    DoMainProcess();
    m_socketThread.SetInterval(HasReached(m_busyAt + kQuietAfter) ? std::max(m_pollingInterval, kQuietInterval) : m_pollingInterval);
}

void UserClient::SendQueued() {
    const auto link = m_baseLink.Share();
    CommandEntry entry;
    while (m_outgoing.TryPopFront(entry)) {
        m_busyAt = Velkor::TickClock::Now();
        switch (entry.kind) {
            case ToBase:
                link->SendCommand(entry.command);
                break;
            case ToService:
                if (entry.pass)
                    link->SendPassCommandToService(entry.serviceType, entry.command);
                else
                    link->SendCommandToService(entry.serviceType, entry.command);
                break;
            case ToGame:
                if (entry.pass)
                    link->SendPassCommandToGame(entry.gameIndex, entry.command);
                else
                    link->SendCommandToGame(entry.gameIndex, entry.command);
                break;
        }
    }
    DiagnosticInfo info;
    while (m_diagnostics.TryPopFront(info)) {
        Velkor::ExceptionCatcher<void>([&] { link->SendDiagnosticCommandToGame(info); });
    }
}

void UserClient::DoMainProcess() {
    static constexpr void (UserClient::* kSteps[])() = {
        &UserClient::DoInitialState,       &UserClient::DoLoginConnecting,    &UserClient::DoLoginCheckReconnect,
        &UserClient::DoLoginWaitReconnect, &UserClient::DoLoginConnected,     &UserClient::DoLoginDisconnecting,
        &UserClient::DoBaseConnecting,     &UserClient::DoBaseCheckReconnect, &UserClient::DoBaseWaitReconnect,
        &UserClient::DoBaseTransfering,    &UserClient::DoBaseRegistering,    &UserClient::DoBaseDisconnectingBeforeTransfered,
        &UserClient::DoBaseConnected,      &UserClient::DoReservedState,      &UserClient::DoBaseDisconnecting,
        &UserClient::DoDisconnected,
    };
    const State state = m_state.Tick();
    // The client was released. It logs out if it is connected; in the states before that it ends at once.
    if (m_released && state != S_BASE_CONNECTED && state != S_BASE_DISCONNECTING && state != S_DISCONNECTED) {
        // The base server may have accepted the login by now. The platform may then refuse the user's next login for a while.
        if (m_baseLink.Share()) OldStays::Note(m_parameters.userName, true);
        m_state = S_DISCONNECTED;
        return;
    }
    (this->*kSteps[state])();
}

void UserClient::DoReservedState() {
    throw Velkor::Exception(__LINE__, "Pavona2/UserClient/UserClientImpl", "DoMainProcess", "Not reached");
}

void UserClient::DoInitialState() {
    if (m_disconnectRequested) {
        m_state = S_DISCONNECTED;
    } else if (m_connectRequested.exchange(false)) {
        m_state = S_LOGIN_CONNECTING;
    }
}

/// Connects a link. This may take as long as the link's connect timeout.
template <class Link>
void UserClient::OpenLink(const std::shared_ptr<Link>& link, const ConnectParameters& parameters) {
    m_opening = std::shared_ptr<PvMobile::Transmitter>(link);
    if (!m_released) link->Connect(parameters);
    m_opening.Reset();
}

void UserClient::TickLinks() {
    if (m_loginLink) m_loginLink->MainProcess();
    if (const auto base = m_baseLink.Share()) base->MainProcess();
}

/// Ends a login that has failed, and reports the reason to the application.
void UserClient::DenyAndEnd(AccessDenyReason reason) {
    m_state = S_DISCONNECTED;
    CallAccessDenied(reason);
}

void UserClient::DoLoginConnecting() {
    if (m_state.IsEntered()) {
        m_loginLink = std::make_shared<LoginTransceiver>();
        OpenLink(m_loginLink, m_parameters);
    }
    m_loginLink->MainProcess();
    switch (m_loginLink->GetConnectState()) {
        case CS_CONNECTED:
            m_state = S_LOGIN_CONNECTED;
            break;
        case CS_CONNECT_FAILED:
            Velkor::Trace::WriteInfo("S_LOGIN_CONNECTING ( %s )", GetUserName());
            m_state = S_LOGIN_CHECK_RECONNECT;
            break;
        case CS_ACCESS_DENIED:
            DenyAndEnd(m_loginLink->GetAccessDenyReason());
            break;
        default:
            break;
    }
}

/// Asks the application whether to try again, and begins the wait if so.
bool UserClient::AskToReconnect(State waiting) {
    bool reconnect = false;
    std::uint32_t delay = 0;
    CallConnectFailed(reconnect, delay);
    if (!reconnect) return false;
    m_reconnectAt = Velkor::TickClock::Now() + delay;
    m_state = waiting;
    return true;
}

void UserClient::DoLoginCheckReconnect() {
    const std::string server = m_parameters.server.ToString();
    Velkor::Trace::Report("WARNING", "DoLoginCheckReconnect", "Connect to Login failed").Info("  ip: %s", server);
    if (AskToReconnect(S_LOGIN_WAIT_RECONNECT)) return;
    Velkor::Trace::Report("WARNING", "DoLoginCheckReconnect", "Connect to Login failed")
        .Info("  %s ip: %s, retries: %u of %u", m_parameters.userName, server, m_retryCount, m_parameters.maxRetries);
    m_state = S_DISCONNECTED;
}

void UserClient::DoLoginWaitReconnect() {
    if (m_disconnectRequested) {
        m_state = S_DISCONNECTED;
    } else if (HasReached(m_reconnectAt)) {
        m_state = S_LOGIN_CONNECTING;
    }
}

void UserClient::DoLoginConnected() {
    if (m_state.IsEntered()) m_loginLink->RequestTransfer(m_parameters.gameName);
    m_loginLink->MainProcess();

    const auto giveUp = [this] {
        m_state = S_LOGIN_DISCONNECTING;
        m_loginLink->Disconnect();
        CallAccessDenied(AccessDenyReason::NoBaseServer);
    };
    if (m_disconnectRequested) {
        m_state = S_DISCONNECTED;
        m_loginLink->Disconnect();
    } else if (m_loginLink->GetTransferState() == TRANSFER_PERMITTED) {
        const auto base = std::make_shared<BaseTransceiver>(
            [this](std::uint8_t command, std::span<const std::uint8_t> payload) { OnCommand(command, payload); });
        m_baseLink = base;
        OpenLink(base, m_loginLink->GetParameters());
        m_state = S_BASE_CONNECTING;
    } else if (m_loginLink->GetTransferState() == TRANSFER_REJECTED) {
        Velkor::Trace::Report("WARNING", "DoLoginConnected", "Transfer to Base rejected");
        if (++m_retryCount <= m_parameters.maxRetries) {
            m_state = S_LOGIN_CONNECTED;  // enters the state again, which repeats the request
        } else {
            giveUp();
        }
    } else if (IsClosed(m_loginLink->GetConnectState())) {
        DenyAndEnd(AccessDenyReason::NoBaseServer);
    } else if (m_state.Elapsed() > kTransferLimit) {
        giveUp();
    }
}

void UserClient::DoLoginDisconnecting() {
    m_loginLink->MainProcess();
    if (IsClosed(m_loginLink->GetConnectState())) m_state = S_DISCONNECTED;
}

void UserClient::DoBaseConnecting() {
    TickLinks();
    const auto base = m_baseLink.Share();
    switch (base->GetConnectState()) {
        case CS_CONNECTED:
            m_state = S_BASE_TRANSFERING;
            break;
        case CS_CONNECT_FAILED:
            m_state = S_BASE_CHECK_RECONNECT;
            break;
        case CS_ACCESS_DENIED:
            Velkor::Trace::Report("WARNING", "DoBaseConnecting", "Access denied by Base");
            DenyAndEnd(base->GetAccessDenyReason());
            break;
        case CS_DISCONNECTED:
            Velkor::Trace::Report("WARNING", "DoBaseConnecting", "Before Base Connecting, Base get OnDisconnect ");
            m_state = S_LOGIN_CONNECTED;
            break;
        default:
            break;
    }
}

void UserClient::DoBaseCheckReconnect() {
    Velkor::Trace::Report("WARNING", "DoBaseCheckReconnect", "Connect to Base failed")
        .Info("  ip: %s", m_loginLink->GetParameters().server.ToString());
    if (AskToReconnect(S_BASE_WAIT_RECONNECT)) return;
    m_state = S_BASE_DISCONNECTING;
    CallAccessDenied(AccessDenyReason::NoBaseServer);
}

void UserClient::DoBaseWaitReconnect() {
    TickLinks();
    if (m_disconnectRequested) {
        DenyAndEnd(AccessDenyReason::NoBaseServer);
    } else if (HasReached(m_reconnectAt)) {
        m_state = S_LOGIN_CONNECTED;  // request another transfer over the old link to the login server
    }
}

void UserClient::DoBaseTransfering() {
    TickLinks();
    if (m_baseLink->GetConnectState() == CS_CONNECTED) {
        m_registerUntil = Velkor::TickClock::Now() + kRegistrationLimit;
        m_state = S_BASE_REGISTERING;
    } else {
        CheckTransfer();
    }
}

void UserClient::DoBaseRegistering() {
    TickLinks();
    const auto base = m_baseLink.Share();
    if (m_state.IsEntered()) {
        const UserClientKey& key = m_parameters.userClientKey;
        base->SendCommand(Command(U2B_GAME_PROFILE, GameProfile{m_parameters.gameName, key.gameKind,
                                                                static_cast<std::uint16_t>(key.userClientType), key.variation}));
    }
    if (m_registerUntil && HasReached(m_registerUntil)) {
        m_registerUntil = 0;
        base->Disconnect();
    }
    // Both must have happened: the login server has completed the transfer and closed its link, and the base server has sent the user's
    // information.
    if (m_loginLink->GetTransferState() == TRANSFER_COMPLETED && IsClosed(m_loginLink->GetConnectState()) && base->IsRegistered() &&
        base->GetConnectState() == CS_CONNECTED) {
        m_retryCount = 0;
        m_state = S_BASE_CONNECTED;
    } else {
        CheckTransfer();
    }
}

/// Called until the client is registered at the base server. Ends the login, or lets it start again, if the transfer to that server was
/// canceled or a link closed too early.
void UserClient::CheckTransfer() {
    const TransferState transfer = m_loginLink->GetTransferState();
    if (transfer == TRANSFER_CANCELED) {
        Velkor::Trace::Report("WARNING", "CheckTransfer", "Transfer to Base canceled");
        DenyAndEnd(AccessDenyReason::NoBaseServer);
    } else if (IsClosed(m_loginLink->GetConnectState()) && transfer != TRANSFER_COMPLETED) {
        m_state = S_BASE_DISCONNECTING_BEFORE_TRANSFERED;
        OldStays::Note(m_parameters.userName, true);  // the base server may have accepted the login, and its link may be broken, too
    } else if (IsClosed(m_baseLink->GetConnectState())) {
        Velkor::Trace::WriteWarning("Disconnected by Base when registering: %s", GetUserName());
        const bool isUnanswered = m_state == S_BASE_REGISTERING && !m_registerUntil;
        OldStays::Note(m_parameters.userName, m_baseLink->IsLost() || isUnanswered);
        DenyAndEnd(AccessDenyReason::DisconnectedByBase);
    }
}

void UserClient::DoBaseDisconnectingBeforeTransfered() {
    if (m_state.IsEntered()) m_baseLink->Disconnect();
    TickLinks();
    if (IsClosed(m_baseLink->GetConnectState())) m_state = S_LOGIN_CHECK_RECONNECT;
}

void UserClient::DoBaseConnected() {
    const auto base = m_baseLink.Share();
    if (m_state.IsEntered()) {
        m_watchedAt = Velkor::TickClock::Now();
        CallConnected();
        if (Configuration::GetSection("UserClient").GetBoolValue("DisableKeepAlive")) base->EnableKeepAlive(false);
    }
    base->MainProcess();
    if (m_disconnectRequested || m_released) {
        m_state = S_BASE_DISCONNECTING;
        SendQueued();
        base->SendCommand(Command(U2B_LOGOUT));
    } else if (IsClosed(base->GetConnectState())) {
        m_state = S_BASE_DISCONNECTING;
        const int error = base->GetLastSocketError();
        Velkor::Trace::WriteVerbose("%s doesn't call Disconnect() but disconnected, socket error: %u", GetUserName(), error);
        m_disconnectReason = error == ECONNRESET ? UserDisconnectReason::ClosedByBaseWithReset : UserDisconnectReason::ClosedByBase;
        OnRemoteDisconnected();
    } else {
        WatchForAnswers();
    }
}

/// Lets the worker thread end overdue joins and leaves, after it has handled the commands that it already has. If the phone has put
/// the app to sleep, the time limits start anew, since the answers may still be unread in the socket.
void UserClient::WatchForAnswers() {
    const bool wasAsleep = Velkor::HasSlept(m_watchedAt);
    const auto renew = [](const auto& game) {
        if (game) game->AwaitAnswerAnew();
    };
    const auto isOverdue = [](const auto& game) { return game && game->IsAnswerOverdue(); };
    const auto isLeaveOverdue = [&](const auto& slot) { return isOverdue(slot.Share()); };
    {
        std::lock_guard lock(m_gamesMutex);
        if (wasAsleep) {
            std::ranges::for_each(m_pendingJoins, renew);
            for (const auto& slot : m_games) renew(slot.Share());
        }
        if (std::ranges::none_of(m_pendingJoins, isOverdue) && std::ranges::none_of(m_games, isLeaveOverdue)) return;
    }
    if (!m_givesAnswers.exchange(true)) SubmitWork("UserClient::GiveOverdueAnswers", [this] { GiveOverdueAnswers(); });
}

// The worker thread does this after it has handled the commands that arrived before the disconnection.
void UserClient::OnRemoteDisconnected() {
    SubmitWork("UserClient::OnRemoteDisconnected", [this] { RemoveAllGameClients(LeaveGameReason::GameLinkLost); });
}

void UserClient::DoBaseDisconnecting() {
    const auto base = m_baseLink.Share();
    base->MainProcess();
    const std::uint32_t limit = m_released ? kLogoutLimitReleased : kLogoutLimit;
    if (IsClosed(base->GetConnectState()) || m_state.Elapsed() > 2 * limit) {
        m_state = S_DISCONNECTED;
        if (m_accessDenyReason != AccessDenyReason::None) return;  // OnAccessDenied has reported the end already
        OldStays::Note(m_parameters.userName, base->IsLost() || m_state.Elapsed() > limit);
        CallDisconnected();
    } else if (m_state.Elapsed() > limit) {
        base->Disconnect();  // the server doesn't answer the logout
    }
}

void UserClient::DoDisconnected() {
    // Close the links that are still open. Otherwise the servers would think that the user is still there.
    m_loginLink.reset();
    m_baseLink.Reset();
    m_outgoing.Clear();
    SubmitWork("UserClient::End", [this] {
        ReleaseGames();
        m_worker.Abort();  // this was the last piece of work
    });
}

// Callbacks to the application.

void UserClient::CallConnectFailed(bool& reconnect, std::uint32_t& delay) {
    if (++m_retryCount <= m_parameters.maxRetries) {
        reconnect = true;
        delay = m_parameters.reconnectDelay;
    }
    try {
        if (!m_callbacks.Use([&](IUserClientCallbacks& callbacks) { callbacks.OnConnectFailed(reconnect, delay); })) reconnect = false;
    } catch (...) {
        Velkor::Trace::Report("FAIL", "CallConnectFailed", "OnConnectFailed() throws, stop to reconnect");
        reconnect = false;
    }
}

/// Returns false if the callback threw. The exception has been traced then.
bool UserClient::Tell(const std::function<void(IUserClientCallbacks&)>& call) {
    return !Velkor::ExceptionCatcher<void>([&] { m_callbacks.Use(call); }).IsCaught();
}

void UserClient::CallConnected() {
    if (Tell(&IUserClientCallbacks::OnConnected)) return;
    Velkor::Trace::Report("FAIL", "CallConnected", "OnConnected() throws, go to disconnect");
    DoDisconnect();
}

void UserClient::CallAccessDenied(AccessDenyReason reason) {
    m_accessDenyReason = reason;
    SubmitWork("IUserClientCallbacks::OnAccessDenied", [this] { Tell(&IUserClientCallbacks::OnAccessDenied); });
}

void UserClient::CallDisconnected() {
    if (!Configuration::GetSection("UserClient").GetBoolValue("QuietDisconnectTrace")) {
        Velkor::Trace::WriteVerbose("%s disconnected, reason: %u", GetUserName(), m_disconnectReason.load());
    }
    SubmitWork("IUserClientCallbacks::OnDisconneted", [this] {
        ReleaseGames();  // so that the games' OnLeft comes before OnDisconnected
        Tell(&IUserClientCallbacks::OnDisconnected);
    });
    m_disconnectedIssued = true;
}

}
