/*
 * Starts threads and keeps them in a list until they end. A thread that ends by itself takes
 * itself off the list through its stop handler. `Shutdown` instead empties the list itself: it
 * aborts the threads, waits for them, and interrupts those that are late. The mutex guards the
 * list, and `shuttingDown` tells ending threads to leave it alone.
 */
#include "core/threads/ThreadGroup.h"

#include <algorithm>
#include <atomic>
#include <deque>

#include "core/threads/Mutex.h"
#include "core/threads/ThreadImpl.h"
#include "core/trace/Trace.h"

namespace Velkor {

struct ThreadGroup::State {
    std::string owner;
    Mutex mutex;
    std::deque<IntrusivePtr<ThreadImpl>> threads;
    // Stays true after the threads have ended, so the destructor still shuts down a group whose
    // list is empty.
    bool hasThreads = false;
    std::atomic<bool> shuttingDown{false};

    /// Runs on a thread that ends. It mustn't wait for the mutex: `Shutdown` holds that while it waits for this thread.
    void HandleStop(ThreadImpl& thread) {
        Mutex::UniqueLock lock(mutex, std::defer_lock);
        while (!shuttingDown && !lock.try_lock()) ThisThread::Sleep(100);
        if (shuttingDown) return;
        const auto found = std::find(threads.begin(), threads.end(), IntrusivePtr(&thread));
        if (found != threads.end()) {
            // Drops the group's reference only. The running thread holds its own, so `thread`
            // stays valid here.
            threads.erase(found);
        } else {
            Trace::Report("WARNING", "HandleStop", "Stopped thread not in the group").Info("  thread name: %s", thread.GetName());
        }
    }
};

ThreadGroup::ThreadGroup(const std::string& owner) : m_state(std::make_shared<State>()) { m_state->owner = owner; }

ThreadGroup::~ThreadGroup() {
    if (!m_state->hasThreads || m_state->shuttingDown) return;
    Trace::Report("WARNING", "~ThreadGroup", "Shutdown by destructor").Info("%s, owner=%s", "~ThreadGroup", m_state->owner);
    Shutdown(10'000);
}

void ThreadGroup::AddThread(const std::string& name, std::function<int()> function, std::uint32_t interval) {
    Add(name, std::move(function), interval, false);
}

void ThreadGroup::AddOnceThread(const std::string& name, std::function<void()> function) {
    Add(name, VoidExecuteWrapper{std::move(function), Thread::kFinished}, 0, true);
}

void ThreadGroup::AddLoopThread(const std::string& name, std::function<void()> function, std::uint32_t interval) {
    Add(name, VoidExecuteWrapper{std::move(function), Thread::kAgain}, interval, false);
}

void ThreadGroup::Add(const std::string& name, std::function<int()> function, std::uint32_t interval, bool once) {
    // Held until the thread is in the list. A thread that ends at once must wait for the lock in
    // `HandleStop`; otherwise it could look for itself too early and leave a dead entry behind.
    Mutex::UniqueLock lock(m_state->mutex);
    // The list, the thread and this handler refer to each other in a circle. It is broken when the
    // thread leaves the list or clears its parameters at its end.
    const auto stopHandler = [state = m_state](ThreadImpl& thread) { state->HandleStop(thread); };
    const IntrusivePtr thread(new ThreadImpl(name, {std::move(function), interval, once, stopHandler}));
    thread->Start();
    m_state->threads.push_back(thread);
    m_state->hasThreads = true;
}

void ThreadGroup::Shutdown(std::uint32_t milliseconds) {
    Mutex::UniqueLock lock(m_state->mutex);
    // Set before the waits below, so that ending threads stop trying to get the mutex held here.
    m_state->shuttingDown = true;
    if (!m_state->hasThreads) return;
    auto& threads = m_state->threads;
    // Aborts all of them before waiting for any, so that they wind down at the same time.
    for (const auto& thread : threads) thread->Abort();
    // A thread that stops its own group can't wait for itself; it ends after its current call.
    std::erase_if(threads, [](const auto& thread) { return thread.get() == ThreadImpl::Current(); });

    const auto deadline = ConditionVariable::Deadline(milliseconds);
    while (!threads.empty() && std::chrono::steady_clock::now() < deadline) {
        // Each pass waits about 1 ms per thread that still runs: with five of them, the deadline
        // is checked about every 5 ms.
        std::erase_if(threads, [](const auto& thread) { return thread->TimedJoin(1); });
    }
    if (threads.empty()) return;
    // Don't lock the trace: the threads write to it when they end.
    Trace::WriteWarning("ThreadGroup::Shutdown() timeout");
    for (const auto& thread : threads) {
        Trace::WriteWarning("  interrupt thread: %s", thread->GetName());
        thread->Interrupt();
        thread->TimedJoin(1000);
    }
    // A thread that is still running survives this through its own reference.
    threads.clear();
}

}
