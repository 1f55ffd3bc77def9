#pragma once
#include "net/pv1on2/Transmitter.h"

namespace Pv1on2 {

/// Waits until the `IUserClientAdapter` reports that the transfer to this game is done. Then joins the game server at `m_host` and
/// `m_port`.
class GameTransmitter : public Transmitter {
protected:
    void JoinGame() override { m_joinState = TransferFromCentral; }
    void JoinGameProcess() override;

private:
    enum JoinState : std::uint32_t { Idle, TransferFromCentral, GameConnecting };

    void DoStateGameConnecting();

    Velkor::FiniteState<JoinState> m_joinState;
};

}
