#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "core/guarded/ConcurrentDualQueue.h"
#include "core/guarded/ConcurrentMap.h"
#include "core/threads/ScheduleData.h"
#include "core/threads/Thread.h"
#include "core/threads/ThreadPool.h"
#include "core/threads/WorkItem.h"

namespace Velkor::ThreadPool {

class ThreadPoolManager;

/// One thread of the pool.
class PooledThread : public Executable {
public:
    PooledThread(ThreadPoolManager& manager, std::uint32_t index) : m_manager(manager), m_index(index) {}

    std::string GetName() override;
    int Execute() override;

    Thread& GetThread() { return m_thread; }
    WorkPtr GetCurrentWork() const { return m_current.Share(); }
    ThreadStatus GetStatus() const;

private:
    void Run(const WorkPtr& work);

    ThreadPoolManager& m_manager;
    const std::uint32_t m_index;
    InterlockedSmartPtr<WorkPtr> m_current;
    std::atomic<std::uint32_t> m_completedWorks{0};
    std::atomic<float> m_totalBusySeconds{0};
    Thread m_thread;  // last member: destroyed first, because the thread uses the others
};

/// The pool: its threads, and the works that wait for a barrier or for a thread.
class ThreadPoolManager {
public:
    enum class Action { Work = 1, Pause, End };

    /// Null at the end of the process.
    static ThreadPoolManager* Instance();

    ~ThreadPoolManager();

    void AddThreads(std::uint32_t count);
    void Shutdown();
    bool IsRunning() const { return m_running; }

    // Called by works.
    void AddWorkItemToReady(const WorkPtr& work);
    void AddWorkItemToBlocked(const WorkPtr& work);
    void RemoveWorkItemFromBlocked(const WorkPtr& work);
    void MoveWorkItemFromBlockedToReady(const WorkPtr& work);

    // Called by the pool's threads.
    Action SelectAction(WorkPtr& out);
    void CountCompleteWork() { ++m_completeWorks; }

    void RegisterScheduling(const std::shared_ptr<ScheduleData>& schedule);
    /// Throws `Exception` if works of the schedule are left, except the one that makes this call.
    void UnregisterScheduling(const ScheduleData& schedule);

    std::vector<std::shared_ptr<PooledThread>> GetThreads() const;
    ConstSharedArray<WorkPtr> GetBlockedWorks() const { return m_blocked.GetValuesSnapshot(); }
    std::size_t GetNumReadyWorks() const { return m_ready.UnsafeSize(); }
    std::uint64_t GetNumCompleteWorks() const { return m_completeWorks; }

private:
    template <class T>
    using MapById = Detail::ConcurrentBasicMap<std::unordered_map<std::uint32_t, T>>;

    void StopThreads();

    std::atomic<bool> m_started{false};
    std::atomic<bool> m_running{false};
    std::atomic<bool> m_stopping{false};
    std::vector<std::shared_ptr<PooledThread>> m_threads;
    std::atomic<std::uint32_t> m_maxWaitingThreads{0};
    mutable Mutex m_mutex;  // guards m_threads, and is used with m_condition
    std::atomic<std::uint32_t> m_waitingThreads{0};
    ConditionVariable m_condition;
    ConcurrentDualQueue<WorkPtr> m_ready;
    MapById<WorkPtr> m_blocked;
    MapById<std::shared_ptr<ScheduleData>> m_schedules;
    std::atomic<std::uint64_t> m_completeWorks{0};
};

}
