/*
 * Carries one function from submission to completion. Submit sets up the barriers and hands the
 * work to the manager as ready or blocked, Resume moves blocked work on once every barrier is
 * clear, and Invoke runs the function and then tells the barriers. Cancel competes with Invoke for
 * m_mutex, under which m_state changes. The function itself and the Cancel and Complete calls to
 * the barriers run outside that mutex.
 */
#include "core/threads/WorkItem.h"

#include <utility>

#include "core/threads/Thread.h"
#include "core/threads/ThreadPoolBarriers.h"
#include "core/threads/ThreadPoolManager.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"

namespace Velkor::ThreadPool {

WorkItem::WorkItem(const std::string& name, const std::string& callerName, std::function<void()> function, Barriers barriers)
    : m_name(name), m_callerName(callerName), m_function(std::move(function)), m_barriers(std::move(barriers)) {}

WorkItem::~WorkItem() {
    // Only work that is blocked, ready or still running gets the warning.
    if (IsNew() || IsCanceled() || m_complete) return;
    Trace::Report("WARNING", "~WorkItem", "A work itme is destroyed when it's not complete or canceled")
        .Verbose("  work:   %s", m_name)
        .Verbose("  caller: %s", m_callerName);
}

std::string WorkItem::MakeBarriersDescription() const {
    std::string text;
    for (const auto& barrier : m_barriers) {
        if (!text.empty()) text += ",";
        text += barrier->MakeDescription(*this);
    }
    return text;
}

bool WorkItem::HasOrdered(const ScheduleData* schedule) const {
    return std::any_of(m_barriers.begin(), m_barriers.end(), [&](const auto& barrier) { return barrier->HasOrdered(schedule); });
}

bool WorkItem::CanInvoke() const {
    // Work without barriers can run at once, since all_of is true for an empty list.
    return std::all_of(m_barriers.begin(), m_barriers.end(), [&](const auto& barrier) { return barrier->IsClear(*this); });
}

void WorkItem::Submit() {
    ThreadPoolManager* manager = ThreadPoolManager::Instance();
    Mutex::UniqueLock lock(m_mutex);
    for (const auto& barrier : m_barriers) {
        // One refusal cancels the work: the remaining barriers aren't asked, and the manager
        // doesn't receive it.
        if (barrier->Setup(this)) continue;
        m_state = Canceled;
        Trace::Report("WARNING", "Submit", "Cannot setup a barrier, submit failed")
            .Info("  name: %s, callerName: %s", m_name, m_callerName);
        return;
    }
    // The mutex is still held, so a Resume from another thread waits here and then sees the final
    // state.
    if (CanInvoke()) {
        m_state = Ready;
        manager->AddWorkItemToReady(this);
    } else {
        m_state = Blocked;
        manager->AddWorkItemToBlocked(this);
    }
}

void WorkItem::Resume() {
    // This shortcut relies on the order of the enum: Ready, Canceled and Invoked come after
    // Blocked. The state is checked again under the mutex, because it may change in between.
    if (IsBeyondBlocked()) return;
    Mutex::UniqueLock lock(m_mutex);
    if (IsNew()) {
        Trace::Report("WARNING", "Resume", "Invalid state").Info("  state: %u", m_state);
    } else if (IsBlocked() && CanInvoke()) {
        m_state = Ready;
        if (ThreadPoolManager* manager = ThreadPoolManager::Instance()) manager->MoveWorkItemFromBlockedToReady(this);
    }
}

void WorkItem::Cancel() {
    std::function<void()> function;  // destroyed after unlocking
    {
        Mutex::UniqueLock lock(m_mutex);
        if (IsCanceled() || IsInvoked()) return;
        if (IsNew()) {
            Trace::Report("WARNING", "Cancel", "Invalid state").Info("  state: %u", m_state);
            return;
        }
        m_state = Canceled;
        function.swap(m_function);
    }
    if (ThreadPoolManager* manager = ThreadPoolManager::Instance()) manager->RemoveWorkItemFromBlocked(this);
    // The list of barriers is const, so it can be walked without the mutex.
    for (const auto& barrier : m_barriers) barrier->Cancel(this);
}

void WorkItem::Invoke() {
    {
        Mutex::UniqueLock lock(m_mutex);
        // Whichever of Cancel and Invoke locks first wins. Once the state is Invoked, Cancel does
        // nothing.
        if (IsCanceled()) return;
        m_state = Invoked;
        m_workingThreadId = ThisThread::GetCurrentThreadId();
    }
    if (ExceptionCatcher(m_function).IsCaught()) {
        Mutex::UniqueLock report(Trace::GetMutex());
        Trace::WriteWarning("FAIL: %s", "Invoke");
        Trace::WriteVerbose("  work:   %s", m_name);
        Trace::WriteVerbose("  caller: %s", m_callerName);
    }
    // The function and its captures are gone before m_complete is set, so whoever sees the work
    // complete can rely on that. A function that threw counts as complete too.
    m_function = nullptr;
    m_complete = true;
    for (const auto& barrier : m_barriers) barrier->Complete(this);
}

void WorkItem::WaitForComplete(std::uint32_t milliseconds) {
    const auto deadline = ConditionVariable::Deadline(milliseconds);
    // The flag is checked before the deadline, so complete work returns without a warning even for
    // 0 milliseconds.
    while (!m_complete) {
        if (std::chrono::steady_clock::now() >= deadline) {
            Trace::Report("WARNING", "WaitForComplete", "Timeout");
            return;
        }
        ThisThread::Sleep(1);
    }
}

}
