#pragma once
#include "lobby/missions/boxes/BoxMissionCellBase.h"

/// A row of the box missions at a table: a bar with the points and the boxes that they open, or one mission with its state.
class BoxMissionCell : public BoxMissionCellBase {
public:
    static BoxMissionCell* CreatePrograss(const Pv2::NewBoxSetting& season) { return engine::Make<BoxMissionCell>(season); }
    static BoxMissionCell* CreateMission(const BoxMissionCellEntry& entry) { return engine::Make<BoxMissionCell>(entry); }

private:
    void CreatePrograssView() override;
    void CreateMissionView() override;
    void ShowProgress(const Progress& progress) override;
    void ShowBar(const Progress& progress);
    void ShowGetBox(bool show);  // shows the button for claiming a box, or else the mark with the score
    void ShowMission(const BoxMissionCellEntry& entry) override;
    std::string PictureName(const BoxMissionCellEntry& entry) const override;
};
