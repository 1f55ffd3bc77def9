/*
 * Runs the handshake that comes before the deal: it reports that the client is ready, waits for
 * the table's settings, asks for the players and waits for them. `Begin` starts the sequence, and
 * `Step` moves it on by at most one state a call. The two `On...` handlers only set flags that the
 * waiting states poll, so replies may arrive between frames.
 */
#include "games/table/stage/Opening.h"

#include "core/trace/Trace.h"
#include "net/Command.h"

namespace Table {

namespace Trace = Velkor::Trace;

void Opening::Begin(PlayerId ownId) {
    m_ownId = ownId;
    m_state = GNS_TRANSMITTER_1;
}

// Nothing of `table` is kept here: the values go to the trace, and only their arrival is
// remembered.
void Opening::OnTableInfo(const TableData& table) {
    Trace::WriteInfo("PlayStage::ReceiveSingleTableInfo");
    Trace::WriteInfo("桌號 : %d", table.number);
    Trace::WriteInfo("此桌名稱 : %s", table.name);
    Trace::WriteInfo("是否有設定密碼 : %d", table.hasPassword);
    Trace::WriteInfo("觀局 : ( off = 0; off = 1 ) : %d", table.allowsWatchers);
    Trace::WriteInfo("出牌秒數 : ( 5～40秒; 預設 10 秒 ) : %d", int{table.seconds});
    Trace::WriteInfo("底數設定 : ( 實際的底 分數設定 ) : %d", table.base);
    Trace::WriteInfo("局數設定 : %d", int{table.rounds});
    Trace::WriteInfo("特殊設定 : %d", int{table.special});
    Trace::WriteInfo("加入玩家 : %d , %d, %d, %d", table.ids[0], table.ids[1], table.ids[2], table.ids[3]);
    m_receivedTableInfo = true;
}

void Opening::GoTo(GameNetworkState state, const char* name) {
    Trace::WriteInfo("PlayStage::GameEnter() : To %s", name);
    m_state = state;
}

bool Opening::Step() {
    switch (m_state.Tick()) {
        case GNS_NONE:
            break;
        case GNS_TRANSMITTER_1:
            m_send(Pv2::Command(CLIENT_PLAY_READY, Ready{m_ownId}));
            Trace::WriteInfo("SendCommandToGame  %s_CLIENT_GAME_PLAY_READY", m_game);
            // Clears what an earlier round left, or the waits below would pass at once. The player
            // flag isn't cleared again later, so player data that comes before its request also
            // counts.
            m_receivedTableInfo = m_receivedPlayerInfo = false;
            Trace::WriteInfo("m_receivedTableInfo = %d", 0);
            GoTo(GNS_WAIT_1, "GNS_WAIT_1");
            break;
        case GNS_WAIT_1:
            if (m_receivedTableInfo) GoTo(GNS_TRANSMITTER_2, "GNS_TRANSMITTER_2");
            break;
        case GNS_TRANSMITTER_2:
            m_send(Pv2::Command(CLIENT_SINGLE_TABLE_PLAYERS, Request{1}));
            Trace::WriteInfo("SendCommandToGame  %s_CLIENT_GAME_INFOREQ_SINGLE_TABLE_USER", m_game);
            GoTo(GNS_WAIT_2, "GNS_WAIT_2");
            break;
        case GNS_WAIT_2:
            if (m_receivedPlayerInfo) GoTo(GNS_WAIT_3, "GNS_WAIT_3");
            break;
        // The state stays here, so further calls return true as well, until `Begin` is called.
        case GNS_WAIT_3:
            return true;
    }
    return false;
}

}
