#pragma once
#include <cstdint>
#include <deque>
#include <set>
#include <string>

#include "core/AutoNumbered.h"
#include "core/guarded/InterlockedPtr.h"
#include "core/threads/WorkItem.h"

namespace Velkor::ThreadPool {

/// The queue of one `Schedulable`, an object whose works (`WorkItem`) run one at a time: the first one, then the one that it submitted with
/// an `EngageBarrier`, then those of high priority, then the normal ones.
class ScheduleData : public Lockable<>, public AutoNumbered<ScheduleData, 1> {
public:
    bool AddWork(const WorkPtr& work);
    /// With `preempt`, `work` takes the place of the first work if that is still blocked, for example because it also
    /// waits in another queue. The old first work then returns to this queue.
    bool AddHighWork(const WorkPtr& work, bool preempt);
    /// Call this only from the first work while it runs; throws `Exception` otherwise.
    bool AddEngagingWork(const WorkPtr& work);
    /// The work joins the queue when `ExpireDelayedWork` is called.
    bool AddDelayedWork(const WorkPtr& work);
    void ExpireDelayedWork(const WorkPtr& work);

    /// Removes the first work, and resumes the next one.
    void CompleteFirstWork();
    void CancelFirstWorkIfEquals(const WorkPtr& work);
    void RemoveCanceledWorks();

    WorkPtr GetFirstWork() const { return m_first.Share(); }
    /// For log messages: one of the works that are left, or null.
    WorkPtr GetNextWork() const;
    std::uint32_t GetNumTotalWorks() const;
    std::string MakeBarrierDescription(const std::string& prefix, const WorkItem& work) const;

private:
    void Enqueue(const WorkPtr& work);
    WorkPtr RemoveFirstWork();

    InterlockedSmartPtr<WorkPtr> m_first;
    InterlockedSmartPtr<WorkPtr> m_engaging;
    std::deque<WorkPtr> m_normal;
    std::deque<WorkPtr> m_high;
    std::set<WorkPtr> m_delayed;
};

}
