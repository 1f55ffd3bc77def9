#pragma once
#include "games/table/room/StagedRoomLayer.h"
#include "games/table/room/TableList.h"
#include "games/table/room/UserList.h"

namespace Table {

/// What differs between games whose rooms list their tables.
struct SeatingLayerRow {
    StagedLayerRow staged;
    const char* statePrefix = "";    // begins the names of states in the trace, such as "POKER_13"
    const char* commandPrefix = "";  // begins the names of commands in the trace, such as "PK13"
    const char* textTable = "";      // string table with the text "MSG_ENTER_GAME_FAIL"
};

/// The lobby page of a game whose rooms list their tables. After the player has joined a room, it finds them a table with the help of a
/// `TableList`, and shows the play stage when the table is full.
class SeatingLayer : public StagedRoomLayer {
public:
    enum class State {
        Null,
        Init,
        WaitChoose,    // the player can choose a room
        WaitAllocate,  // the server sends the room's data; if it assigns the tables, the player also waits here for one
        SelectTable,   // the app chooses a table as soon as the list of tables is complete
        OnJoined,      // joins or opens a table, and waits until it is full
        ReadyForPlay,  // unused
        WaitJoinFull,  // the table is full; the player sees the complete number of players for a moment
        StartPlay,
        GameRejected,  // the player has too little or too much money
    };

    SeatingLayer(const SeatingLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<SeatingManager> manager);

    State GetState() const { return m_state; }
    void OnSystemMessage(const PvMobile::tagServerSystemMessage& message) override;

protected:
    virtual TableList* MakeTableList() = 0;

private:
    void InitGameData() override;
    void InitGameObject() override;
    void OnRoomJoined() override;
    bool HandleCommand(const Pv2::Command& command) override;
    void StepState() override;
    bool IsChoosing() const override { return m_state.Current() <= State::WaitChoose; }
    void OnBackInList() override;
    void OnSilence() override;
    void OnLeft(int reason) override;
    void Destroy() override;

    void SendRequestRoomDefaultSettings();
    void OnValidate(const Validate& validate);
    void OnTablesComplete();
    void OnAutoTable(const AutoTable& allocation);
    void OnDefaults(const TableSetDefault& record);
    void OnTableLeave(const TableAnswer& answer);
    void OnNoTable();
    void Clear();

    const SeatingLayerRow m_row;
    const engine::Strong<SeatingManager> m_commandMgr;
    engine::Strong<TableList> m_tableMgr;
    UserList m_userMgr;
    Velkor::FiniteState<State> m_state;
    bool m_tablesComplete = false;
};

}
