/*
 * Runs the user client's link to the base server. Connect stores the login data and opens the
 * connection, and each received command then goes through OnCommand to the handler that the
 * constructor was given. Outgoing commands are wrapped with the index of their game or service and
 * leave only in state CS_CONNECTED; otherwise they are dropped with a warning. The server address
 * has its own mutex, because other threads may ask for it.
 */
#include "net/link/BaseTransceiver.h"

#include "core/trace/Exception.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "net/Command.h"
#include "net/link/DiagnosticInfo.h"
#include "net/link/LinkCommands.h"
#include "net/link/RedirectCommand.h"
#include "net/settings/Configuration.h"

namespace Pv2 {

using namespace Velkor;

BaseTransceiver::BaseTransceiver(CommandHandler onCommand) : Transceiver("BaseTransceiver"), m_onCommand(std::move(onCommand)) {
    m_commandsPerPass = Configuration::GetSection(m_section).GetUintValue("NumReceivePackets");
    // Refusing 0 here means that a constructed link has a limit of at least one command.
    if (m_commandsPerPass != 0) return;
    Trace::WriteWarning("FAIL: %s - %s", "BaseTransceiver", "Config value NumReceivePackets can't be 0");
    throw Exception(__LINE__, "Pavona2/UserClient/BaseTransceiver", "BaseTransceiver", "Invalid argument");
}

void BaseTransceiver::Connect(const ConnectParameters& parameters) {
    // Comes first, so that a refused call leaves the account and address of the running link as
    // they are.
    CheckUnconnected("( S_INITIAL == m_state ) || ( S_DISCONNECTED == m_state )");
    {
        std::lock_guard lock(m_addressMutex);
        m_serverAddress = parameters.server.Address().ToString();
    }
    m_userName = parameters.userName;
    // Registration belongs to a single connection, so each new one begins without it.
    m_registered = false;
    m_login.SetAccount(parameters.userName);
    m_login.SetPassword(parameters.password);
    m_login.SetKey(parameters.loginValue);
    ConnectTo(parameters.server);
}

void BaseTransceiver::SendCommandToGame(std::uint32_t gameIndex, const Command& command) {
    SendRedirected(U2B_GAME_COMMAND, gameIndex, command, "SendCommandToGame", "gameIndex");
}

void BaseTransceiver::SendPassCommandToGame(std::uint32_t gameIndex, const Command& command) {
    SendRedirected(U2B_PASS_COMMAND_TO_GAME, gameIndex, command, "SendPassCommandToGame", "gameIndex");
}

void BaseTransceiver::SendCommandToService(ServiceType type, const Command& command) {
    SendRedirected(U2B_SERVICE_COMMAND, static_cast<std::uint32_t>(type), command, "SendCommandToService", "serviceType");
}

void BaseTransceiver::SendPassCommandToService(ServiceType type, const Command& command) {
    SendRedirected(U2B_PASS_COMMAND_TO_SERVICE, static_cast<std::uint32_t>(type), command, "SendPassCommandToService", "serviceType");
}

void BaseTransceiver::SendRedirected(std::uint8_t type, std::uint32_t index, const Command& command, const char* function,
                                     const char* indexName) {
    // The callers differ only in the wrapper type and in what the index means, a game or a
    // service. The function and index names serve the warning alone.
    if (m_connectState == CS_CONNECTED) {
        SendCommand(OutputRedirectCommand(type, index, command));
        return;
    }
    // Held over both calls to keep the two lines of the warning together.
    std::lock_guard lock(Trace::GetMutex());
    Trace::WriteWarning("WARNING: %s - %s", function, "Not connected");
    Trace::WriteWarning("  state: %u, %s: %u, cmdType: %u", m_connectState, indexName, index, command.Type());
}

void BaseTransceiver::SendDiagnosticCommandToGame(const DiagnosticInfo& info) {
    if (m_connectState == CS_CONNECTED) return SendDiagnosticCommand(info);
    std::lock_guard lock(Trace::GetMutex());
    Trace::WriteWarning("WARNING: %s - %s", "SendDiagnosticCommandToGame", "Not connected");
    Trace::WriteWarning("  state: %u, gameIndex: %u", m_connectState, info.gameIndex);
}

std::uint32_t BaseTransceiver::GetNetworkQuality() const {
    const std::uint32_t delay = GetNetworkDelayTime();
    // The upper bounds are inclusive: a delay of 69 gives 0, 70 gives 1, 350 gives 3 and 700 gives
    // 4.
    return delay <= 69 ? 0 : delay <= 119 ? 1 : delay <= 349 ? 2 : delay <= 699 ? 3 : 4;
}

std::string BaseTransceiver::GetServerAddress() const {
    std::lock_guard lock(m_addressMutex);
    return m_serverAddress;
}

void BaseTransceiver::OnConnect() {
    // Has to be done for each connection, because the connector needs an open socket for it and
    // forgets the setting on every start.
    if (Configuration::GetSection(m_section).GetBoolValue("DisabledFlowControl")) m_connector.SetFlowControl(false, 1024000);
}

void BaseTransceiver::OnAccessDenied(PvMobile::PERMISSION_TYPE permission) {
    using enum AccessDenyReason;
    Trace::WriteInfo("Access denied by Base, permissionType: %u", permission);
    m_denyReason = ToDenyReason(permission, {UserNameNotFound, DuplicateLogin, PasswordIncorrect, InvalidProtocolVersion, UserNameEmpty});
    m_connectState = CS_ACCESS_DENIED;
}

bool BaseTransceiver::OnCommand(std::uint8_t command, PvMobile::Payload payload) {
    // An exception from the handler ends here and becomes the result false.
    if (ExceptionCatcher([&] { m_onCommand(command, payload); }).IsCaught()) {
        std::lock_guard lock(Trace::GetMutex());
        Trace::WriteWarning("Callbacks process command failed");
        Trace::WriteWarning("  commandType: %u, length: %u", command, payload.size());
        return false;
    }
    // Set after the handler has succeeded, so during the first user information IsRegistered still
    // returns false.
    if (command == B2U_USER_INFO) m_registered = true;
    return true;
}

}
