#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/records/ConstSharedArray.h"
#include "core/threads/WorkItem.h"
#include "core/time/DateTime.h"
#include "core/time/Timer.h"

/// Runs works, which are functions with a name, on a set of threads. A work can have barriers (ThreadPoolBarriers.h), which delay it until
/// a condition is met.
namespace Velkor::ThreadPool {

/// Starts the pool. It can't be started again after `Shutdown`.
void Startup(std::uint32_t threads);
void AddThread(std::uint32_t threads);
/// Waits up to ten seconds for running works, and drops those that haven't started.
void Shutdown();
bool IsRunning();

/// Returns the work, so that the caller can wait for it or cancel it.
WorkPtr SubmitWork(const std::string& name, const std::string& callerName, std::function<void()> function, Barriers barriers = {});

/// Calls the handler periodically, as a work of the pool, until the last copy of the returned handle is destroyed.
Timer CreateTimer(std::function<void()> handler, std::uint32_t milliseconds);
Timer CreateTimer(std::function<void()> handler, TimeSpan span);

/// Base class of objects whose works run one at a time.
class Schedulable {
public:
    Schedulable();
    Schedulable(const Schedulable&) = delete;
    Schedulable& operator=(const Schedulable&) = delete;
    /// All its works must be complete, except one that calls this destructor.
    ~Schedulable();

    /// Returns 0 if none of its works is running.
    std::uint32_t GetWorkingThreadId() const;
    bool IsWorkingUnderCurrentThread() const;
    std::uint32_t GetNumTotalWorks() const;

    const std::shared_ptr<ScheduleData>& GetData() const { return m_data; }

private:
    std::shared_ptr<ScheduleData> m_data;
};

struct ThreadStatus {
    enum State : std::uint32_t { Idle = 1, Working };

    std::uint32_t index;
    std::uint32_t threadId;
    State state;
    std::uint32_t completedWorks;
    float totalBusySeconds;
    std::string workName;  // "(idle)" if there is none
};

struct WorkStatus {
    std::uint32_t id;
    std::string name;
    std::string barriers;
};

std::uint32_t GetNumThreads();
std::uint32_t GetNumIdleThreads();
std::uint32_t GetNumBlockedWorks();
std::uint32_t GetNumReadyWorks();
std::uint32_t GetNumWaitingWorks();  // number of blocked and ready works
std::uint64_t GetNumCompleteWorks();
ConstEnumerator<ThreadStatus> GetThreadsStatus();
ConstEnumerator<WorkStatus> GetBlockedWorksSnapshot();
void GetAllBlockedWorkNames(std::vector<std::string>& out);

}
