#pragma once
#include <map>
#include <set>
#include <span>

#include "engine/tree/Node.h"
#include "games/table/room/SeatingManager.h"

namespace Table {

struct TableEntry {
    int tableNo = 0;
    int playerCount = 0;
    std::int32_t entryValue = 0;  // the money that a player needs at the table; may be wrong if the local player has opened it
    int rounds = 0;
    std::int32_t base = 0;
    std::uint8_t specialFlags = 0;
};

/// The list of the joined room's tables. It finds a table for the player or opens one, and shows the lobby's `WaitJoinLayer` until the
/// table is full.
class TableList : public engine::Node {
public:
    explicit TableList(engine::Strong<SeatingManager> manager) : m_commandMgr(std::move(manager)) {}
    bool Init() override;

    /// `onFailure` is called if the player can't get a table.
    void SetOnFailure(engine::Callback<void()> onFailure) { m_onFailure = std::move(onFailure); }
    void Forget();  // forgets the tables of the last visit; called when a room has been joined

    // The room's tables, as the server reports them
    void OnReciveTableInfo(const AllTableInfo& list);
    void OnUpdateTableInfo(const UpdateTable& update);
    void OnUpdateTableRemove(const UpdateTable& update);
    void OnUpdateStatusChange(const TableStatusChange& change);

    // Getting a seat
    void SelectTableAndAllocate();                   // joins any table that the player can afford, or opens one
    void SelectTableAndAllocate(std::int32_t base);  // only considers tables with this base stake
    void SelectAsChosen();                           // joins or opens a table, with the player's base stake if they have chosen one
    void OnTableEmpty(const TableAnswer& answer);
    void OnTableCreate(const TableAnswer& answer);
    void OnTableJoin(const TableAnswer& answer);
    void OnAutoAssignAck(const Request& answer);
    void ReadyStart();  // called when the table is full

    // Cancelling the search for a table, and leaving a table
    void OnClickCancelAllocate(engine::Object* sender);
    bool GetIsCancelAllocate() const { return m_cancelPending; }
    void ForgetCancel() { m_cancelPending = false; }  // called when a game begins, because it is too late to cancel then
    void OnTableLeave(const TableAnswer& answer, bool leavesRoom);
    void Clear();  // hides the `WaitJoinLayer`
    void Reset() { Clear(); }

    bool IsCouldEnterThisTable(int number) const { return !m_rejected.contains(number); }  // false if the table has refused the player
    void UpdateRejectTable(int number) { m_rejected.erase(number); }                       // allows another attempt to join the table
    std::string GetTableInfo(int number) const;  // a text about the table, which must be in the list
    void ShowAllocatingMessageBox(const std::string& text);

protected:
    // How a table is chosen or opened, which differs between games. By default, any rules are accepted, the first table is chosen, and a
    // new table has the room's usual rules.
    virtual bool HasWantedRules(const TableEntry&) const { return true; }
    /// Chooses one of the tables with the wanted base stake. They are sorted by number; there is at least one.
    virtual const TableEntry& Pick(std::span<const TableEntry> open) const { return open.front(); }
    virtual std::uint8_t GetNewTableRules() const { return m_commandMgr->m_tableDefaults.special; }
    virtual const char* DescribeRules(const TableEntry&) const { return "張值"; }

    const engine::Strong<SeatingManager> m_commandMgr;

private:
    std::vector<TableEntry> OpenTables(const std::function<bool(const TableEntry&)>& fits);
    void JoinTable(const TableEntry& table);
    void CreateTable();
    TableCreate GetTableData() const;
    void LeaveRoom();

    void ShowWaitJoinLayer(bool inventsCount);
    void RandomPendingDelay();
    void RandomPendingNum();

    std::map<int, TableEntry> m_tables;
    std::set<int> m_rejected;  // numbers of the tables that have refused the player
    bool m_cancelPending = false;
    engine::Callback<void()> m_onFailure;
};

}
