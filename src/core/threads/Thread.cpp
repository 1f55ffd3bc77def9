/*
 * Forwards the calls on a `Thread` to a `ThreadImpl`, which stands for one run and is replaced at
 * each start. All ways to start reduce to `Run` with a function that returns an int, where
 * `kFinished` ends the thread. The functions of `ThisThread` find the calling thread's
 * `ThreadImpl` through `Current` and must cope with null on other threads.
 */
#include "core/threads/Thread.h"

#include <unistd.h>

#include <thread>

#include "core/threads/ThreadImpl.h"
#include "core/time/TickClock.h"

namespace Velkor {

// This object is never started. It lets calls before the first start work: the status is
// `Created`, and `Join` returns at once.
Thread::Thread() : m_impl(new ThreadImpl) {}

Thread::~Thread() { m_impl.Share()->StopAtDestruction(); }

// Starting again doesn't stop an earlier run. That run is only detached and goes on until its
// function finishes, but this handle no longer reaches it.
void Thread::Run(const std::string& name, std::function<int()> function, std::uint32_t interval, bool once) {
    const IntrusivePtr<ThreadImpl> old = m_impl;
    const IntrusivePtr impl(new ThreadImpl(name, {std::move(function), interval, once, nullptr}));
    m_impl = impl;  // set before the new thread runs, so that `Wake` reaches it and not the old one
    old->Detach();
    // If the system can't create the thread, this throws and the new object stays in `m_impl` with
    // the status `Created`.
    impl->Start();
}

void Thread::Start(const std::string& name, std::function<int()> function, std::uint32_t interval) {
    Run(name, std::move(function), interval, false);
}

void Thread::Start(Executable* executable, std::uint32_t interval) {
    // Only the pointer is captured, so the executable must live until the thread has ended.
    Run(executable->GetName(), [executable] { return executable->Execute(); }, interval, false);
}

void Thread::StartOnce(const std::string& name, std::function<void()> function) {
    // `kFinished` ends the thread after a normal call. The last argument matters when the function
    // throws: the thread then fails instead of calling it again.
    Run(name, VoidExecuteWrapper{std::move(function), kFinished}, 0, true);
}

void Thread::StartLoop(const std::string& name, std::function<void()> function, std::uint32_t interval) {
    // Since the wrapper returns `kAgain`, the function can't end the loop by returning; that takes
    // an abort or an interrupt.
    Run(name, VoidExecuteWrapper{std::move(function), kAgain}, interval, false);
}

// The interval is read when a pause begins, so a change doesn't affect a pause that is under way.
void Thread::SetInterval(std::uint32_t milliseconds) { m_impl->SetInterval(milliseconds); }
std::uint32_t Thread::GetInterval() const { return m_impl->GetInterval(); }
void Thread::SetStatusText(const std::string& text) { m_impl->GetStatus().SetText(text); }
void Thread::Wake() { m_impl->Wake(); }
void Thread::Abort() { m_impl->Abort(); }
void Thread::Interrupt() { m_impl->Interrupt(); }
void Thread::Join() { m_impl->Join(); }
bool Thread::TimedJoin(std::uint32_t milliseconds) { return m_impl->TimedJoin(milliseconds); }
bool Thread::IsStarted() const { return GetRunStatus() != Created; }
// Turns false before the stop handler has run, so use `Join` to wait for the real end.
bool Thread::IsAlive() const { return GetRunStatus() == Running; }
bool Thread::IsAborted() const { return m_impl->IsAborted(); }
bool Thread::IsJoinable() const { return m_impl->IsJoinable(); }
Thread::RunStatus Thread::GetRunStatus() const { return m_impl->GetRunStatus(); }
std::uint32_t Thread::GetThreadId() const { return m_impl->GetThreadId(); }
std::string Thread::GetName() const { return m_impl->GetName(); }
void Thread::Sleep(std::uint32_t milliseconds) { ThisThread::Sleep(milliseconds); }

void ThisThread::Sleep(std::uint32_t milliseconds) {
    // On such a thread the sleep can end early with `ThreadInterrupted`; elsewhere it is a plain
    // sleep.
    if (ThreadImpl* thread = ThreadImpl::Current()) return thread->Sleep(milliseconds);
    std::this_thread::sleep_for(TickClock::RealTime(milliseconds));
}

void ThisThread::Yield() { std::this_thread::yield(); }

void ThisThread::PutInterruptionPoint() {
    if (ThreadImpl* thread = ThreadImpl::Current()) thread->PutInterruptionPoint();
}

std::uint32_t ThisThread::GetCurrentThreadId() {
    // Cached per thread, so that only the first call on each thread asks the system.
    thread_local const std::uint32_t id = static_cast<std::uint32_t>(gettid());
    return id;
}

std::uint32_t ThisThread::GetCurrentProcessId() { return static_cast<std::uint32_t>(getpid()); }
std::uint32_t ThisThread::GetHardwareConcurrency() { return std::thread::hardware_concurrency(); }

std::string ThisThread::GetStatusText() {
    ThreadImpl* thread = ThreadImpl::Current();
    return thread ? thread->GetStatus().GetText() : std::string();
}

void ThisThread::SetStatusText(const std::string& text) {
    if (ThreadImpl* thread = ThreadImpl::Current()) thread->GetStatus().SetText(text);
}

void ThisThread::BeginBusyRegion(const std::string& text) {
    if (ThreadImpl* thread = ThreadImpl::Current()) thread->GetStatus().BeginBusyRegion(text);
}

void ThisThread::EndBusyRegion(const std::string& text) {
    if (ThreadImpl* thread = ThreadImpl::Current()) thread->GetStatus().EndBusyRegion(text);
}

}
