/*
 * Carries out one run of a thread. `Start` creates the platform thread and waits until `Run` has
 * published its status; `RunLoop` then alternates between the function and a pause. An abort is a
 * flag checked between calls, while an interrupt surfaces as `ThreadInterrupted` from a pause or
 * sleep. Both wake the thread through `m_pause`. `m_ended` is set last and is what joining threads
 * wait for.
 */
#include "core/threads/ThreadImpl.h"

#include <exception>
#include <system_error>

#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"

namespace Velkor {
namespace {

thread_local ThreadImpl* t_current = nullptr;

}

ThreadImpl* ThreadImpl::Current() { return t_current; }

ThreadImpl::ThreadImpl(const std::string& name, RunParameters parameters)
    : m_name(name), m_parameters(std::move(parameters)), m_interval(m_parameters.interval) {}

void ThreadImpl::Start() {
    {
        // The new thread is already visible to others, who may join or detach it while
        // `m_platform` is being assigned.
        std::lock_guard lock(m_platformMutex);
        // The captured reference keeps this object alive for the whole run, even if every other
        // handle is gone.
        m_platform = std::thread([self = IntrusivePtr(this)] { self->Run(); });
    }
    // After this the status is no longer `Created`, which `Join` would take for a thread that
    // needs no waiting.
    m_started.Wait();
}

void ThreadImpl::Run() {
    t_current = this;
    m_runStatus = Thread::Running;
    m_threadId = ThisThread::GetCurrentThreadId();
    m_status->Begin(m_threadId, m_name);
    const ThreadStatus status(m_status);
    if (ThreadManager* manager = ThreadManager::Instance()) manager->Register(status);
    m_started = true;

    try {
        RunLoop();
    } catch (const ThreadInterrupted&) {
        m_runStatus = Thread::Interrupted;
        Trace::Report("INFO", "Run", "Thead is interrupted and would exit.").Info("  thread name: %s", m_name);
    }
    Thread::RunStatus running = Thread::Running;
    // Only `Running` turns into `Ended`; `Aborted`, `Failed` and `Interrupted` were set earlier
    // and must remain.
    m_runStatus.compare_exchange_strong(running, Thread::Ended);

    if (ThreadManager* manager = ThreadManager::Instance()) manager->Unregister(status);
    {
        std::lock_guard lock(m_pauseMutex);
        m_interrupted = false;  // otherwise the stop handler couldn't sleep
    }
    if (m_parameters.stopHandler) {
        const ExceptionCatcher stop(m_parameters.stopHandler, *this);
        if (stop.IsCaught()) Trace::Report("WARNING", "Run", "Stop handler throws").Info("  thread name: %s", m_name);
    }
    m_parameters = {};  // releases what the functions hold, even if handles to the thread remain
    t_current = nullptr;
    // Comes last, so that whoever joins finds the stop handler finished and the functions
    // released.
    m_ended = true;
}

void ThreadImpl::RunLoop() {
    for (;;) {
        // Checked before the first call too: a thread aborted early enough never calls its
        // function.
        if (m_aborted) {
            m_runStatus = Thread::Aborted;
            return;
        }
        if (!DoRun()) return;
        // If an abort arrives just after this check, its `Wake` has set `m_woken`, and a pause
        // with an interval ends at once.
        if (!m_aborted) SleepForInterval();
    }
}

/// Calls the thread's function once. Returns false if the thread must end.
bool ThreadImpl::DoRun() {
    bool interrupted = false;
    ExceptionCatcher call([&] {
        try {
            return m_parameters.function();
        } catch (const ThreadInterrupted&) {
            // Noted here and thrown again outside the catcher, so that an interrupt isn't reported
            // as a failure of the function.
            interrupted = true;
            return Thread::kFinished;
        }
    });
    if (interrupted) throw ThreadInterrupted();
    // Any result but `kFinished` means another call.
    if (!call.IsCaught()) return call.GetResult() != Thread::kFinished;
    if (m_parameters.once) {
        Trace::Report("WARNING", "Run", "Thread exits because an exception is thrown").Info("  thread name: %s", m_name);
        m_runStatus = Thread::Failed;
        return false;
    }
    Trace::Report("WARNING", "Run", "Thread throws an exception and is ignored").Info("  thread name: %s", m_name);
    return true;
}

void ThreadImpl::SleepForInterval() {
    const std::uint32_t interval = m_interval;
    // Still yields and reacts to an interrupt, but leaves `m_woken` set for a later pause that has
    // an interval.
    if (interval == 0) return Sleep(0);
    std::unique_lock lock(m_pauseMutex);
    const auto deadline = ConditionVariable::Deadline(interval);
    while (!m_woken && !m_interrupted && m_pause.WaitUntil(lock, deadline)) {}
    // Several wakes count as one: after two during a call, one pause of 500 ms is skipped and the
    // next lasts its full time.
    m_woken = false;
    if (m_interrupted) throw ThreadInterrupted();
}

void ThreadImpl::Sleep(std::uint32_t milliseconds) {
    if (milliseconds == 0) std::this_thread::yield();
    std::unique_lock lock(m_pauseMutex);
    const auto deadline = ConditionVariable::Deadline(milliseconds);
    // A destructor may sleep while another exception is being thrown; a second one would end the program.
    const bool mayThrow = std::uncaught_exceptions() == 0;
    // Doesn't look at `m_woken`: after a `Wake` the loop goes on waiting for the same deadline.
    // With 0 ms it doesn't wait at all.
    while (!(mayThrow && m_interrupted) && milliseconds && m_pause.WaitUntil(lock, deadline)) {}
    if (mayThrow && m_interrupted) throw ThreadInterrupted();
}

void ThreadImpl::PutInterruptionPoint() { Sleep(0); }

void ThreadImpl::Wake() {
    // Without the lock, the thread could check the flags, miss the notification and then sleep for
    // its full interval.
    std::lock_guard lock(m_pauseMutex);
    m_woken = true;
    m_pause.NotifyAll();
}

void ThreadImpl::Abort() {
    // Set before the wake, so that the thread finds it when its pause ends.
    m_aborted = true;
    Wake();
}

void ThreadImpl::Interrupt() {
    std::lock_guard lock(m_pauseMutex);
    m_interrupted = true;
    m_pause.NotifyAll();
}

void ThreadImpl::Join() {
    // A thread that never ran won't set `m_ended`, so waiting for it would last forever.
    if (m_runStatus == Thread::Created) return;
    CheckNotSelf();
    m_ended.Wait();
    JoinEnded();
}

bool ThreadImpl::TimedJoin(std::uint32_t milliseconds) {
    if (m_runStatus == Thread::Created) return true;
    CheckNotSelf();
    // std::thread has no timed join, so the time limit applies to `m_ended`. The platform join
    // that follows is short, since `Run` sets it as its last step.
    if (!m_ended.TimedWait(milliseconds)) return false;
    JoinEnded();
    return true;
}

// Several threads may join: the first one joins the platform thread, and the others find it no
// longer joinable. The same holds after `Detach`.
void ThreadImpl::JoinEnded() {
    std::lock_guard lock(m_platformMutex);
    if (m_platform.joinable()) m_platform.join();
}

void ThreadImpl::CheckNotSelf() const {
    if (t_current == this) throw std::system_error(std::make_error_code(std::errc::resource_deadlock_would_occur));
}

bool ThreadImpl::IsJoinable() const {
    std::lock_guard lock(m_platformMutex);
    return m_platform.joinable();
}

void ThreadImpl::StopAtDestruction() {
    if (m_runStatus == Thread::Running) {
        Trace::Report("WARNING", "~ThreadImpl", "Destroy a thread before it exited").Info("  thread name: %s", m_name);
        Abort();
        // A thread that destroys its own handle can't wait for itself; it ends after its current call.
        if (t_current != this && !TimedJoin(1000)) {
            Interrupt();
            // A thread that ignores both requests costs about two seconds here, and is then left
            // running on its own.
            TimedJoin(1000);
        }
    }
    Detach();
}

void ThreadImpl::Detach() {
    std::lock_guard lock(m_platformMutex);
    // Destroying a std::thread that is still joinable ends the program. The last reference may
    // also be released on the thread itself, which couldn't join there.
    if (m_platform.joinable()) m_platform.detach();
}

}
