#pragma once
#include "lobby/missions/tasks/PrizeActivityCell.h"
#include "models/missions/PrizeActivityModel.h"

class BaseTableView;

/// The running tasks of every group as a list. Its host makes it the model's listener, and fills it with `UpdateDisplay`.
class PrizeActivityPanelBase : public engine::Node, public Pv2::PrizeActivityModelCallbacks {
public:
    PrizeActivityPanelBase();
    ~PrizeActivityPanelBase() override;
    using Node::Init;
    /// A room's id keeps the list to that room's tasks; 0 doesn't.
    bool Init(engine::Size size, std::shared_ptr<Pv2::PrizeActivityModel> model, std::uint32_t themeId);

    bool HasTasks() const { return !m_entries.empty(); }

    void Clear() override;
    void UpdateDisplay() override;  // nothing, unless lists have come since it was built
    void UpdatePlayerDataCallbacks(const Pv2::PlayerUpdateAchievements& update) override;
    void OnRecvActivityNotify(const Pv2::PrizeActivityNotify& notice) override;
    void OnRecvRefresh() override { m_builtFrom.reset(); }

protected:
    virtual bool Admits(PrizeActivityCellEntry&) const { return true; }  // may complete the entry
    virtual bool SortPriority(const PrizeActivityCellEntry& a, const PrizeActivityCellEntry& b) const = 0;
    virtual PrizeActivityCellBase* CreateHeading(const Pv2::NewPrizeGroupData&) { return nullptr; }
    virtual PrizeActivityCellBase* CreateRow() = 0;
    virtual void OnRowsGone() {}
    virtual void OnBuilt() {}

    PrizeActivityCellEntry* FindEntry(std::uint32_t groupId, std::uint32_t activityId);

    std::shared_ptr<Pv2::PrizeActivityModel> m_model;
    std::vector<engine::Strong<PrizeActivityCellBase>> m_rows;  // beside the entries

private:
    void AddEntriesOf(std::uint32_t groupId);
    void AwaitBegin();
    void Sort();
    void CreateCells();
    void FillRows();

    engine::Strong<BaseTableView> m_table;
    std::uint32_t m_themeId = 0;
    std::optional<std::uint32_t> m_builtFrom;  // the model's count of lists
    Velkor::DateTime m_nextBegin;              // of a task that doesn't show yet
    std::vector<PrizeActivityCellEntry> m_entries;
};
