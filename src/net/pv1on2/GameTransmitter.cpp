/*
 * Starts the join only after the adapter reports the transfer as done; the base class then watches
 * the new game client for the outcome.
 */
#include "net/pv1on2/GameTransmitter.h"

#include "net/pv1on2/IGameClientAdapter.h"
#include "net/pv1on2/IUserClientAdapter.h"

namespace Pv1on2 {

void GameTransmitter::JoinGameProcess() {
    switch (m_joinState.Tick()) {
        case Idle:
            break;
        case TransferFromCentral:
            if (m_adapter->IsTransferDone()) m_joinState = GameConnecting;
            break;
        case GameConnecting:
            if (m_joinState.IsEntered()) DoStateGameConnecting();
            break;
    }
}

void GameTransmitter::DoStateGameConnecting() {
    // Comes first because Join must go to the fresh client.
    ReplaceGameClient();
    m_game->Join(Velkor::IpEndpoint(Velkor::IpAddress(m_host), m_port), JoinVersion(), 10);
}

}
