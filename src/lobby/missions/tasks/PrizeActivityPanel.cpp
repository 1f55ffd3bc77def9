#include "lobby/missions/tasks/PrizeActivityPanel.h"

#include "lobby/missions/MissionShared.h"

using namespace PvMobile::ActivityEvent;

bool PrizeActivityPanel::SortPriority(const PrizeActivityCellEntry& a, const PrizeActivityCellEntry& b) const {
    const auto place = [](const PrizeActivityCellEntry& entry) {
        const bool isFinished = entry.progress >= entry.task.target;
        return std::tuple(entry.task.themeId, isFinished, !isFinished && entry.progress == 0, entry.task.target);
    };
    return place(a) < place(b);
}

PrizeActivityCellBase* PrizeActivityPanel::CreateHeading(const Pv2::NewPrizeGroupData& group) {
    PrizeActivityCell* heading = PrizeActivityCell::create(PrizeActivityCell::PRIZE_CELL_GROUP);
    heading->SetCell(group);
    return heading;
}

void PrizeActivityPanel::OnBuilt() { engine::Events::Send(HasTasks() ? kPrizeActivityOpen : kPrizeActivityClose); }

void PrizeActivityPanel::OnRecvActivityNotify(const Pv2::PrizeActivityNotify& notice) {
    PrizeActivityPanelBase::OnRecvActivityNotify(notice);
    if (notice.open)
        engine::Events::Send(kPrizeActivityOpen);
    else if (!HasTasks())
        engine::Events::Send(kPrizeActivityClose);
}
