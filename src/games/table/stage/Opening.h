#pragma once
#include <functional>
#include <string>

#include "core/FiniteState.h"
#include "games/table/wire/Seating.h"

namespace Pv2 {
class Command;
}

namespace Table {

enum GameNetworkState : int { GNS_NONE = -1, GNS_TRANSMITTER_1, GNS_WAIT_1, GNS_TRANSMITTER_2, GNS_WAIT_2, GNS_WAIT_3 };

/// How a game at a listed table begins: the client says that it is ready and gets the table, then asks for its players.
class Opening {
public:
    /// `game` begins the names of the commands in the trace: "PK13".
    Opening(std::string game, std::function<void(const Pv2::Command&)> send) : m_game(std::move(game)), m_send(std::move(send)) {}

    void Begin(PlayerId ownId);
    void Skip() { m_state = GNS_WAIT_3; }  // in later rounds

    void OnTableInfo(const TableData& table);
    void OnPlayerInfo() { m_receivedPlayerInfo = true; }

    /// Every frame. True: all that is left is to wait for the deal.
    bool Step();

private:
    void GoTo(GameNetworkState state, const char* name);

    std::string m_game;
    std::function<void(const Pv2::Command&)> m_send;
    Velkor::FiniteState<GameNetworkState, GNS_NONE> m_state;
    PlayerId m_ownId = 0;
    bool m_receivedTableInfo = false, m_receivedPlayerInfo = false;
};

}
