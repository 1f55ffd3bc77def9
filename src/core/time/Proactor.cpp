/*
 * Queues functions in an `IoService` and starts the threads that run them. What is posted before
 * `Startup` waits in the queue, and what is posted after `Shutdown` is dropped. The state only
 * moves forward, so a stopped object can't be started again.
 */
#include "core/time/Proactor.h"

#include "core/text/Format.h"
#include "core/threads/ThreadGroup.h"
#include "core/time/IoService.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Velkor::Asio {

Proactor::Proactor() : m_service(std::make_shared<IoService>()), m_group(std::make_unique<ThreadGroup>("ProactorImpl")) {}

Proactor::~Proactor() {
    if (IsRunning()) Shutdown();
}

void Proactor::Startup(const std::string& name, std::uint32_t threadCount) {
    State created = Created;
    if (!m_state.compare_exchange_strong(created, Running)) {
        Trace::Report("FAIL", "Startup", "Can't startup twice").Info("  name: %s", name);
        throw Exception(353, "Velkor/src/Velkor/Asio", "Startup", "Invalid operation");
    }
    m_name = name;
    for (std::uint32_t i = 0; i < threadCount; ++i) {
        // Each thread holds its own reference to the service, which therefore stays valid for as
        // long as `Run` uses it.
        m_group->AddOnceThread(Sprintf("Proactor %s pooled %u", name, i), [service = m_service] { service->Run(); });
    }
}

void Proactor::Post(std::function<void()> function) { m_service->Post(std::move(function)); }

void Proactor::PollOne() { m_service->PollOne(); }

void Proactor::Shutdown() {
    m_service->Stop();
    m_group->Shutdown(10'000);
    m_state = Stopped;
}

}
