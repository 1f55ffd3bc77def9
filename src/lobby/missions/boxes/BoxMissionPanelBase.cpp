/*
 * Keeps a table of a season's box missions in step with the model. A full reload reads the season,
 * joins the model's task points with its mission conditions into entries, sorts them and fills the
 * rows; smaller callbacks patch the season, the achievements or one entry and then redraw. Row 0
 * shows the season's progress, so entry i belongs to row i + 1. The season id has to be known
 * before entries can be built.
 */
#include "lobby/missions/boxes/BoxMissionPanelBase.h"

#include <algorithm>

#include "core/text/Unicode.h"
#include "lobby/missions/MissionShared.h"
#include "ui/lists/BaseTableView.h"

namespace PvMobile {
namespace {

// The sort puts higher numbers first: unfinished taken missions (5), untaken ones (4), finished
// ones (3), then consumed ones, unfinished (2) before finished (1). The consume state is tested
// first, so a finished consumed mission gets 1 and not 3. An unfinished mission in another state
// gets 0 and ends up last.
int GetCellPriority(const BoxMissionCellEntry& entry) {
    if (entry.state == Pv2::TASK_STATE_CONSUME) return entry.done ? 1 : 2;
    if (entry.done) return 3;
    return entry.state == Pv2::TASK_STATE_TAKEN ? 5 : entry.state == Pv2::TASK_STATE_NOT_TAKEN ? 4 : 0;
}

}

BoxMissionPanelBase::BoxMissionPanelBase() = default;
BoxMissionPanelBase::~BoxMissionPanelBase() = default;

bool BoxMissionPanelBase::Init(engine::Size size, std::shared_ptr<Pv2::BoxMissionModel> model) {
    // Other methods use m_model without a check, so a null model has to stop here.
    if (!model) return false;
    m_model = std::move(model);
    SetContentSize(size);
    m_table = BaseTableView::Create(size, engine::ScrollDirection::Down);
    m_table->SetTableAnchorPoint(ui::kLeftBottom);
    m_table->SetTablePosition({});
    AddChild(m_table);
    m_model->CheckUnansweredClaims();
    Reload();
    return true;
}

// --- Rows

void BoxMissionPanelBase::Reload() {
    // The season comes first because its id selects the missions that the next step reads.
    SaveMissionSetting();
    SaveBoxMissionEnty();
    UpdateDisplay(true);
}

void BoxMissionPanelBase::SaveMissionSetting() {
    std::vector<std::uint32_t> seasons;
    m_model->GetMissionId(seasons);
    // With no season ids in the model, the previous season stays.
    if (!seasons.empty()) m_season = m_model->GetSetting();
}

void BoxMissionPanelBase::SaveBoxMissionEnty() {
    if (m_season.id == 0) return;
    std::vector<Pv2::BoxMissionConditionData> missions;
    m_model->GetMissionAchievements(m_season.id, m_achievements);
    m_model->GetMissionCondition(m_season.id, missions);
    m_entries.clear();
    // Entries follow the order of the task points. A point without a matching condition gets no
    // row, and a finished one shows its full target whatever value was sent.
    for (const Pv2::BoxMissionTaskPoint& point : m_achievements.taskPoints) {
        const auto mission = std::ranges::find(missions, point.taskId, &Pv2::BoxMissionConditionData::taskId);
        if (mission == missions.end()) continue;
        m_entries.push_back({.progress = point.done ? mission->target : point.value,
                             .done = point.done != 0,
                             .state = point.state,
                             .taskId = point.taskId,
                             .settingId = m_season.id,
                             .flag = mission->flag,
                             .target = mission->target,
                             .name = Velkor::NarrowString(mission->text),
                             .points = mission->points,
                             .missionType = mission->missionType});
    }
}

void BoxMissionPanelBase::SortMissionEntry() { std::ranges::stable_sort(m_entries, std::greater(), GetCellPriority); }

void BoxMissionPanelBase::UpdateDisplay(bool sort) {
    std::vector<Pv2::BoxMissionConditionData> missions;
    m_model->GetMissionCondition(m_season.id, missions);
    if (m_entries.size() != missions.size()) SaveBoxMissionEnty();
    if (m_entries.empty()) return;
    if (sort) SortMissionEntry();

    // Three missions need four rows. With any other count the table is built anew; otherwise the
    // cells are reused by position, so after a sort a cell may get a different mission's data.
    if (m_table->Cells().size() != m_entries.size() + 1) {
        m_table->ClearCell();
        m_table->AddCell(CreateProgressCell(m_season));
        for (const BoxMissionCellEntry& entry : m_entries) m_table->AddCell(CreateMissionCell(entry));
        m_table->Refresh();
    }
    CellAt(0).UpdateData(m_season, m_achievements);
    for (std::size_t i = 0; i < m_entries.size(); ++i) CellAt(i + 1).UpdateData(m_entries[i]);
}

BoxMissionCellBase& BoxMissionPanelBase::CellAt(std::size_t row) const { return static_cast<BoxMissionCellBase&>(*m_table->Cells()[row]); }

bool BoxMissionPanelBase::IsHaveBoxToGet() const {
    int index = 0;
    return !m_table->Cells().empty() && CellAt(0).IsHaveBoxToGet(index);
}

// The pointer refers into m_entries, so it must not be kept across a sort or a rebuild of the
// entries.
BoxMissionCellEntry* BoxMissionPanelBase::FindCellEntry(std::uint32_t settingId, std::uint32_t taskId) {
    const auto found =
        std::ranges::find_if(m_entries, [&](const auto& entry) { return entry.settingId == settingId && entry.taskId == taskId; });
    return found == m_entries.end() ? nullptr : &*found;
}

// --- From the model

void BoxMissionPanelBase::Clear() {
    m_season = {};
    m_achievements = {};
    m_entries.clear();
}

void BoxMissionPanelBase::OnRecvMissionSetting(const Pv2::NewBoxSetting& setting) {
    m_season = setting;
    UpdateDisplay(true);
}

void BoxMissionPanelBase::OnRecvMissionSingleBoxScore(const Pv2::BoxMissionSingleBoxScore& update) {
    if (update.id == m_season.id) m_achievements.score = update.score;
    UpdateDisplay(false);
}

void BoxMissionPanelBase::OnRecvMissionSingleTaskPoint(const Pv2::BoxMissionSingleTaskPoint& update) {
    // A finished entry takes no more updates, so a late message can't reopen it. Progress is
    // capped: 12 of 10 is stored as 10.
    if (BoxMissionCellEntry* entry = FindCellEntry(update.id, update.point.taskId); entry && !entry->done) {
        entry->done = update.point.done != 0;
        entry->state = update.point.state;
        entry->progress = std::min(entry->target, update.point.value);
    }
    UpdateDisplay(false);
}

void BoxMissionPanelBase::OnRecvMissionChangeResult(const Pv2::BoxMissionResultItem& result) {
    BoxMissionCellEntry* entry = FindCellEntry(result.id, result.taskId);
    if (!entry || result.result != 1) return;
    // The requested state must have been recorded under this task id before the answer arrives;
    // otherwise operator[] inserts a zero value here.
    entry->state = m_requestedStates[result.taskId];
    entry->progress = 0;
    UpdateDisplay(false);
}

void BoxMissionPanelBase::OnRecvMissionAwardResult(const Pv2::BoxMissionAwardResult& result) {
    if (result.result != Pv2::BoxMissionAwardResult::Claimed) return;
    std::vector<Pv2::NewBoxAwardData> awards;
    m_model->GetMissionAward(m_season.id, awards);
    // Award i belongs to box state i, and the shorter list sets the limit.
    for (std::size_t i = 0; i < std::min(awards.size(), m_achievements.boxStates.size()); ++i) {
        if (m_achievements.boxStates[i].boxNo != result.boxNo) continue;
        m_achievements.boxStates[i].received = 1;
        OnBoxClaimed(awards[i], result);
        break;
    }
    UpdateDisplay(false);
}

void BoxMissionPanelBase::OnRecvMission(bool hasMission) {
    engine::Events::Send(hasMission ? ActivityEvent::kBoxMissionOpen : ActivityEvent::kBoxMissionClose);
}

void BoxMissionPanelBase::OnRecvMissionNotify(const Pv2::BoxMissionNotify& notice) {
    // Kinds 1, 3, 4 and 6 announce that missions are open, 0, 2 and 5 that they are closed; a kind
    // of 7 or more is ignored.
    constexpr bool kOpens[] = {false, true, false, true, true, false, true};  // by the notice's kind
    if (notice.kind < std::size(kOpens)) OnRecvMission(kOpens[notice.kind]);
}

}
