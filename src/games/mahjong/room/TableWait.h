#pragma once
#include <vector>

#include "core/FiniteState.h"
#include "engine/script/ScriptValue.h"
#include "games/mahjong/room/Allocation.h"
#include "games/mahjong/room/CommandMgr.h"
#include "games/mahjong/wire/RoomRecords.h"
#include "net/CommandTable.h"
#include "ui/layers/Patience.h"

namespace LumoMJ {

enum AllocateState { AS_IDLE, AS_ALLOCATING, AS_ALLOCATE_FINISH };

/// What differs between the room list and the page of the contests.
struct TableWaitRow {
    const char* name;        // page's name in log lines
    const char* answerName;  // page's name in log lines about the server's answer to a cancellation
    engine::Event<> joined, joinFailed;
    bool dropsMoneyChanges;  // true to remove `MoneyChange` commands from the manager's queue
};

/// Leads the player from a page with rooms to the play stage. Joins the first room that the page's script has chosen, or the next one if
/// the server refuses. Then requests a table, and controls the lobby's waiting panel (`PvMobile::WaitJoinLayer`). The page has it as a
/// member.
class TableWait {
public:
    TableWait(const TableWaitRow& row, engine::Strong<CommandMgr> manager) : m_row(row), m_manager(std::move(manager)) {}
    ~TableWait() { Close(); }

    static engine::ScriptValue GetThemeList();  // the rooms, for scripts: {list = {room, …}}

    void Open();   // subscribes to the manager's events and to the waiting panel's button
    void Close();  // ends the subscriptions; leaves the room if the player is still waiting
    /// Tries to join the first room of `choice`, a `BasicThemeDataList` as JSON text. If the server refuses, the next room is tried.
    /// Returns false, and shows a message, if `choice` contains no room.
    bool Join(const engine::ScriptValue& choice);
    /// Cancels the request for a table, but doesn't leave the room: the caller must do that.
    void CancelSeat() const { m_manager->SendRequestCancelAllocate(); }
    void Process();  // call it every frame; leaves the commands for the table in the queue

    bool IsBusy() const { return m_isBusy; }  // true from joining a room until that fails, the player leaves or play begins

private:
    static const Pv2::CommandTable<TableWait> kCommands;

    bool JoinFirstOf(PvMobile::BasicThemeDataList rooms);
    void OnJoined();
    void OnJoinFailed();
    void OnLeft();
    void OnClickCancelAllocate();
    void OnAssignAck(const Mj::AssignAck& answer);
    void OnAssignTableQuit(const Mj::TableQuitAck& answer);
    void OnCancelAutoAssignAck(const Mj::CancelAutoAssignAck& answer);
    void StopWaiting();
    void Leave();

    const TableWaitRow m_row;
    const engine::Strong<CommandMgr> m_manager;
    Velkor::FiniteState<AllocateState> m_state;
    AllocationTimer m_timer;
    PvMobile::Patience m_patience;
    bool m_isBusy = false;
    std::vector<engine::Subscription> m_subscriptions;
    Velkor::Alive m_alive;
};

}
