#pragma once
#include "lobby/missions/boxes/BoxMissionCellBase.h"
#include "models/missions/BoxMissionModel.h"

class BaseTableView;

namespace PvMobile {

/// The list of a season's box missions. The first row shows the player's points, the others show the missions. Its owner must register it
/// as the model's listener.
class BoxMissionPanelBase : public engine::Node, public Pv2::BoxMissionModelCallbacks {
public:
    BoxMissionPanelBase();
    ~BoxMissionPanelBase() override;
    using Node::Init;
    bool Init(engine::Size size, std::shared_ptr<Pv2::BoxMissionModel> model);

    /// Reads everything from the model again. Call this if the model may have had another listener meanwhile.
    void Reload();
    void UpdateDisplay(bool sort);
    bool HasMissions() const { return !m_entries.empty(); }
    bool IsHaveBoxToGet() const;

    void Clear() override;
    void OnRecvMissionSetting(const Pv2::NewBoxSetting& setting) override;
    void OnRecvMissionAchievements(const Pv2::BoxMissionAchievementsData&) override { Reload(); }
    void OnRecvMissionAwardResult(const Pv2::BoxMissionAwardResult& result) override;
    void OnRecvMissionSingleTaskPoint(const Pv2::BoxMissionSingleTaskPoint& update) override;
    void OnRecvMissionSingleBoxScore(const Pv2::BoxMissionSingleBoxScore& update) override;
    void OnRecvMission(bool hasMission) override;
    void OnRecvMissionChangeResult(const Pv2::BoxMissionResultItem& result) override;
    void OnRecvMissionNotify(const Pv2::BoxMissionNotify& notice) override;

protected:
    virtual BoxMissionCellBase* CreateProgressCell(const Pv2::NewBoxSetting& season) = 0;
    virtual BoxMissionCellBase* CreateMissionCell(const BoxMissionCellEntry& entry) = 0;
    virtual void OnBoxClaimed(const Pv2::NewBoxAwardData&, const Pv2::BoxMissionAwardResult&) {}

    std::shared_ptr<Pv2::BoxMissionModel> m_model;
    std::vector<BoxMissionCellEntry> m_entries;                 // the missions in the order of their rows; the first row has no entry
    std::map<std::uint32_t, Pv2::TaskState> m_requestedStates;  // by task id: the mission's new state, if the platform agrees

private:
    void SaveMissionSetting();
    void SaveBoxMissionEnty();
    void SortMissionEntry();
    BoxMissionCellEntry* FindCellEntry(std::uint32_t settingId, std::uint32_t taskId);
    BoxMissionCellBase& CellAt(std::size_t row) const;

    engine::Strong<BaseTableView> m_table;
    Pv2::NewBoxSetting m_season;
    Pv2::BoxMissionAchievementsData m_achievements;
};

}
