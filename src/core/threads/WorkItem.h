#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/AutoNumbered.h"
#include "core/InstanceCounted.h"
#include "core/ReferenceCounted.h"
#include "core/threads/Mutex.h"

namespace Velkor::ThreadPool {

class Barrier;
class ScheduleData;

using Barriers = std::vector<std::shared_ptr<Barrier>>;

/// A named function that the pool runs once all its barriers are clear.
class WorkItem : public ReferenceCounted, public AutoNumbered<WorkItem, 1>, public InstanceCounted<WorkItem> {
public:
    enum State : std::uint32_t { New = 1, Blocked, Ready, Canceled, Invoked };

    WorkItem(const std::string& name, const std::string& callerName, std::function<void()> function, Barriers barriers);
    ~WorkItem() override;

    bool IsNew() const { return m_state == New; }
    bool IsBlocked() const { return m_state == Blocked; }
    bool IsReady() const { return m_state == Ready; }
    bool IsCanceled() const { return m_state == Canceled; }
    bool IsInvoked() const { return m_state == Invoked; }
    bool IsBeyondBlocked() const { return m_state > Blocked; }
    bool IsWorking() const { return IsInvoked() && !m_complete; }
    bool IsComplete() const { return m_complete; }

    const std::string& Name() const { return m_name; }
    const std::string& CallerName() const { return m_callerName; }
    /// Returns 0 before the work runs.
    std::uint32_t GetWorkingThreadId() const { return m_workingThreadId; }
    std::string MakeBarriersDescription() const;
    /// True if one of the barriers waits for its turn in this schedule.
    bool HasOrdered(const ScheduleData* schedule) const;

    /// Does nothing if the work has already started.
    void Cancel();
    void WaitForComplete(std::uint32_t milliseconds);

    // The pool and the barriers call the functions below.

    void Submit();
    /// Called when a barrier may have become clear.
    void Resume();
    void Invoke();

private:
    bool CanInvoke() const;

    const std::string m_name;
    const std::string m_callerName;
    std::function<void()> m_function;
    const Barriers m_barriers;
    /// Guards changes of m_state. Lock it before the mutex of a schedule, never after it.
    Mutex m_mutex;
    std::atomic<State> m_state{New};
    std::atomic<bool> m_complete{false};
    std::atomic<std::uint32_t> m_workingThreadId{0};
};

using Work = WorkItem;
using WorkPtr = IntrusivePtr<WorkItem>;

}
