/*
 * Runs an older game's link as a state machine that advances in MainProcess, from Initial through
 * Joining, Joined, Leaving and Left back to Initial. Connect and Disconnect only set flags that a
 * later step picks up. The derived class does the joining in JoinGame and JoinGameProcess, and
 * creates m_game there with ReplaceGameClient. Once joined, each step takes commands from the game
 * client and the finance translator and passes them to the game's hooks.
 */
#include "net/pv1on2/Transmitter.h"

#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "net/IUserClient.h"
#include "net/link/ConnectParameters.h"
#include "net/pv1on2/FinanceCommandTranslator.h"
#include "net/pv1on2/IGameClientAdapter.h"
#include "net/pv1on2/IUserClientAdapter.h"

namespace Pv1on2 {

using namespace PvMobile;
using Velkor::ExceptionCatcher;
namespace Trace = Velkor::Trace;

namespace {

constexpr std::uint32_t kUserTimeout = 4;
constexpr std::uint32_t kGameTimeout = 61;
constexpr PERMISSION_TYPE kRefused = 6;  // refused for a reason that has no number of its own
constexpr std::uint8_t kWrapped = 240;   // its payload is another command: the type, then the content

}

void Transmitter::Setup(std::shared_ptr<IUserClientAdapter> adapter) {
    // Read before the move below empties `adapter`. The plain pointer stays valid because
    // m_adapter keeps the translator's owner alive.
    m_finance = adapter ? adapter->GetFinanceCommandTranslator() : nullptr;
    m_adapter = std::move(adapter);
}

NetResult Transmitter::Connect(bool transform, std::int16_t loginRequest, bool flag, std::int32_t bufferCount,
                               std::int32_t connectTimeout) {
    SetupConnection(transform, loginRequest, flag, bufferCount, connectTimeout);
    SetupLogin();
    // Set after SetupLogin, so these two values replace whatever the game chose there.
    m_login.SetKind(16);
    m_login.SetPermission(PERMISSION_GRANTED);
    // In any other state the call still runs the setup hooks and returns success, but requests no
    // join.
    if (m_state == Initial) m_connectRequested = true;
    return NET_SUCCESS;
}

NetResult Transmitter::Disconnect() {
    if (m_state != Joined || m_leaveRequested) return NET_DISCONNECTED;
    m_leaveRequested = true;
    return NET_SUCCESS;
}

NetResult Transmitter::SendData(std::uint8_t type, Payload payload) {
    if (m_state != Joined) {
        Trace::WriteWarning("Drop send data! Type: %u", type);
        return NET_FAILED;
    }
    // An unknown finance type makes the translator throw, and the exception reaches the caller.
    // Without a translator the command is dropped, and the result is still NET_SUCCESS.
    if (type != FinanceCommandTranslator::kLinkCommand)
        m_game->SendData(type, payload);
    else if (m_finance)
        m_finance->SendCommand(payload);
    return NET_SUCCESS;
}

TRANSMIT_STATUS Transmitter::GetStatus() const {
    switch (m_state) {
        case Initial:
            return m_connectRequested ? TRANSMIT_STATUS_LOGIN : TRANSMIT_STATUS_IDLE;
        case Joining:
            return TRANSMIT_STATUS_LOGIN;
        case Joined:
            return TRANSMIT_STATUS_READY;
        case Leaving:
            return TRANSMIT_STATUS_CLOSING;
        default:
            return TRANSMIT_STATUS_CLOSED;
    }
}

bool Transmitter::IsJoined() const { return m_game && m_game->IsJoined(); }

bool Transmitter::IsJoinFailed() const { return m_game && m_game->IsJoinFailed(); }

// A missing adapter counts as gone, so a caller that gets false may use m_adapter without a null
// check.
bool Transmitter::IsUserClientGone() const { return !m_adapter || m_adapter->IsDisconnected(); }

std::string Transmitter::GameName() const { return m_game ? m_game->GetName() : std::string(); }

void Transmitter::ReplaceGameClient() { m_game = m_adapter->CreateGameClientAdapter(); }

void Transmitter::MainProcess() {
    switch (m_state.Tick()) {
        case Initial:
            return DoStateInitial();
        case Joining:
            return DoStateJoining();
        case Joined:
            return DoStateJoined();
        case Leaving:
            return DoStateLeaving();
        case Left:
            return DoStateLeft();
    }
}

void Transmitter::DoStateInitial() {
    if (m_connectRequested) m_state = Joining;
}

void Transmitter::DoStateJoining() {
    if (m_state.IsEntered()) {
        m_connectRequested = false;
        m_denied = false;
        JoinGame();
    }
    // Checked before JoinGameProcess, which may use the adapter. This path reports no denial
    // itself; DoStateLeft tells the game.
    if (IsUserClientGone()) {
        m_state = Left;
        return;
    }
    JoinGameProcess();
    if (IsJoined()) {
        m_state = Joined;
    } else if (IsJoinFailed()) {
        CallAccessDenied(TranslateToPermissionType());
        m_state = Left;
    }
}

void Transmitter::DoStateJoined() {
    if (m_state.IsEntered()) {
        const std::shared_ptr<Pv2::IUserClient> userClient = m_adapter->GetUserClient();
        // The login record is filled before OnConnect, so the hooks can already read the account
        // from it.
        m_login.SetAccountId(userClient->GetAccountId());
        m_login.SetKey(userClient->GetConnectParameters().loginValue);
        if (m_finance) m_finance->SendListenerReady();
        Call(&Transmitter::OnConnect, "OnConnect");
        Call(&Transmitter::OnReady, "OnReady");
    }
    Pv2::Command command;
    // The limit is tested before TakeCommand; the other way round, a command would be taken and
    // lost once the limit is reached. What remains waits for the next step.
    for (std::uint32_t i = 0; i < m_commandsPerStep && TakeCommand(command); ++i) CallCommand(command.Type(), command.Content());

    // Tested after the commands, so a Disconnect called from OnCommand takes effect in the same
    // step.
    if (std::exchange(m_leaveRequested, false))
        m_state = Leaving;
    else if (m_game->IsLeft() || IsUserClientGone())
        m_state = Left;
}

void Transmitter::DoStateLeaving() {
    if (m_state.IsEntered()) m_game->Leave();
    if (m_game->IsLeft()) m_state = Left;
}

void Transmitter::DoStateLeft() {
    // Both pointers can be null, since a join may end before a game client exists. The game's
    // reason must be read before m_game is reset.
    const bool timedOut =
        (m_adapter && m_adapter->GetDisconnectReason() == kUserTimeout) || (m_game && m_game->GetLeaveReason() == kGameTimeout);
    if (timedOut) Call(&Transmitter::OnTimeout, "OnTimeout");
    m_game.reset();
    // After a denial the game has already had OnAccessDenied, so it gets no OnDisconnect. The
    // state is still Left during this hook, so a Connect from inside it requests nothing.
    if (!m_denied) Call(&Transmitter::OnDisconnect, "OnDisconnect");
    m_state = Initial;
    m_connectRequested = m_leaveRequested = false;
}

bool Transmitter::TakeCommand(Pv2::Command& command) {
    // Finance answers are taken only when the game client has no command waiting.
    return m_game->TakeCommand(command) || (m_finance && m_finance->TakeCommand(command));
}

// Gives some commands to the callback, and then each command to OnCommand in its original form. A
// command 240 with the payload 7, 1, 2 reaches the callback as type 7 with 1, 2, but OnCommand as
// type 240 with all three bytes. An empty one has no inner type, so the callback is skipped.
std::int32_t Transmitter::CallCommand(std::uint8_t type, Payload payload) {
    if (m_commandCallback) {
        if (type == kWrapped) {
            if (!payload.empty()) m_commandCallback(payload[0], payload.subspan(1));
        } else if ((type >= 200 && type != FinanceCommandTranslator::kLinkCommand) || type == 170 || type == 171) {
            m_commandCallback(type, payload);
        }
    }
    ExceptionCatcher call([&] { return OnCommand(type, payload); });
    if (!call.IsCaught()) return call.GetResult();
    Trace::WriteWarning("%s : Protocol [%d] OnCommand failed", GameName(), type);
    return 0;
}

// A pointer to a virtual method calls the override, so `&Transmitter::OnConnect` runs the game's
// own hook.
void Transmitter::Call(void (Transmitter::*hook)(), const char* name) {
    if (ExceptionCatcher(hook, this).IsCaught()) Trace::WriteWarning("%s %s failed", GameName(), name);
}

void Transmitter::CallAccessDenied(PERMISSION_TYPE permission) {
    m_denied = true;
    if (ExceptionCatcher([&] { OnAccessDenied(permission); }).IsCaught())
        Trace::WriteWarning("%s : season [%d] OnAccessDenied failed", GameName(), permission);
}

// Looks for the cause at the user client first and at the game client second. If neither reports a
// failure, the result is 11.
PERMISSION_TYPE Transmitter::TranslateToPermissionType() const {
    if (IsUserClientGone()) return kRefused;
    if (m_adapter->IsAccessDenied()) return TranslateAccessDeniedToPermissionType();
    if (!m_game)
        Trace::WriteWarning("Game client not existed!");
    else if (!m_game->IsJoinFailed()) {
        Trace::WriteWarning("Undefined access denied should not happened!");
        return 11;
    }
    return TranslateJoinFailedToPermissionType();
}

// Reasons 2, 20 and 24 share the number 4, while 3, 5, 9 and 27 keep their own. 28 becomes 6
// silently; an unlisted reason also becomes 6, but with a warning.
PERMISSION_TYPE Transmitter::TranslateAccessDeniedToPermissionType() const {
    const auto reason = static_cast<std::uint32_t>(m_adapter->GetAccessDenyReason());
    switch (reason) {
        case 2:
        case 20:
        case 24:
            return 4;
        case 3:
        case 5:
        case 9:
        case 27:
            return reason;
        case 28:
            return kRefused;
        default:
            Trace::WriteWarning("AccessDenyReason %u invalid!", reason);
            return kRefused;
    }
}

PERMISSION_TYPE Transmitter::TranslateJoinFailedToPermissionType() const {
    const std::uint32_t result = m_game ? m_game->GetJoinResult() : Pv2::USER_JOIN_GAME_UNDEF;
    switch (result) {
        case Pv2::USER_JOIN_GAME_SUCCESS:
            return PERMISSION_GRANTED;
        case Pv2::USER_JOIN_GAME_USER_IP_NOT_ALLOWED:
            return 5;
        case Pv2::USER_JOIN_GAME_VERSION_NOT_MATCHED:
            return 9;
        case Pv2::USER_JOIN_GAME_THEME_IS_FULL:
            return 8;
        case Pv2::USER_JOIN_GAME_USER_IS_DUPLICATE:
            return 3;
    }
    const auto within = [result](std::uint32_t first, std::uint32_t last) { return result >= first && result <= last; };
    // The ranges only decide whether a warning is written; each result that gets this far returns
    // kRefused.
    if (!within(10, 18) && !within(32, 34) && !within(80, 87)) Trace::WriteWarning("UserJoinGameResult %u invalid!", result);
    return kRefused;
}

}
