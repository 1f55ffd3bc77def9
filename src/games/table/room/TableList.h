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
    std::int32_t entryValue = 0;  // the money that a player needs here
    int rounds = 0;
    std::int32_t base = 0;
    std::uint8_t specialFlags = 0;
};

/// The tables of the joined room. It finds the player one or opens one, and drives the lobby's waiting view until that is full.
class TableList : public engine::Node {
public:
    explicit TableList(engine::Strong<SeatingManager> manager) : m_commandMgr(std::move(manager)) {}
    bool Init() override;

    void SetOnFailure(engine::Callback<void()> onFailure) { m_onFailure = std::move(onFailure); }  // there will be no table
    void Forget();  // a join begins: nothing of the room before holds

    // The room's tables
    void OnReciveTableInfo(const AllTableInfo& list);
    void OnUpdateTableInfo(const UpdateTable& update);
    void OnUpdateTableRemove(const UpdateTable& update);
    void OnUpdateStatusChange(const TableStatusChange& change);

    // The way to a chair
    void SelectTableAndAllocate();  // any that he can afford
    void SelectTableAndAllocate(std::int32_t base);
    void SelectAsChosen();  // whichever of the two the manager wants
    void OnTableEmpty(const TableAnswer& answer);
    void OnTableCreate(const TableAnswer& answer);
    void OnTableJoin(const TableAnswer& answer);
    void OnAutoAssignAck(const Request& answer);
    void ReadyStart();  // the table is full

    // And away from it
    void OnClickCancelAllocate(engine::Object* sender);
    bool GetIsCancelAllocate() const { return m_cancelPending; }
    void ForgetCancel() { m_cancelPending = false; }  // the table plays with him: it came too late
    void OnTableLeave(const TableAnswer& answer, bool leavesRoom);
    void Clear();  // the waiting view goes
    void Reset() { Clear(); }

    bool IsCouldEnterThisTable(int number) const { return !m_rejected.contains(number); }
    void UpdateRejectTable(int number) { m_rejected.erase(number); }
    std::string GetTableInfo(int number) const;  // in words; of a listed table
    void ShowAllocatingMessageBox(const std::string& text);

protected:
    // A game's own. Unless overridden: rules don't matter, the first is taken, and a new table has the defaults' rules.
    virtual bool HasWantedRules(const TableEntry&) const { return true; }
    virtual const TableEntry& Pick(std::span<const TableEntry> open) const { return open.front(); }  // of the base, by number; not empty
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
    std::set<int> m_rejected;  // they refused the player
    bool m_cancelPending = false;
    engine::Callback<void()> m_onFailure;
};

}
