#pragma once
#include "lobby/missions/tasks/PrizeActivityCell.h"
#include "models/missions/PrizeActivityModel.h"

class BaseTableView;

/// The list of the current tasks of all groups. Its owner must register it as the model's listener, and call `UpdateDisplay` to fill it.
class PrizeActivityPanelBase : public engine::Node, public Pv2::PrizeActivityModelCallbacks {
public:
    PrizeActivityPanelBase();
    ~PrizeActivityPanelBase() override;
    using Node::Init;
    /// With a room's id, the list only has that room's tasks; 0 sets no such limit.
    bool Init(engine::Size size, std::shared_ptr<Pv2::PrizeActivityModel> model, std::uint32_t themeId);

    bool HasTasks() const { return !m_entries.empty(); }

    void Clear() override;
    void UpdateDisplay() override;  // does nothing if the rows are up to date
    void UpdatePlayerDataCallbacks(const Pv2::PlayerUpdateAchievements& update) override;
    void OnRecvActivityNotify(const Pv2::PrizeActivityNotify& notice) override;
    void OnRecvRefresh() override { m_builtFrom.reset(); }

protected:
    virtual bool Admits(PrizeActivityCellEntry&) const { return true; }  // false if the task isn't listed; may add data to the entry
    virtual bool SortPriority(const PrizeActivityCellEntry& a, const PrizeActivityCellEntry& b) const = 0;
    virtual PrizeActivityCellBase* CreateHeading(const Pv2::NewPrizeGroupData&) { return nullptr; }
    virtual PrizeActivityCellBase* CreateRow() = 0;
    virtual void OnRowsGone() {}
    virtual void OnBuilt() {}

    PrizeActivityCellEntry* FindEntry(std::uint32_t groupId, std::uint32_t activityId);

    std::shared_ptr<Pv2::PrizeActivityModel> m_model;
    std::vector<engine::Strong<PrizeActivityCellBase>> m_rows;  // one row for each task, in the order of `m_entries`

private:
    void AddEntriesOf(std::uint32_t groupId);
    void AwaitBegin();
    void Sort();
    void CreateCells();
    void FillRows();

    engine::Strong<BaseTableView> m_table;
    std::uint32_t m_themeId = 0;
    /// How many lists of tasks or achievements the model had received at the last update. An update does nothing while this hasn't
    /// changed. Empty if the next update must rebuild the rows anyway.
    std::optional<std::uint32_t> m_builtFrom;
    Velkor::DateTime m_nextBegin;  // when the next task begins
    std::vector<PrizeActivityCellEntry> m_entries;
};
