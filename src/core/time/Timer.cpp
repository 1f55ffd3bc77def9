/*
 * Calls a timer's handler, and waits for a running call when the last handle goes. `Handle` and
 * `DoDispose` each set their own flag before they read the other's, so at least one of them
 * notices the other.
 */
#include "core/time/Timer.h"

#include <thread>

#include "core/guarded/AtomicScalar.h"
#include "core/threads/Mutex.h"
#include "core/threads/Thread.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"

namespace Velkor {

bool TimerImpl::Handle() {
    m_handling = ThisThread::GetCurrentThreadId();
    ScopedUint32Ref clear(m_handling, ScopedUint32Ref::Set, 0);
    // Check m_disposed only after setting m_handling: `DoDispose` then either waits for the handler, or prevents the call.
    return m_disposed || !ExceptionCatcher(m_handler).IsCaught();
}

void TimerImpl::DoDispose() {
    m_disposed = true;
    OnDisposed();
    const auto deadline = ConditionVariable::Deadline(10'000);
    // A handler that destroys the last handle of its own timer must not wait for itself.
    while (m_handling != 0 && m_handling != ThisThread::GetCurrentThreadId()) {
        if (std::chrono::steady_clock::now() >= deadline) {
            Trace::Report("WARNING", "DoDispose", "Wait handling timeout");
            return;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

// This pointer counts only the handles: its deleter disposes of the timer, and the captured `impl`
// keeps the state alive until then.
Timer::Timer(std::shared_ptr<TimerImpl> impl) : m_impl(impl.get(), [impl](TimerImpl*) { impl->DoDispose(); }) {}

}
