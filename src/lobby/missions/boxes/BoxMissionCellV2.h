#pragma once
#include <array>

#include "lobby/missions/boxes/BoxMissionCellBase.h"

/// A row of the box missions in the lobby: the score beside up to five boxes with their awards, or one mission.
class BoxMissionCellV2 : public BoxMissionCellBase {
public:
    static BoxMissionCellV2* CreatePrograss(const Pv2::NewBoxSetting& season) { return engine::Make<BoxMissionCellV2>(season); }
    static BoxMissionCellV2* CreateMission(const BoxMissionCellEntryV2& entry) { return engine::Make<BoxMissionCellV2>(entry); }

private:
    struct Box {
        PvMobile::ui::View view;
        std::string prizeCode;  // code of the prize whose picture shows
    };

    void CreatePrograssView() override;
    void CreateMissionView() override;
    void ShowProgress(const Progress& progress) override;
    static void ShowAward(Box& box, const Pv2::NewBoxAwardData& award);
    void ShowMission(const BoxMissionCellEntry& entry) override;
    std::string PictureName(const BoxMissionCellEntry& entry) const override;

    std::array<Box, kBoxes> m_boxes;
};
