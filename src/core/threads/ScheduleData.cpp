/*
 * Keeps one work in `m_first` and lets the others wait behind it. Added works go to `m_first` if
 * it is empty, otherwise to a queue; delayed works stay apart until they expire. When the first
 * work completes or is canceled, `RemoveFirstWork` picks its successor, which is resumed outside
 * the lock. Canceled works may stay in the queues until they are skipped or purged.
 */
#include "core/threads/ScheduleData.h"

#include "core/text/Format.h"
#include "core/threads/Thread.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Velkor::ThreadPool {
namespace {

// Drops canceled works on the way: from a canceled A, then B and C, it returns B and leaves C.
WorkPtr TakeFirstLive(std::deque<WorkPtr>& queue) {
    while (!queue.empty()) {
        const WorkPtr work = std::move(queue.front());
        queue.pop_front();
        if (!work->IsCanceled()) return work;
    }
    return nullptr;
}

[[noreturn]] void RefuseEngaging(std::uint32_t line, const char* reason) {
    Trace::Report("FAIL", "AddEngagingWork", reason);
    throw Exception(line, "Velkor/src/Velkor/ThreadPool", "AddEngagingWork", "Invalid operation");
}

}

// The caller holds the lock. `m_first` is empty only when `m_high` and `m_normal` are too, so a
// work that goes straight there overtakes nothing.
void ScheduleData::Enqueue(const WorkPtr& work) {
    if (GetFirstWork())
        m_normal.push_back(work);
    else
        m_first = work;
}

bool ScheduleData::AddWork(const WorkPtr& work) {
    Mutex::UniqueLock lock(GetMutex());
    Enqueue(work);
    return true;
}

bool ScheduleData::AddHighWork(const WorkPtr& work, bool preempt) {
    Mutex::UniqueLock lock(GetMutex());
    if (const WorkPtr first = GetFirstWork(); first && preempt) {
        if (first->IsCanceled()) {
            m_first.Reset();
        } else if (!first->IsBeyondBlocked()) {
            // The displaced work goes before the other normal ones but still behind `m_high`. With
            // A first, H high and B normal, preempting with W gives the order W, H, A, B.
            m_normal.push_front(first);
            m_first.Reset();
        }
    }
    if (GetFirstWork())
        m_high.push_back(work);
    else
        m_first = work;
    return true;
}

bool ScheduleData::AddEngagingWork(const WorkPtr& work) {
    Mutex::UniqueLock lock(GetMutex());
    const WorkPtr first = GetFirstWork();
    if (!first) RefuseEngaging(135, "No work is running");
    if (first->GetWorkingThreadId() != ThisThread::GetCurrentThreadId()) RefuseEngaging(140, "Not the current running work");
    // There is a single slot, which stays taken until `RemoveFirstWork` empties it.
    if (m_engaging.Share()) RefuseEngaging(145, "An engaging work already exists");
    m_engaging = work;
    return true;
}

bool ScheduleData::AddDelayedWork(const WorkPtr& work) {
    Mutex::UniqueLock lock(GetMutex());
    m_delayed.insert(work);
    return true;
}

void ScheduleData::ExpireDelayedWork(const WorkPtr& work) {
    Mutex::UniqueLock lock(GetMutex());
    // `RemoveCanceledWorks` may have taken the work out already; then this ends in the warning.
    if (m_delayed.erase(work) == 0) {
        Trace::Report("WARNING", "ExpireDelayedWork", "Delayed work not found")
            .Info("  name: %s, callerName: %s", work->Name(), work->CallerName());
        return;
    }
    // A canceled work has left `m_delayed` by now and is simply dropped.
    if (!work->IsCanceled()) Enqueue(work);
}

/// The caller holds the lock. It must unlock before it resumes the new first work, because a work's mutex is always locked before that of
/// a schedule.
WorkPtr ScheduleData::RemoveFirstWork() {
    WorkPtr next = m_engaging.Share();
    m_engaging.Reset();
    if (next && next->IsCanceled()) next = nullptr;
    if (!next) next = TakeFirstLive(m_high);
    if (!next) next = TakeFirstLive(m_normal);
    // Also stores null when nothing is left, so that the next added work becomes the first.
    m_first = next;
    return next;
}

void ScheduleData::CompleteFirstWork() {
    Mutex::UniqueLock lock(GetMutex());
    const WorkPtr next = RemoveFirstWork();
    lock.unlock();
    if (next) next->Resume();
}

void ScheduleData::CancelFirstWorkIfEquals(const WorkPtr& work) {
    Mutex::UniqueLock lock(GetMutex());
    // Compared under the lock, so the first work can't change before it is removed. A canceled
    // work further back stays until `TakeFirstLive` skips it or `RemoveCanceledWorks` purges it.
    if (GetFirstWork() != work) return;
    const WorkPtr next = RemoveFirstWork();
    lock.unlock();
    if (next) next->Resume();
}

// Leaves `m_first` and `m_engaging` alone, since taking out the first work also means resuming a
// successor.
void ScheduleData::RemoveCanceledWorks() {
    const auto isCanceled = [](const WorkPtr& work) { return work->IsCanceled(); };
    Mutex::UniqueLock lock(GetMutex());
    std::erase_if(m_normal, isCanceled);
    std::erase_if(m_high, isCanceled);
    std::erase_if(m_delayed, isCanceled);
}

WorkPtr ScheduleData::GetNextWork() const {
    Mutex::UniqueLock lock(GetMutex());
    if (const WorkPtr engaging = m_engaging.Share()) return engaging;
    if (const WorkPtr first = GetFirstWork()) return first;
    if (!m_normal.empty()) return m_normal.front();
    // This is the first in the order of the set, not necessarily the one that is due first.
    return m_delayed.empty() ? nullptr : *m_delayed.begin();
}

// Canceled works count until they are removed: a first work, two normal ones and a delayed one
// give 4.
std::uint32_t ScheduleData::GetNumTotalWorks() const {
    Mutex::UniqueLock lock(GetMutex());
    const std::size_t queued = m_normal.size() + m_high.size() + m_delayed.size();
    return static_cast<std::uint32_t>(queued + (GetFirstWork() ? 1 : 0) + (m_engaging.Share() ? 1 : 0));
}

// With the prefix "Wait" the result is "Wait()" without a first work, "Wait(me)" if `work` is the
// first, or else "Wait(name)" with the first work's name.
std::string ScheduleData::MakeBarrierDescription(const std::string& prefix, const WorkItem& work) const {
    const WorkPtr first = GetFirstWork();
    return Sprintf("%s(%s)", prefix, !first ? "" : first.get() == &work ? "me" : first->Name());
}

}
