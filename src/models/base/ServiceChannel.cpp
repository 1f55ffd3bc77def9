/*
 * Opens a client of one service for a user and moves the received commands into a queue, from
 * which the model takes them with `TryPop`. Commands go out only while the service is available.
 * `TakeReturn` compares session numbers to notice that the service has come back.
 */
#include "models/base/ServiceChannel.h"

#include "core/trace/Trace.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"

namespace Pv2 {

void ServiceChannel::Open(IUserClient& user) {
    Close();
    auto service = user.CreateServiceClient(m_type);
    // The handler uses a plain `this`, so it must be removed before the channel is destroyed; the
    // destructor does this through `Close`.
    service->AddCommandHandler(m_handlerName, [this](const Command& command) { Push(command); });
    m_service = std::move(service);
}

void ServiceChannel::Close() {
    if (m_service) std::exchange(m_service, nullptr)->RemoveCommandHandler(m_handlerName);  // waits until a running handler has returned
}

bool ServiceChannel::IsAvailable() const { return m_service && m_service->GetState() == ServiceUserState::Available; }

bool ServiceChannel::TakeReturn() {
    const std::uint32_t stay = m_service ? m_service->GetStay() : 0;
    // If the session goes from 3 to 0 and then to 4, this returns true once for 4. The 0 leaves
    // `m_stay` at 3.
    return stay != 0 && std::exchange(m_stay, stay) != stay;
}

bool ServiceChannel::Send(const Command& command) const {
    if (!IsAvailable()) {
        Velkor::Trace::WriteWarning("%s: the service is not available, command %u is dropped", m_handlerName, command.Type());
        return false;
    }
    m_service->SendCommand(command);
    return true;
}

void ServiceChannel::Push(const Command& command) {
    const auto content = command.Content();
    m_commands.PushBack({command.Type(), {content.begin(), content.end()}});
}

bool ServiceChannel::TryPop(Command& command) {
    Waiting next;
    if (!m_commands.TryPopFront(next)) return false;
    command = Command(next.type, next.content.data(), next.content.size());
    return true;
}

}
