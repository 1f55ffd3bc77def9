#include "lobby/missions/tasks/PrizeActivityPanelBase.h"

#include <algorithm>

#include "app/gateway/ServerTime.h"
#include "ui/lists/BaseTableView.h"

using namespace PvMobile;

PrizeActivityPanelBase::PrizeActivityPanelBase() = default;
PrizeActivityPanelBase::~PrizeActivityPanelBase() = default;

bool PrizeActivityPanelBase::Init(engine::Size size, std::shared_ptr<Pv2::PrizeActivityModel> model, std::uint32_t themeId) {
    if (!model) return false;
    m_model = std::move(model);
    m_themeId = themeId;
    SetContentSize(size);
    m_table = BaseTableView::Create(size, engine::ScrollDirection::Down);
    m_table->SetTableAnchorPoint(ui::kLeftBottom);
    m_table->SetTablePosition({});
    AddChild(m_table);
    Every("begins", ServerTime::kLookInterval, {this, &PrizeActivityPanelBase::AwaitBegin});
    return true;
}

void PrizeActivityPanelBase::Clear() {
    m_builtFrom.reset();
    m_entries.clear();
    CreateCells();
}

void PrizeActivityPanelBase::UpdateDisplay() {
    if (std::exchange(m_builtFrom, m_model->GetListCount()) == m_model->GetListCount()) return;
    std::vector<std::uint32_t> groups;
    m_model->GetGroupId(groups);
    m_entries.clear();
    m_nextBegin = Velkor::DateTime::MaxValue();
    for (const std::uint32_t group : groups) AddEntriesOf(group);
    Sort();
    CreateCells();
    OnBuilt();
}

void PrizeActivityPanelBase::AddEntriesOf(std::uint32_t groupId) {
    std::vector<Pv2::ZynPrizeDataSetting> tasks;
    m_model->GetPrizeData(groupId, tasks, m_themeId);
    const Velkor::DateTime now = ServerTime::Instance()->GetTime();
    for (const Pv2::ZynPrizeDataSetting& task : tasks) {
        if (now < task.beginTime) m_nextBegin = std::min(m_nextBegin, task.beginTime);
        if (now < task.beginTime || task.endTime < now) continue;
        Pv2::PlayerAchievementsNew achievement;
        m_model->GetAchievement(groupId, task.activityId, achievement);
        if (PrizeActivityCellEntry entry{groupId, task, achievement.value, achievement.status, {}}; Admits(entry))
            m_entries.push_back(entry);
    }
}

void PrizeActivityPanelBase::AwaitBegin() {
    if (!m_builtFrom || ServerTime::Instance()->GetTime() < m_nextBegin) return;
    m_builtFrom.reset();
    UpdateDisplay();
}

void PrizeActivityPanelBase::Sort() {
    std::ranges::stable_sort(m_entries, [this](const auto& a, const auto& b) { return SortPriority(a, b); });
}

void PrizeActivityPanelBase::CreateCells() {
    OnRowsGone();
    m_table->ClearCell();
    m_rows.clear();
    if (m_entries.empty()) return;

    Pv2::NewPrizeGroupData last;
    m_model->GetGroupSetting(std::ranges::max(m_entries, {}, &PrizeActivityCellEntry::groupId).groupId, last);
    m_table->AddCell(CreateHeading(last));
    while (m_rows.size() < m_entries.size()) m_table->AddCell(m_rows.emplace_back(CreateRow()));
    FillRows();
    m_table->Refresh();
}

void PrizeActivityPanelBase::FillRows() {
    for (std::size_t i = 0; i < m_rows.size(); ++i) m_rows[i]->SetCell(m_entries[i]);
}

PrizeActivityCellEntry* PrizeActivityPanelBase::FindEntry(std::uint32_t groupId, std::uint32_t activityId) {
    const auto found = std::ranges::find_if(m_entries, [&](const auto& entry) { return entry.Is(groupId, activityId); });
    return found == m_entries.end() ? nullptr : &*found;
}

void PrizeActivityPanelBase::UpdatePlayerDataCallbacks(const Pv2::PlayerUpdateAchievements& update) {
    PrizeActivityCellEntry* entry = FindEntry(update.groupId, update.activityId);
    if (!entry) return;
    entry->progress = update.value;
    entry->status = update.status;
    Sort();
    FillRows();
}

// Only removes rows. When a group opens, its rows are added after its tasks have arrived.
void PrizeActivityPanelBase::OnRecvActivityNotify(const Pv2::PrizeActivityNotify& notice) {
    if (!notice.open && std::erase_if(m_entries, [&](const auto& entry) { return entry.groupId == notice.groupId; }) > 0) CreateCells();
}
