#include "core/threads/ThreadPool.h"

#include <algorithm>

#include "core/guarded/InterlockedPtr.h"
#include "core/threads/ScheduleData.h"
#include "core/threads/Thread.h"
#include "core/threads/ThreadPoolBarriers.h"
#include "core/threads/ThreadPoolManager.h"
#include "core/time/TickClock.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"

namespace Velkor::ThreadPool {
namespace {

/// A periodic timer. Each run submits a work for the next run, with a delay.
class ThreadPoolTimerImpl : public TimerImpl, public std::enable_shared_from_this<ThreadPoolTimerImpl> {
public:
    ThreadPoolTimerImpl(std::function<void()> handler, std::uint32_t interval)
        : TimerImpl(std::move(handler), interval), m_due(TickClock::Now() + interval) {}

    void Submit(const char* caller) {
        const std::uint64_t now = TickClock::Now();
        const auto delay = std::make_shared<DelayBarrier>(static_cast<std::uint32_t>(m_due > now ? m_due - now : 0));
        m_work = SubmitWork("ThreadPoolTimerImpl::OnExpired", caller, [self = shared_from_this()] { self->DoExpired(); }, {delay});
        if (IsDisposed()) OnDisposed();  // the timer may have been disposed since `DoExpired` checked this
    }

private:
    void DoExpired() {
        if (IsEnabled() && !Handle()) Trace::Report("WARNING", "DoExpired", "Handler throws").Info("  interval: %u", GetInterval());
        if (IsDisposed()) return;
        m_due += GetInterval();
        Submit("DoExpired");
    }

    void OnDisposed() override { m_work.CallIfExists(&WorkItem::Cancel); }

    std::uint64_t m_due;  // ticks
    InterlockedSmartPtr<WorkPtr> m_work;
};

std::uint32_t Count(std::size_t count) { return static_cast<std::uint32_t>(count); }

}

void Startup(std::uint32_t threads) { ThreadPoolManager::Instance()->AddThreads(threads); }
void AddThread(std::uint32_t threads) { ThreadPoolManager::Instance()->AddThreads(threads); }

void Shutdown() {
    ThreadPoolManager::Instance()->Shutdown();
    Trace::WriteInfo("WorkItem instance count: %u", WorkItem::GetInstanceCount());
}

bool IsRunning() { return ThreadPoolManager::Instance()->IsRunning(); }

WorkPtr SubmitWork(const std::string& name, const std::string& callerName, std::function<void()> function, Barriers barriers) {
    const WorkPtr work(new WorkItem(name, callerName, std::move(function), std::move(barriers)));
    work->Submit();
    return work;
}

Timer CreateTimer(std::function<void()> handler, std::uint32_t milliseconds) {
    const auto timer = std::make_shared<ThreadPoolTimerImpl>(std::move(handler), milliseconds);
    timer->Submit("ThreadPoolTimerImpl");
    return Timer(timer);
}

Timer CreateTimer(std::function<void()> handler, TimeSpan span) {
    return CreateTimer(std::move(handler), static_cast<std::uint32_t>(span.Duration().count() / 1000));
}

Schedulable::Schedulable() : m_data(std::make_shared<ScheduleData>()) { ThreadPoolManager::Instance()->RegisterScheduling(m_data); }

Schedulable::~Schedulable() {
    ThreadPoolManager* manager = ThreadPoolManager::Instance();
    if (!manager) return;  // the process is ending
    m_data->RemoveCanceledWorks();
    if (ExceptionCatcher(&ThreadPoolManager::UnregisterScheduling, manager, *m_data).IsCaught()) {
        Trace::Report("WARNING", "~Schedulable", "ThreadPool::UnregisterScheduling() failed").Verbose("  numWorks: %u", GetNumTotalWorks());
    }
}

std::uint32_t Schedulable::GetWorkingThreadId() const {
    const WorkPtr first = m_data->GetFirstWork();
    return first ? first->GetWorkingThreadId() : 0;
}

bool Schedulable::IsWorkingUnderCurrentThread() const { return GetWorkingThreadId() == ThisThread::GetCurrentThreadId(); }
std::uint32_t Schedulable::GetNumTotalWorks() const { return m_data->GetNumTotalWorks(); }

std::uint32_t GetNumThreads() { return Count(ThreadPoolManager::Instance()->GetThreads().size()); }

std::uint32_t GetNumIdleThreads() {
    const auto threads = ThreadPoolManager::Instance()->GetThreads();
    return Count(std::count_if(threads.begin(), threads.end(), [](const auto& thread) { return !thread->GetCurrentWork(); }));
}

std::uint32_t GetNumBlockedWorks() { return Count(ThreadPoolManager::Instance()->GetBlockedWorks().size()); }
std::uint32_t GetNumReadyWorks() { return Count(ThreadPoolManager::Instance()->GetNumReadyWorks()); }
std::uint32_t GetNumWaitingWorks() { return GetNumBlockedWorks() + GetNumReadyWorks(); }
std::uint64_t GetNumCompleteWorks() { return ThreadPoolManager::Instance()->GetNumCompleteWorks(); }

ConstEnumerator<ThreadStatus> GetThreadsStatus() {
    std::vector<ThreadStatus> list;
    for (const auto& thread : ThreadPoolManager::Instance()->GetThreads()) list.push_back(thread->GetStatus());
    return ConstEnumerator<ThreadStatus>(std::move(list));
}

ConstEnumerator<WorkStatus> GetBlockedWorksSnapshot() {
    std::vector<WorkStatus> list;
    for (const WorkPtr& work : ThreadPoolManager::Instance()->GetBlockedWorks()) {
        list.push_back({work->GetId(), work->Name(), work->MakeBarriersDescription()});
    }
    return ConstEnumerator<WorkStatus>(std::move(list));
}

void GetAllBlockedWorkNames(std::vector<std::string>& out) {
    for (const WorkPtr& work : ThreadPoolManager::Instance()->GetBlockedWorks()) out.push_back(work->Name());
}

}
