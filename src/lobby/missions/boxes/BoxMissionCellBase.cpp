/*
 * Holds what the rows at a table and in the lobby have in common: fetching data from the model,
 * skipping needless redraws and claiming boxes. Init has the derived class build its nodes, takes
 * the row's size from the background and passes the first data to UpdateData, which calls the
 * derived Show method. Drawing and claiming both use IsHaveBoxToGet, so the button and the request
 * follow the same rule.
 */
#include "lobby/missions/boxes/BoxMissionCellBase.h"

#include <algorithm>

#include "app/Deployment.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "models/PokerServiceManager.h"
#include "models/missions/BoxMissionModel.h"
#include "ui/WebPicture.h"

using namespace PvMobile;

namespace {

constexpr ui::WebPictures kMissionPictures{"BoxMissionIcon", SORVANTA_CDN "/rd2/Apple/com.orvel.PokerService/BoxMission/%s.png",
                                           "BoxMission"};
constexpr float kAboveProgress = 20, kAboveMission = 7;

std::shared_ptr<Pv2::BoxMissionModel> Model() { return Pv2::PokerServiceManager::Instance()->GetBoxMissionModel(); }

}

bool BoxMissionCellBase::Init(const Pv2::NewBoxSetting& season) {
    CreatePrograssView();
    SetContentSize(m_view.Node("background").ContentSize());
    Pv2::BoxMissionAchievementsData achievements;
    if (const auto model = Model()) model->GetMissionAchievements(season.id, achievements);
    UpdateData(season, achievements);
    return true;
}

bool BoxMissionCellBase::Init(const BoxMissionCellEntry& entry) {
    // The type must be set before UpdateData, which ignores a mission while the row still counts
    // as a progress row.
    m_type = BOX_CELL_MISSION;
    CreateMissionView();
    SetContentSize(m_view.Node("background").ContentSize());
    UpdateData(entry);
    return true;
}

engine::Size BoxMissionCellBase::GetCellSize() {
    return {ContentSize().width,
            ContentSize().height + engine::Screen::Points(m_type == BOX_CELL_PROGRESS ? kAboveProgress : kAboveMission)};
}

void BoxMissionCellBase::UpdateData(const Pv2::NewBoxSetting& season, const Pv2::BoxMissionAchievementsData& achievements) {
    if (m_type != BOX_CELL_PROGRESS || season.id == 0) return;
    // ShowProgress may call IsHaveBoxToGet, which reads this id, so it is stored first.
    m_seasonId = season.id;
    // Only the displayed score is capped: 130 points show as 100, while IsHaveBoxToGet compares
    // the full 130.
    Progress progress{std::min(achievements.score, kMostShown), {}, achievements.boxStates};
    if (const auto model = Model()) model->GetMissionAward(season.id, progress.awards);
    ShowProgress(progress);
}

void BoxMissionCellBase::UpdateData(const BoxMissionCellEntry& entry) {
    // An empty optional equals no entry, so the first entry is always drawn.
    if (m_type != BOX_CELL_MISSION || m_entry == entry) return;
    m_entry = entry;
    m_view.Write("name", entry.name);
    m_view.Write("progress", Velkor::Sprintf("%d/%d", entry.progress, entry.target));
    m_view.Write("points", Velkor::Sprintf("+%d分", entry.points));
    ShowMission(entry);
    if (const std::string name = PictureName(entry); name != m_pictureName)
        ui::LoadWebPicture(m_view.WebPicture("picture"), kMissionPictures, m_pictureName = name);
}

// Reads the model afresh. With 45 points, awards at 20, 40 and 60 and the first one received, the
// result is index 1. `index` also changes for reached boxes that were already received, so it
// counts only when the result is true.
bool BoxMissionCellBase::IsHaveBoxToGet(int& index) const {
    const auto model = Model();
    Pv2::BoxMissionAchievementsData achievements;
    std::vector<Pv2::NewBoxAwardData> awards;
    if (!model || !model->GetMissionAchievements(m_seasonId, achievements) || !model->GetMissionAward(m_seasonId, awards)) return false;
    for (std::size_t i = 0; i < std::min(awards.size(), achievements.boxStates.size()); ++i) {
        if (achievements.score < awards[i].score) continue;
        index = static_cast<int>(i);
        if (!achievements.boxStates[i].received) return true;
    }
    return false;
}

void BoxMissionCellBase::OnBtnClickGetBox() {
    int index = 0;
    // Checked again at the click, as the model may have changed since the row was drawn. A true
    // result also means that the model exists and that `index` lies within boxStates.
    if (!IsHaveBoxToGet(index)) return;
    Pv2::BoxMissionAchievementsData achievements;
    Model()->GetMissionAchievements(m_seasonId, achievements);
    Model()->ReqMissionAward(static_cast<int>(achievements.boxStates[static_cast<std::size_t>(index)].boxNo));
}
