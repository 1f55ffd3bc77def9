/*
 * Passes commands between a service's handlers and the user client, and follows the service's
 * state. Outgoing commands go out only while the state is Available; otherwise they are dropped
 * with a warning. Incoming commands are offered to the registered handlers one after another, in
 * key order.
 */
#include "net/client/ServiceClientImpl.h"

#include "core/trace/Exception.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "net/SequenceCommand.h"
#include "net/client/UserClientImpl.h"

namespace Pv2 {

ServiceClient::ServiceClient(std::shared_ptr<UserClient> userClient, ServiceType type)
    : m_userClient(std::move(userClient)), m_type(type) {}
ServiceClient::~ServiceClient() = default;

std::shared_ptr<IUserClient> ServiceClient::GetUserClient() const { return m_userClient->GetHandle(); }

void ServiceClient::SendCommand(const Command& command) {
    if (m_state == ServiceUserState::Available) return m_userClient->SendCommandToService(m_type, command);
    Velkor::Trace::Report("WARNING", "SendCommand", "Service is not available!!!").Info("service type : %d", m_type);
}

void ServiceClient::AddCommandHandler(const std::string& keyName, std::function<void(const Command&)> handler) {
    // Add leaves the present handler in place if the key is taken, so after the exception nothing
    // has changed.
    if (m_commandHandlers.Add(keyName, std::move(handler))) return;
    throw Velkor::Exception(__LINE__, "Pavona2/UserClient/ServiceClientImpl", "AddCommandHandler", "Duplicate keyName");
}

void ServiceClient::RemoveCommandHandler(const std::string& keyName) { m_commandHandlers.TakeBack(keyName); }

void ServiceClient::SetChangeStateHandler(std::function<void(ServiceUserState)> handler) {
    // An empty function must not be stored, since calling it would throw. It removes the old
    // handler instead.
    if (handler) {
        m_changeStateHandler.Replace(0, std::move(handler));
    } else {
        m_changeStateHandler.TakeBack(0);
    }
}

void ServiceClient::SetState(ServiceUserState state) {
    if (state == ServiceUserState::NoChange) return;
    // A repeated Available keeps its number. The number is stored before m_state, so GetStay can't
    // pair a new Available with the old number.
    if (state == ServiceUserState::Available && m_state != state) m_stay = SequenceOrder::NoteServiceCame();
    m_state = state;
    // An exception must not get out: it would close the link to the platform, which this call comes from.
    const Velkor::ExceptionCatcher<void> call([&] { m_changeStateHandler.Use(0, [state](const auto& handler) { handler(state); }); });
}

void ServiceClient::OnCommand(const Command& command) {
    // Keys returns a copy, so handlers may come and go during the loop. Use skips a key that has
    // gone.
    for (const std::string& keyName : m_commandHandlers.Keys()) {
        // One handler's failure must not keep the command from the others.
        const Velkor::ExceptionCatcher<void> call(
            [&] { m_commandHandlers.Use(keyName, [&](const auto& handler) { handler(Command(command)); }); });
    }
}

}
