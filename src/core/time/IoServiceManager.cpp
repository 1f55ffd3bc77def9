/*
 * Runs timer handlers on the threads of one `IoService`, with one thread at first and another
 * whenever the active timers outnumber 256 per thread.
 */
#include "core/time/IoServiceManager.h"

#include "core/Singleton.h"
#include "core/guarded/AtomicScalar.h"
#include "core/text/Format.h"

namespace Velkor::Asio {

IoServiceManager* IoServiceManager::Instance() { return Singleton<IoServiceManager, 2147483650>::Instance(); }

IoServiceManager::IoServiceManager() { AddThread(); }

IoServiceManager::~IoServiceManager() {
    m_service->Stop();
    m_group.Shutdown(10'000);
}

void IoServiceManager::AddThread() {
    m_group.AddOnceThread(Sprintf("Asio::IoServiceManager::DoRun %u", m_numThreads), [service = m_service] { service->Run(); });
    ++m_numThreads;
}

void IoServiceManager::BeginTimer() {
    const std::uint32_t active = ++m_activeTimers;
    // With one thread, the 256th active timer returns here and the 257th goes on.
    if (m_numThreads * 256 >= active || m_addingThread.exchange(true)) return;
    ScopedInterlockedBoolRef done(m_addingThread, false);
    // Checked again, because another caller may have added a thread between the first check and
    // the exchange.
    if (m_numThreads * 256 < active) AddThread();
}

}
