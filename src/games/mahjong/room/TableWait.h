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

/// What the two pages of rooms differ in on the way to a table.
struct TableWaitRow {
    const char* name;        // in the traces of the request
    const char* answerName;  // in those of its cancelling
    engine::Event<> joined, joinFailed;
    bool dropsMoneyChanges;
};

/// From the rooms that a script has chosen to the play stage: joins one after the other until one takes the player, asks for a table,
/// and drives the lobby's waiting panel. A member of the page.
class TableWait {
public:
    TableWait(const TableWaitRow& row, engine::Strong<CommandMgr> manager) : m_row(row), m_manager(std::move(manager)) {}
    ~TableWait() { Close(); }

    static engine::ScriptValue GetThemeList();  // for scripts: {list = {room, …}}

    void Open();   // hears the manager and the panel's button from now on
    void Close();  // and leaves the room, unless the play begins
    /// `choice`: the JSON text of a `BasicThemeDataList`. False: it names no room, which the player is told.
    bool Join(const engine::ScriptValue& choice);
    /// For a page that leaves the room by itself.
    void CancelSeat() const { m_manager->SendRequestCancelAllocate(); }
    void Process();  // every frame. The table's commands stay in the queue.

    bool IsBusy() const { return m_isBusy; }  // from a join until the room is left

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
