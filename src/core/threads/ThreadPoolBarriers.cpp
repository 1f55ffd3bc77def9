#include "core/threads/ThreadPoolBarriers.h"

#include <algorithm>

#include "core/text/Format.h"
#include "core/threads/ScheduleData.h"
#include "core/threads/ThreadPool.h"

namespace Velkor::ThreadPool {
namespace {

LockableMutualLock<> LockAll(const std::vector<std::shared_ptr<ScheduleData>>& schedules) {
    std::vector<const Lockable<>*> lockables;
    for (const auto& schedule : schedules) lockables.push_back(schedule.get());
    return LockableMutualLock<>(std::move(lockables));
}

}

MultipleOrderBarrier::MultipleOrderBarrier(const std::vector<const Schedulable*>& schedulables) {
    for (const Schedulable* schedulable : schedulables) m_schedules.push_back(schedulable->GetData());
}

bool MultipleOrderBarrier::Setup(const WorkPtr& work) {
    const auto lock = LockAll(m_schedules);
    for (const auto& schedule : m_schedules) schedule->AddWork(work);
    return true;
}

bool MultipleOrderBarrier::IsClear(const WorkItem& work) const {
    return std::all_of(m_schedules.begin(), m_schedules.end(),
                       [&](const auto& schedule) { return schedule->GetFirstWork().get() == &work; });
}

void MultipleOrderBarrier::Cancel(const WorkPtr& work) {
    for (const auto& schedule : m_schedules) schedule->CancelFirstWorkIfEquals(work);
}

void MultipleOrderBarrier::Complete(const WorkPtr&) {
    for (const auto& schedule : m_schedules) schedule->CompleteFirstWork();
}

std::string MultipleOrderBarrier::MakeDescription(const WorkItem& work) const { return Describe("MultipleOrder", work); }

bool MultipleOrderBarrier::HasOrdered(const ScheduleData* schedule) const {
    return std::any_of(m_schedules.begin(), m_schedules.end(), [&](const auto& own) { return own.get() == schedule; });
}

std::string MultipleOrderBarrier::Describe(const std::string& name, const WorkItem& work) const {
    std::string parts;
    for (const auto& schedule : m_schedules) {
        if (!parts.empty()) parts += ",";
        parts += schedule->MakeBarrierDescription("", work);
    }
    return Sprintf("%s(%s)", name, parts);
}

std::string OrderBarrier::MakeDescription(const WorkItem& work) const { return Schedule().MakeBarrierDescription("Order", work); }

bool HighOrderBarrier::Setup(const WorkPtr& work) { return Schedule().AddHighWork(work, false); }
std::string HighOrderBarrier::MakeDescription(const WorkItem& work) const { return Schedule().MakeBarrierDescription("HighOrder", work); }

bool EngageBarrier::Setup(const WorkPtr& work) { return Schedule().AddEngagingWork(work); }
std::string EngageBarrier::MakeDescription(const WorkItem& work) const { return Schedule().MakeBarrierDescription("Engage", work); }

bool EngageAndHighOrderBarrier::Setup(const WorkPtr& work) {
    const auto lock = LockAll(m_schedules);
    ScheduleData& engaged = *m_schedules[0];
    ScheduleData& high = *m_schedules[1];
    if (!engaged.AddEngagingWork(work)) return false;
    // The new work is now the next one in the queue of `engaged`. If the first work in the queue of `high` also waits for
    // `engaged`, each of the two would wait for the other. So the new work takes the first place in the queue of `high`, too.
    const WorkPtr first = high.GetFirstWork();
    return high.AddHighWork(work, first && first->HasOrdered(&engaged));
}

std::string EngageAndHighOrderBarrier::MakeDescription(const WorkItem& work) const { return Describe("EngageAndHighOrder", work); }

Delay::Delay(std::uint32_t milliseconds)
    : m_start([=](Asio::DeadlineTimer& timer, std::function<void()> handler) { timer.Start(std::move(handler), milliseconds); }),
      m_text(Sprintf("%u", milliseconds)) {}

Delay::Delay(TimeSpan span)
    : m_start([=](Asio::DeadlineTimer& timer, std::function<void()> handler) { timer.Start(std::move(handler), span); }),
      m_text(span.ToString()) {}

Delay::Delay(const DateTime& date)
    : m_start([=](Asio::DeadlineTimer& timer, std::function<void()> handler) { timer.Start(std::move(handler), date); }),
      m_text(date.ToString()) {}

// The timers' handlers hold the work, which holds the barrier. So `this` is valid when they run.

bool DelayBarrier::Setup(const WorkPtr& work) {
    m_delay.Start([this, work] {
        m_delay.Expire();
        work->Resume();
    });
    return true;
}

std::string DelayBarrier::MakeDescription(const WorkItem&) const {
    return Sprintf("Delay(%s)", m_delay.IsExpired() ? "" : m_delay.Describe());
}

bool DelayedOrderBarrier::Setup(const WorkPtr& work) {
    Schedule().AddDelayedWork(work);
    m_delay.Start([this, work] {
        if (m_delay.Expire()) Schedule().ExpireDelayedWork(work);
        work->Resume();
    });
    return true;
}

void DelayedOrderBarrier::Cancel(const WorkPtr& work) {
    m_delay.Cancel();
    if (m_delay.Expire()) Schedule().ExpireDelayedWork(work);
    OrderBarrier::Cancel(work);
}

std::string DelayedOrderBarrier::MakeDescription(const WorkItem& work) const {
    return m_delay.IsExpired() ? Schedule().MakeBarrierDescription("DelayedOrder", work) : Sprintf("DelayedOrder(%s)", m_delay.Describe());
}

}
