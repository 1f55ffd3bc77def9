#pragma once
#include <cstdint>
#include <deque>
#include <set>
#include <string>

#include "core/AutoNumbered.h"
#include "core/guarded/InterlockedPtr.h"
#include "core/threads/WorkItem.h"

namespace Velkor::ThreadPool {

/// The queue of one schedulable object. Its works run one at a time: the first one, then the one that it engaged,
/// then the high ones, then the normal ones.
class ScheduleData : public Lockable<>, public AutoNumbered<ScheduleData, 1> {
public:
    bool AddWork(const WorkPtr& work);
    /// `preempt`: a first work that is still blocked goes back to the queue.
    bool AddHighWork(const WorkPtr& work, bool preempt);
    /// Only from inside the running first work; throws `Exception` otherwise.
    bool AddEngagingWork(const WorkPtr& work);
    /// It joins the queue when its delay expires.
    bool AddDelayedWork(const WorkPtr& work);
    void ExpireDelayedWork(const WorkPtr& work);

    /// Gives the turn to the next work.
    void CompleteFirstWork();
    void CancelFirstWorkIfEquals(const WorkPtr& work);
    void RemoveCanceledWorks();

    WorkPtr GetFirstWork() const { return m_first.Share(); }
    /// The one whose turn comes next, or null.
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
