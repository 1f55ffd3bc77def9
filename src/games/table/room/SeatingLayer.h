#pragma once
#include "games/table/room/StagedRoomLayer.h"
#include "games/table/room/TableList.h"
#include "games/table/room/UserList.h"

namespace Table {

/// What the page of a game with listed tables differs in.
struct SeatingLayerRow {
    StagedLayerRow staged;
    const char* statePrefix = "";    // in the trace: "POKER_13"
    const char* commandPrefix = "";  // "PK13"
    const char* textTable = "";      // the one with "MSG_ENTER_GAME_FAIL"
};

/// The page of such a game: from the join to a full table it talks to the room, with the help of its table list.
class SeatingLayer : public StagedRoomLayer {
public:
    enum class State {
        Null,
        Init,
        WaitChoose,    // a room can be picked
        WaitAllocate,  // he has his id, and waits for the room's data
        SelectTable,   // as soon as the list is complete
        OnJoined,      // a table is being joined or opened, or fills
        ReadyForPlay,
        WaitJoinFull,  // the full table shows for a moment
        StartPlay,
        GameRejected,  // for his money
    };

    SeatingLayer(const SeatingLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<SeatingManager> manager);

    State GetState() const { return m_state; }
    void OnSystemMessage(const PvMobile::tagServerSystemMessage& message) override;

protected:
    virtual TableList* MakeTableList() = 0;  // as its `Create` gives it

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
