/*
 * Ties a model to its service. Outgoing commands are announced to the host, then wrapped in the
 * command for the model's type if there is one. To tell whether the data is old, the model
 * compares the number of the service's current session with the one noted at the last request.
 */
#include "models/base/PokerServiceModel.h"

#include "core/trace/Trace.h"
#include "models/PokerServiceModels.h"
#include "net/IServiceClientForUser.h"

namespace Pv2 {

bool IsAvailable(const std::shared_ptr<IServiceClientForUser>& service, const char* awayLine) {
    const ServiceUserState state = service ? service->GetState() : ServiceUserState::NotAvailable;
    if (state == ServiceUserState::Available) return true;
    // The line is used as a format with the state only if it contains a percent sign.
    if (awayLine && std::string_view(awayLine).find('%') != std::string_view::npos)
        Velkor::Trace::WriteInfo(awayLine, state);
    else if (awayLine)
        Velkor::Trace::WriteInfo(awayLine);
    return false;
}

PokerServiceModel::PokerServiceModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceType type,
                                     PokerServiceModelHost* host, std::size_t mostQueued)
    : m_serviceClient(std::move(serviceClient)),
      m_host(host),
      m_serviceType(type),
      m_u2sCommandType(GetU2SCommandType(type)),
      m_commands(mostQueued) {}

PokerServiceModel::~PokerServiceModel() = default;

std::uint32_t PokerServiceModel::GetStay() const { return m_serviceClient ? m_serviceClient->GetStay() : 0; }

bool PokerServiceModel::IsOld() const {
    const std::uint32_t stay = GetStay();
    // Data requested in session 3 is old in session 4. While the service is unavailable the number
    // is 0, and the data doesn't count as old.
    return stay != 0 && stay != m_askedIn;
}

void PokerServiceModel::Renew() {
    if (!IsOld()) return;
    Start();
    // Noted here as well, because a `Start` that requests nothing doesn't call `NoteQuestion`.
    // Otherwise such a model would stay old, and each `Renew` would start it again.
    m_askedIn = GetStay();
}

void PokerServiceModel::NoteQuestion() {
    m_askedIn = GetStay();
    // Each repeated request makes the time until the next one longer. A second request right after the first doesn't count as repeated.
    if (m_question.IsFresh()) ForgetQuestion();
    // With a patience of 5000 ms, a repeat after 6 seconds makes the next pause 7500 to 10000 ms,
    // but a second request after 2 seconds leaves it at 5000.
    m_question.Sent();
}

void PokerServiceModel::SendCommand(const Command& command) {
    if (!m_serviceClient)
        return Velkor::Trace::WriteWarning("PokerServiceModel::SendCommand: model %u has no service, command %u is dropped", m_serviceType,
                                           command.Type());
    // `shared_from_this` throws if no shared pointer owns the model yet, so a model with a host
    // can't send from its constructor.
    if (m_host) m_host->OnSendCommandNotify(shared_from_this());
    m_serviceClient->SendCommand(m_u2sCommandType ? Command(static_cast<std::uint8_t>(m_u2sCommandType), command) : command);
}

std::shared_ptr<IUserClient> PokerServiceModel::GetUserClient() const {
    return m_serviceClient ? m_serviceClient->GetUserClient() : nullptr;
}

bool PokerServiceModel::SendWhileAvailable(const Command& command, const char* awayLine) {
    if (!IsServiceAvailable(awayLine)) return false;
    SendCommand(command);
    return true;
}

PokerServiceType PokerServiceModel::GetServiceType(int commandType) { return FindPokerServiceByCommand(commandType).type; }
std::uint8_t PokerServiceModel::GetU2SCommandType(PokerServiceType type) { return FindPokerService(type).sent; }
std::uint8_t PokerServiceModel::GetS2UCommandType(PokerServiceType type) { return FindPokerService(type).received; }

}
