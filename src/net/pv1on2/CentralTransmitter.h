#pragma once
#include "net/link/ConnectParameters.h"
#include "net/pv1on2/Transmitter.h"

namespace Pv1on2 {

/// Signs the user in to the base server unless they already are, requests a transfer to the game `GetGameName()`, and joins the game that
/// the answer names.
class CentralTransmitter : public Transmitter {
protected:
    virtual std::string GetGameName() = 0;

    void JoinGame() override;
    void JoinGameProcess() override;

    Pv2::UserClientKey m_userClientKey;  // set by the game, whose class derives from this one

private:
    enum CentralState : std::uint32_t { Idle, BaseConnecting, BaseConnected, CentralConnecting, Failed = 5, TransferFromGame = 6 };

    void DoStateBaseConnecting();
    void DoStateBaseConnected();
    void DoStateCentralConnecting();
    void DoConnect();
    void Fail(PvMobile::PERMISSION_TYPE permission);

    Velkor::FiniteState<CentralState> m_joinState;
};

}
