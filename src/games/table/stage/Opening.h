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

/// The opening of a game in a room that lists its tables. The client reports that it is ready and receives the table's settings. Then it
/// requests the data of the players.
class Opening {
public:
    /// `game`, such as "PK13", is the prefix of the commands' names in the trace.
    Opening(std::string game, std::function<void(const Pv2::Command&)> send) : m_game(std::move(game)), m_send(std::move(send)) {}

    void Begin(PlayerId ownId);
    void Skip() { m_state = GNS_WAIT_3; }  // skips the opening in later rounds, which begin with the deal

    void OnTableInfo(const TableData& table);
    void OnPlayerInfo() { m_receivedPlayerInfo = true; }

    /// Call it every frame. Returns true when the opening is complete and the deal comes next.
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
