#include "models/base/PokerServiceModel.h"

#include "core/trace/Trace.h"
#include "net/IServiceClientForUser.h"

namespace Pv2 {
namespace {

struct Carrier {
    std::uint8_t type;  // a PokerServiceType; some belong to scripts and have no name here
    std::uint8_t sent;
    std::uint8_t received;
};

// clang-format off
constexpr Carrier kCarriers[] = {
    { 1, 51, 51}, { 2, 52, 52}, { 3, 53, 53}, { 4, 54, 54}, { 5, 55, 55}, { 6, 56, 56}, { 7, 58, 58}, { 8, 59, 59},
    { 9, 61, 61}, {10, 62, 62}, {12, 63, 63}, {14, 64, 64}, {15, 66, 66}, {16, 65, 65}, {17, 67, 67}, {18, 68, 68},
    {19, 69, 69}, {20, 70, 70}, {21, 71, 71}, {22, 72, 72}, {23, 74, 74}, {24, 75, 75}, {26, 73, 73}, {27,  0, 89},
    {29, 76, 76}, {30, 77, 77}, {31, 78, 78}, {34, 82, 82},
};
// clang-format on

Carrier CarrierOf(PokerServiceType type) {
    for (const Carrier& carrier : kCarriers) {
        if (carrier.type == static_cast<std::uint8_t>(type)) return carrier;
    }
    return {};
}

}

bool IsAvailable(const std::shared_ptr<IServiceClientForUser>& service, const char* awayLine) {
    const ServiceUserState state = service ? service->GetState() : ServiceUserState::NotAvailable;
    if (state == ServiceUserState::Available) return true;
    if (awayLine && std::string_view(awayLine).find('%') != std::string_view::npos)
        Velkor::Trace::WriteInfo(awayLine, state);
    else if (awayLine)
        Velkor::Trace::WriteInfo(awayLine);
    return false;
}

PokerServiceModel::PokerServiceModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceType type,
                                     PokerServiceModelHost* host)
    : m_serviceClient(std::move(serviceClient)), m_host(host), m_serviceType(type), m_u2sCommandType(GetU2SCommandType(type)) {}

PokerServiceModel::~PokerServiceModel() = default;

void PokerServiceModel::SendCommand(const Command& command) {
    if (!m_serviceClient)
        return Velkor::Trace::WriteWarning("PokerServiceModel::SendCommand: model %u has no service, command %u is dropped", m_serviceType,
                                           command.Type());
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

PokerServiceType PokerServiceModel::GetServiceType(int commandType) {
    for (const Carrier& carrier : kCarriers) {
        if (carrier.received == commandType) return static_cast<PokerServiceType>(carrier.type);
    }
    return PokerServiceType::None;
}

std::uint8_t PokerServiceModel::GetU2SCommandType(PokerServiceType type) { return CarrierOf(type).sent; }
std::uint8_t PokerServiceModel::GetS2UCommandType(PokerServiceType type) { return CarrierOf(type).received; }

}
