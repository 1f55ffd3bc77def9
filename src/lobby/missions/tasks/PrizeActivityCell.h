#pragma once
#include "models/wire/missions/PrizeActivityRecords.h"
#include "ui/View.h"
#include "ui/lists/BaseCell.h"

/// One task with the player's progress.
struct PrizeActivityCellEntry {
    std::uint32_t groupId = 0;
    Pv2::ZynPrizeDataSetting task;
    std::uint32_t progress = 0;
    Pv2::PokerActivityGiveType status = Pv2::PRIZE_GIVE_NONE;
    std::string themeName;  // the room's title, as players see it

    bool Is(std::uint32_t group, std::uint32_t activityId) const { return groupId == group && task.activityId == activityId; }
};
using PrizeActivityCellEntryV2 = PrizeActivityCellEntry;

/// A row in the list of tasks: a group's heading, or one task. The derived classes give it the look for tables and for the lobby.
class PrizeActivityCellBase : public BaseCell {
public:
    enum CellType { PRIZE_CELL_GROUP = 0, PRIZE_CELL_ACTIVITY = 1 };

    using BaseCell::Init;
    bool Init(CellType type);

    // A heading only shows a group, and a task's row only shows a task.
    void SetCell(const Pv2::NewPrizeGroupData& group);
    void SetCell(const PrizeActivityCellEntry& entry);

    void SetAchievementData(std::uint32_t progress);

    const PrizeActivityCellEntry& GetEntry() const { return m_entry; }
    bool CheckGroupId(std::uint32_t id) const { return m_entry.groupId == id; }
    bool CheckActivityId(std::uint32_t id) const { return m_entry.task.activityId == id; }
    float GetAchievement() const;  // 0 until the task is finished, then 1 or more
    int getCellType() const override { return m_type; }
    engine::Size GetCellSize() override;

protected:
    /// Creates the node "background", the web picture "picture", the texts "name", "reward" and "progress", and "badge" with its text
    /// "state".
    virtual void CreateTaskView() = 0;
    virtual void ShowTask() = 0;
    virtual void ShowState() {}  // updates further parts of the row that depend on the task's progress or status

    bool IsFinished() const { return m_entry.progress >= m_entry.task.target; }
    void RequestWebImage(const std::string& name);

    PvMobile::ui::View m_view;
    PrizeActivityCellEntry m_entry;
    std::string m_pictureName;  // the picture that was requested last

private:
    CellType m_type = PRIZE_CELL_GROUP;
};

/// A row in the list of tasks at a table: the heading, or one task.
class PrizeActivityCell : public PrizeActivityCellBase {
public:
    static PrizeActivityCell* create(CellType type) { return engine::Make<PrizeActivityCell>(type); }

private:
    void CreateTaskView() override;
    void ShowTask() override;
};

/// A task's row in the lobby, with the time that is left and a button to claim its prize.
class PrizeActivityCellV2 : public PrizeActivityCellBase {
public:
    static PrizeActivityCellV2* create(CellType type) { return engine::Make<PrizeActivityCellV2>(type); }

    void OnSetBtnClickCallBack(engine::Callback<void(PrizeActivityCellV2*)> onClaim) { m_onClaim = std::move(onClaim); }
    void SetReceiveType(Pv2::PokerActivityGiveType status);
    void AddOverButton(engine::Node* effect);

protected:
    void OnFrame(float) override { RefreshRemainingSeconds(); }

private:
    void CreateTaskView() override;
    void ShowTask() override;
    void ShowState() override;
    void ShowReward();
    void RefreshRemainingSeconds();

    engine::Callback<void(PrizeActivityCellV2*)> m_onClaim;
    std::optional<std::string> m_shownPrize;  // code of the prize whose picture shows
    std::int64_t m_deadline = 0;              // end of the task, by the tick clock
    std::int64_t m_shownSeconds = -1;
};
