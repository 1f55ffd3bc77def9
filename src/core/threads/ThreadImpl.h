#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <string>
#include <thread>

#include "core/ReferenceCounted.h"
#include "core/threads/Mutex.h"
#include "core/threads/Thread.h"
#include "core/threads/ThreadStatus.h"

namespace Velkor {

/// Thrown at every interruption point of an interrupted thread until its function ends, so it comes again if the function catches it. Not
/// thrown while another exception is being thrown.
struct ThreadInterrupted {};

/// One run of a thread. The thread itself also holds a reference to this object, so it may outlive the `Thread` that started it.
class ThreadImpl : public ReferenceCounted {
public:
    struct RunParameters {
        std::function<int()> function;
        std::uint32_t interval = 0;
        bool once = false;
        std::function<void(ThreadImpl&)> stopHandler;
    };

    ThreadImpl() = default;
    ThreadImpl(const std::string& name, RunParameters parameters);
    ~ThreadImpl() override { Detach(); }

    /// Returns once the thread runs. Throws std::system_error if the system can't create it.
    void Start();
    /// Returns the object of the calling thread, or null if the thread was started in another way.
    static ThreadImpl* Current();

    void SetInterval(std::uint32_t milliseconds) { m_interval = milliseconds; }
    std::uint32_t GetInterval() const { return m_interval; }
    void Wake();
    void Abort();
    void Interrupt();
    void Join();
    bool TimedJoin(std::uint32_t milliseconds);
    void Detach();
    /// Called by the destructor of `Thread`.
    void StopAtDestruction();

    Thread::RunStatus GetRunStatus() const { return m_runStatus; }
    bool IsAborted() const { return m_aborted; }
    bool IsJoinable() const;
    std::uint32_t GetThreadId() const { return m_threadId; }
    const std::string& GetName() const { return m_name; }
    ThreadStatusImpl& GetStatus() { return *m_status; }

    // Called on the thread itself.
    void Sleep(std::uint32_t milliseconds);
    void PutInterruptionPoint();

private:
    void Run();
    void RunLoop();
    bool DoRun();
    void SleepForInterval();
    void JoinEnded();
    void CheckNotSelf() const;

    std::string m_name;
    RunParameters m_parameters;
    std::atomic<std::uint32_t> m_interval{0};
    IntrusivePtr<ThreadStatusImpl> m_status{new ThreadStatusImpl};
    std::atomic<std::uint32_t> m_threadId{0};
    std::atomic<Thread::RunStatus> m_runStatus{Thread::Created};
    std::atomic<bool> m_aborted{false};
    WaitableBool m_started;
    WaitableBool m_ended;

    std::mutex m_pauseMutex;  // guards m_woken and m_interrupted
    bool m_woken = false;
    bool m_interrupted = false;
    ConditionVariable m_pause;

    mutable std::mutex m_platformMutex;
    std::thread m_platform;
};

}
