/*
 * Takes a player from the base server to a game in steps, one state per call of JoinGameProcess.
 * It connects the adapter or reuses its connection, asks for a transfer, waits for the answer and
 * then joins the target the adapter names. A refusal at either stage ends in Failed, and JoinGame
 * starts the sequence again.
 */
#include "net/pv1on2/CentralTransmitter.h"

#include "core/trace/Trace.h"
#include "net/client/UserRules.h"
#include "net/pv1on2/IGameClientAdapter.h"
#include "net/pv1on2/IUserClientAdapter.h"

namespace Pv1on2 {

// An adapter that is still connected needs no new login; the sequence then waits for
// IsTransferDone before it asks for the next transfer.
void CentralTransmitter::JoinGame() { m_joinState = m_adapter && m_adapter->IsConnected() ? TransferFromGame : BaseConnecting; }

void CentralTransmitter::JoinGameProcess() {
    switch (m_joinState.Tick()) {
        case Idle:
        case Failed:
            break;
        case BaseConnecting:
            DoStateBaseConnecting();
            break;
        case BaseConnected:
            DoStateBaseConnected();
            break;
        case CentralConnecting:
            if (m_joinState.IsEntered()) DoStateCentralConnecting();
            break;
        case TransferFromGame:
            if (m_adapter->IsTransferDone()) m_joinState = BaseConnected;
            break;
    }
}

void CentralTransmitter::DoStateBaseConnecting() {
    // Connects only on entering the state; later ticks just poll the adapter for the outcome.
    if (m_joinState.IsEntered()) DoConnect();
    if (m_adapter->IsConnected())
        m_joinState = BaseConnected;
    else if (m_adapter->IsAccessDenied())
        Fail(TranslateToPermissionType());
}

void CentralTransmitter::DoStateBaseConnected() {
    if (m_joinState.IsEntered()) m_adapter->RequestTransfer(GetGameName());
    // No answer yet: the state stays, and the request above isn't repeated because IsEntered holds
    // only on entry.
    if (!m_adapter->IsTransferAnswered()) return;
    if (m_adapter->IsTransferAllowed())
        m_joinState = CentralConnecting;
    else
        Fail(31);
}

void CentralTransmitter::DoStateCentralConnecting() {
    ReplaceGameClient();
    m_game->Join(m_adapter->GetJoinTarget(), JoinVersion(), 11);
}

void CentralTransmitter::Fail(PvMobile::PERMISSION_TYPE permission) {
    CallAccessDenied(permission);
    m_adapter->Disconnect();
    m_joinState = Failed;
}

void CentralTransmitter::DoConnect() {
    const std::uint32_t accountId = m_login.GetAccountId();
    const std::string userName = m_login.GetAccount();
    // A suspicious account ID is only traced, and the connection is attempted all the same. Robot
    // names are exempt from the warning.
    if ((accountId == 0 || accountId == 0xCDCDCDCD) && !Pv2::UserNameRule::IsRobot(userName))
        Velkor::Trace::WriteWarning("LoginInfo.dbg userName:%s has wrong AccountId: %d ", userName, accountId);

    Pv2::ConnectParameters parameters;
    parameters.userName = userName;
    parameters.password = m_login.GetPassword();
    parameters.server = Velkor::IpEndpoint(Velkor::IpAddress(m_host), m_port);
    parameters.gameName = GetGameName();
    parameters.userClientKey = m_userClientKey;
    parameters.loginValue = m_login.GetKey();
    m_adapter->Connect(parameters);
}

}
