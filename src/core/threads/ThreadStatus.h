#pragma once
#include <cstdint>
#include <string>

#include "core/ReferenceCounted.h"
#include "core/guarded/ConcurrentSequence.h"
#include "core/guarded/InterlockedPtr.h"
#include "core/threads/Mutex.h"

namespace Velkor {

/// What a running thread is doing. Only tests read it.
class ThreadStatusImpl : public ReferenceCounted {
public:
    void Begin(std::uint32_t threadId, const std::string& name);
    std::string GetText() const;
    void SetText(const std::string& text);
    /// Regions may be nested. Only the outermost one is counted and timed.
    void BeginBusyRegion(const std::string& text);
    void EndBusyRegion(const std::string& text);

private:
    friend class ThreadStatus;

    mutable Mutex m_mutex;
    std::uint32_t m_threadId = 0;
    std::string m_name;
    std::string m_text;
    std::uint32_t m_busyDepth = 0;
    std::uint32_t m_totalBusyCount = 0;
    std::uint64_t m_busyStart = 0;        // ticks
    std::uint64_t m_maxBusyDuration = 0;  // milliseconds
};

/// A shared handle on the status of one thread.
class ThreadStatus {
public:
    ThreadStatus() : ThreadStatus(new ThreadStatusImpl) {}
    explicit ThreadStatus(IntrusivePtr<ThreadStatusImpl> impl) : m_impl(std::move(impl)) {}

    std::uint32_t ThreadId() const;
    std::string Name() const;
    std::string Text() const;
    bool IsBusy() const;
    std::uint32_t TotalBusyCount() const;
    std::uint64_t MaxBusyDuration() const;
    /// Returns false if the thread isn't busy; otherwise sets `out` to the milliseconds since it became busy.
    bool TakeBusyElapsed(std::uint64_t& out) const;
    std::uint64_t CurrentBusyElapsed() const;

    friend bool operator==(const ThreadStatus& a, const ThreadStatus& b) { return a.m_impl.Share() == b.m_impl.Share(); }

private:
    template <class T>
    T Read(T ThreadStatusImpl::* member) const {
        const auto impl = m_impl.Share();
        Mutex::UniqueLock lock(impl->m_mutex);
        return (*impl).*member;
    }

    InterlockedSmartPtr<IntrusivePtr<ThreadStatusImpl>> m_impl;
};

/// Lists the status of all running threads that `Thread` or `ThreadGroup` started.
class ThreadManager {
public:
    void Register(const ThreadStatus& status) { m_threads.PushBack(status); }
    void Unregister(const ThreadStatus& status) { m_threads.EraseFirst(status); }
    ConstSharedArray<ThreadStatus> GetThreadsStatus() const { return m_threads.GetSnapshot(); }

    /// Null at the end of the process.
    static ThreadManager* Instance();

private:
    ConcurrentDeque<ThreadStatus> m_threads;
};

namespace ThreadManaging {

std::size_t GetNumThreads();
ConstSharedArray<ThreadStatus> GetThreadsStatus();

}

}
