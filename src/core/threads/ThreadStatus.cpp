#include "core/threads/ThreadStatus.h"

#include "core/Singleton.h"
#include "core/time/TickClock.h"

namespace Velkor {

void ThreadStatusImpl::Begin(std::uint32_t threadId, const std::string& name) {
    Mutex::UniqueLock lock(m_mutex);
    m_threadId = threadId;
    m_name = name;
}

std::string ThreadStatusImpl::GetText() const {
    Mutex::UniqueLock lock(m_mutex);
    return m_text;
}

void ThreadStatusImpl::SetText(const std::string& text) {
    Mutex::UniqueLock lock(m_mutex);
    m_text = text;
}

void ThreadStatusImpl::BeginBusyRegion(const std::string& text) {
    Mutex::UniqueLock lock(m_mutex);
    m_text = text;
    if (m_busyDepth++ == 0) {
        m_busyStart = TickClock::Now();
        ++m_totalBusyCount;
    }
}

void ThreadStatusImpl::EndBusyRegion(const std::string& text) {
    Mutex::UniqueLock lock(m_mutex);
    m_text = text;
    if (m_busyDepth == 0 || --m_busyDepth > 0) return;
    m_maxBusyDuration = std::max(m_maxBusyDuration, TickClock::Now() - m_busyStart);
    m_busyStart = 0;
}

std::uint32_t ThreadStatus::ThreadId() const { return Read(&ThreadStatusImpl::m_threadId); }
std::string ThreadStatus::Name() const { return Read(&ThreadStatusImpl::m_name); }
std::string ThreadStatus::Text() const { return Read(&ThreadStatusImpl::m_text); }
bool ThreadStatus::IsBusy() const { return Read(&ThreadStatusImpl::m_busyDepth) != 0; }
std::uint32_t ThreadStatus::TotalBusyCount() const { return Read(&ThreadStatusImpl::m_totalBusyCount); }
std::uint64_t ThreadStatus::MaxBusyDuration() const { return Read(&ThreadStatusImpl::m_maxBusyDuration); }

bool ThreadStatus::TakeBusyElapsed(std::uint64_t& out) const {
    const auto impl = m_impl.Share();
    Mutex::UniqueLock lock(impl->m_mutex);
    if (impl->m_busyDepth == 0) return false;
    out = TickClock::Now() - impl->m_busyStart;
    return true;
}

std::uint64_t ThreadStatus::CurrentBusyElapsed() const {
    std::uint64_t elapsed = 0;
    TakeBusyElapsed(elapsed);
    return elapsed;
}

ThreadManager* ThreadManager::Instance() { return Singleton<ThreadManager, 2147483651>::Instance(); }

std::size_t ThreadManaging::GetNumThreads() { return GetThreadsStatus().size(); }

ConstSharedArray<ThreadStatus> ThreadManaging::GetThreadsStatus() {
    const ThreadManager* manager = ThreadManager::Instance();
    return manager ? manager->GetThreadsStatus() : ConstSharedArray<ThreadStatus>();
}

}
