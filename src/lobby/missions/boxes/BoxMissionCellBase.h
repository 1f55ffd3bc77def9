#pragma once
#include "models/wire/missions/BoxMissionRecords.h"
#include "ui/View.h"
#include "ui/lists/BaseCell.h"

/// One mission with the player's progress.
struct BoxMissionCellEntry {
    std::uint32_t progress = 0;
    bool done = false;
    Pv2::TaskState state = Pv2::TASK_STATE_NOT_TAKEN;
    std::uint32_t taskId = 0;
    std::uint32_t settingId = 0;
    std::uint8_t flag = 0;
    std::uint32_t target = 0;
    std::string name;
    std::uint32_t points = 0;
    std::uint8_t missionType = 0;

    bool operator==(const BoxMissionCellEntry&) const = default;
};
using BoxMissionCellEntryV2 = BoxMissionCellEntry;

/// A row in the list of a season's missions: the player's points with the boxes that they open, or one mission. The derived classes give it
/// the look for tables and for the lobby.
class BoxMissionCellBase : public BaseCell {
public:
    enum CellType { BOX_CELL_PROGRESS = 0, BOX_CELL_MISSION = 1 };

    using BaseCell::Init;
    bool Init(const Pv2::NewBoxSetting& season);
    bool Init(const BoxMissionCellEntry& entry);

    // The row with the player's points ignores a mission's data, and a mission's row ignores the points.
    using BaseCell::UpdateData;
    void UpdateData(const Pv2::NewBoxSetting& season, const Pv2::BoxMissionAchievementsData& achievements);
    void UpdateData(const BoxMissionCellEntry& entry);

    bool IsHaveBoxToGet(int& index) const;  // finds the first box that the player can claim
    void OnBtnClickGetBox();

    int getCellType() const override { return m_type; }
    engine::Size GetCellSize() override;

protected:
    static constexpr std::size_t kBoxes = 5;
    static constexpr std::uint32_t kMostShown = 100;

    /// The player's points in a season, as the cell shows them.
    struct Progress {
        std::uint32_t score;
        std::vector<Pv2::NewBoxAwardData> awards;
        std::vector<Pv2::BoxMissionBoxState> boxes;

        bool IsClaimed(std::size_t box) const { return box < boxes.size() && boxes[box].received && score >= awards[box].score; }
    };

    // Each of the two `Create…View` functions creates the node "background".
    virtual void CreatePrograssView() = 0;
    virtual void CreateMissionView() = 0;  // also creates the texts "name", "progress" and "points", and the web picture "picture"
    virtual void ShowProgress(const Progress& progress) = 0;
    virtual void ShowMission(const BoxMissionCellEntry& entry) = 0;
    virtual std::string PictureName(const BoxMissionCellEntry& entry) const = 0;

    PvMobile::ui::View m_view;

private:
    CellType m_type = BOX_CELL_PROGRESS;
    std::uint32_t m_seasonId = 0;
    std::optional<BoxMissionCellEntry> m_entry;
    std::string m_pictureName;
};
