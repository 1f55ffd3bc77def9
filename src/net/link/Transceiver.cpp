#include "net/link/Transceiver.h"

#include <algorithm>

#include "core/trace/Exception.h"
#include "core/trace/Trace.h"
#include "net/settings/Configuration.h"
#include "net/settings/ThisBuild.h"

namespace Pv2 {

using namespace Velkor;

void Transceiver::CheckUnconnected(const char* condition) const {
    if (m_connectState == CS_INITIAL || m_connectState == CS_DISCONNECTED) return;
    throw Exception(__LINE__, "Pavona2/UserClient/Transceiver", "Connect", Sprintf("Check failed \"%s\"", condition));
}

void Transceiver::ConnectTo(const IpEndpoint& server) {
    m_server = server.ToString();
    SetRemote(server.Address().ToString(), server.Port());
    const ConfigSection section = Configuration::GetSection(m_section);
    const PvMobile::NetResult result = Transmitter::Connect(true, static_cast<std::int16_t>(ThisBuild::SdkVersion().Build()), true,
                                                            static_cast<int>(section.GetUintValue("NumSocketBuffers")),
                                                            static_cast<int>(section.GetUintValue("ConnectTimeout")));
    m_connectState = result == PvMobile::NET_SUCCESS ? CS_CONNECTING : CS_CONNECT_FAILED;
}

void Transceiver::OnDisconnect() {
    if (m_connectState == CS_CONNECTING) m_connectState = CS_CONNECT_FAILED;
    if (m_connectState == CS_CONNECTED) m_connectState = CS_DISCONNECTED;
}

void Transceiver::TraceDenied(PvMobile::PERMISSION_TYPE permission) const {
    std::lock_guard lock(Trace::GetMutex());
    Trace::WriteInfo("INFO: %s", "OnAccessDenied");
    Trace::WriteInfo("  userName: %s, permissionType: %d", m_userName, permission);
    Trace::WriteInfo("  remote IP: %s", m_server);
}

AccessDenyReason Transceiver::ToDenyReason(PvMobile::PERMISSION_TYPE permission, std::initializer_list<AccessDenyReason> passed) {
    const auto reason = static_cast<AccessDenyReason>(permission);
    if (permission == 21) Trace::WriteInfo(" user ip is not allowed ");
    if (std::find(passed.begin(), passed.end(), reason) == passed.end()) return AccessDenyReason::Other;
    if (reason == AccessDenyReason::InvalidProtocolVersion)
        Trace::WriteInfo("  current protocol version: %u", ThisBuild::SdkVersion().Build());
    if (reason == AccessDenyReason::RejectedByFirstTier) Trace::WriteInfo("Rejected by L1");
    if (reason == AccessDenyReason::ReloginTooFast) Trace::WriteInfo("  relogin too fast");
    return reason;
}

}
