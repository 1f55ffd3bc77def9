#pragma once
#include "lobby/missions/boxes/BoxMissionCellBase.h"

/// A season's row at a table: a bar with the boxes on it, or a mission with its state.
class BoxMissionCell : public BoxMissionCellBase {
public:
    static BoxMissionCell* CreatePrograss(const Pv2::NewBoxSetting& season) { return engine::Make<BoxMissionCell>(season); }
    static BoxMissionCell* CreateMission(const BoxMissionCellEntry& entry) { return engine::Make<BoxMissionCell>(entry); }

private:
    void CreatePrograssView() override;
    void CreateMissionView() override;
    void ShowProgress(const Progress& progress) override;
    void ShowBar(const Progress& progress);
    void ShowGetBox(bool show);  // in place of the score's mark
    void ShowMission(const BoxMissionCellEntry& entry) override;
    std::string PictureName(const BoxMissionCellEntry& entry) const override;
};
