#include "core/threads/ThreadPoolManager.h"

#include <algorithm>

#include "core/Singleton.h"
#include "core/time/TickClock.h"
#include "core/trace/Exception.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"

namespace Velkor::ThreadPool {

std::string PooledThread::GetName() { return Sprintf("Pooled %u", m_index); }

int PooledThread::Execute() {
    for (;;) {
        WorkPtr work;
        switch (m_manager.SelectAction(work)) {
            case ThreadPoolManager::Action::Work:
                Run(work);
                break;
            case ThreadPoolManager::Action::Pause:
                return Thread::kAgain;
            case ThreadPoolManager::Action::End:
                return Thread::kFinished;
        }
    }
}

void PooledThread::Run(const WorkPtr& work) {
    m_current = work;
    const std::uint64_t start = TickClock::Now();
    const std::string status = ThisThread::GetStatusText();
    ThisThread::BeginBusyRegion(work->Name());
    work->Invoke();
    m_current.Reset();
    ThisThread::EndBusyRegion(status);
    if (!work->IsComplete()) return;
    ++m_completedWorks;
    m_totalBusySeconds = m_totalBusySeconds + static_cast<float>(TickClock::Now() - start) / 1000;
    m_manager.CountCompleteWork();
}

ThreadStatus PooledThread::GetStatus() const {
    const WorkPtr work = GetCurrentWork();
    return {m_index,          m_thread.GetThreadId(), work ? ThreadStatus::Working : ThreadStatus::Idle,
            m_completedWorks, m_totalBusySeconds,     work ? work->Name() : "(idle)"};
}

ThreadPoolManager* ThreadPoolManager::Instance() { return Singleton<ThreadPoolManager, 2147483649>::Instance(); }

ThreadPoolManager::~ThreadPoolManager() {
    if (!m_started || m_stopping) return;
    Trace::Report("WARNING", "~ThreadPoolManager", "Shutdown by destructor");
    if (ExceptionCatcher(&ThreadPoolManager::Shutdown, this).IsCaught()) {
        Trace::Report("WARNING", "~ThreadPoolManager", "Shutdown failed");
    }
}

void ThreadPoolManager::AddThreads(std::uint32_t count) {
    Mutex::UniqueLock lock(m_mutex);
    m_started = m_running = true;
    for (std::uint32_t i = 0; i < count; ++i) {
        m_threads.push_back(std::make_shared<PooledThread>(*this, static_cast<std::uint32_t>(m_threads.size())));
    }
    // At least one thread mustn't wait for a notification, but look for works again and again: a notification can be missed.
    m_maxWaitingThreads = std::min(static_cast<std::uint32_t>(m_threads.size()) - 1, ThisThread::GetHardwareConcurrency() - 1);
    const std::vector<std::shared_ptr<PooledThread>> added(m_threads.end() - count, m_threads.end());
    lock.unlock();
    for (const auto& thread : added) thread->GetThread().Start(thread.get(), 1);
}

ThreadPoolManager::Action ThreadPoolManager::SelectAction(WorkPtr& out) {
    for (;;) {
        if (m_stopping) return Action::End;
        if (m_ready.TryPop(out)) return Action::Work;
        if (m_waitingThreads >= m_maxWaitingThreads) return Action::Pause;
        Mutex::UniqueLock lock(m_mutex);
        if (m_stopping) return Action::End;
        if (m_waitingThreads >= m_maxWaitingThreads) return Action::Pause;
        ++m_waitingThreads;
        m_condition.Wait(lock);
        --m_waitingThreads;
        lock.unlock();
        ThisThread::PutInterruptionPoint();
    }
}

void ThreadPoolManager::AddWorkItemToReady(const WorkPtr& work) {
    m_ready.Push(work);
    m_condition.NotifyOne();
}

void ThreadPoolManager::AddWorkItemToBlocked(const WorkPtr& work) { m_blocked.Insert(work->GetId(), work); }

void ThreadPoolManager::RemoveWorkItemFromBlocked(const WorkPtr& work) {
    if (!m_stopping) m_blocked.Erase(work->GetId());
}

void ThreadPoolManager::MoveWorkItemFromBlockedToReady(const WorkPtr& work) {
    if (m_stopping) return;
    m_blocked.Erase(work->GetId());
    AddWorkItemToReady(work);
}

void ThreadPoolManager::Shutdown() {
    if (!m_running) return;
    {
        Mutex::UniqueLock lock(m_mutex);
        m_stopping = true;
        m_condition.NotifyAll();
    }
    StopThreads();

    const auto blocked = GetBlockedWorks();
    if (!blocked.empty()) {
        Mutex::UniqueLock report(Trace::GetMutex());
        Trace::WriteInfo("There are still %u blocked works in Thread Pool", blocked.size());
        for (const WorkPtr& work : blocked) {
            Trace::WriteVerbose("  name  : %s", work->Name());
            Trace::WriteVerbose("  caller: %s", work->CallerName());
        }
    }
    m_ready.Clear();
    for (const WorkPtr& work : blocked) work->Cancel();
    m_blocked.Clear();
    m_running = false;
}

void ThreadPoolManager::StopThreads() {
    auto threads = GetThreads();
    const auto isSelf = [](const auto& thread) { return thread->GetThread().GetThreadId() == ThisThread::GetCurrentThreadId(); };
    std::erase_if(threads, isSelf);  // a work that stops the pool can't wait for itself
    const auto deadline = ConditionVariable::Deadline(10'000);
    while (!threads.empty() && std::chrono::steady_clock::now() < deadline) {
        std::erase_if(threads, [](const auto& thread) { return thread->GetThread().TimedJoin(1); });
    }
    for (const auto& thread : threads) {
        thread->GetThread().Interrupt();
        if (thread->GetThread().TimedJoin(100)) continue;
        Trace::Report report("WARNING", "Shutdown", "A pooled thread doesn't join");
        if (const WorkPtr work = thread->GetCurrentWork()) report.Info("  work:%s, caller:%s", work->Name(), work->CallerName());
    }
}

void ThreadPoolManager::RegisterScheduling(const std::shared_ptr<ScheduleData>& schedule) {
    m_schedules.Insert(schedule->GetId(), schedule);
}

void ThreadPoolManager::UnregisterScheduling(const ScheduleData& schedule) {
    const auto refuse = [](std::uint32_t line) {
        throw Exception(line, "Velkor/src/Velkor/ThreadPool", "UnregisterScheduling", "Invalid operation");
    };
    const std::uint32_t total = schedule.GetNumTotalWorks();
    if (total > 1) {
        Trace::Report("FAIL", "UnregisterScheduling", "More then 1 works are not complete, unregister failed");
        refuse(1190);
    }
    const WorkPtr first = schedule.GetFirstWork();
    if (total == 1 && !(first && first->GetWorkingThreadId() == ThisThread::GetCurrentThreadId())) {
        {
            Trace::Report report("FAIL", "UnregisterScheduling", " The last work is not complete, unregister failed");
            if (const WorkPtr next = schedule.GetNextWork())
                report.Info("  nextWork: %s", next->Name());
            else
                report.Info("  ... can't find the next work");
        }
        refuse(1207);
    }
    m_schedules.Erase(schedule.GetId());
}

std::vector<std::shared_ptr<PooledThread>> ThreadPoolManager::GetThreads() const {
    Mutex::UniqueLock lock(m_mutex);
    return m_threads;
}

}
