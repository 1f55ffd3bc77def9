#include "models/base/ServiceChannel.h"

#include "core/trace/Trace.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"

namespace Pv2 {

void ServiceChannel::Open(IUserClient& user) {
    Close();
    auto service = user.CreateServiceClient(m_type);
    service->AddCommandHandler(m_handlerName, [this](const Command& command) { Push(command); });
    m_service = std::move(service);
}

void ServiceChannel::Close() {
    if (m_service) std::exchange(m_service, nullptr)->RemoveCommandHandler(m_handlerName);  // waits for a call that runs
}

bool ServiceChannel::IsAvailable() const { return m_service && m_service->GetState() == ServiceUserState::Available; }

bool ServiceChannel::Send(const Command& command) const {
    if (!IsAvailable()) {
        Velkor::Trace::WriteWarning("%s: the service is not available, command %u is dropped", m_handlerName, command.Type());
        return false;
    }
    m_service->SendCommand(command);
    return true;
}

}
