#include "net/client/UserClientMgr.h"

#include "core/trace/Exception.h"

namespace Pv2 {
namespace {

constexpr std::uint32_t kShutdownLimit = 10'000;

}

bool IUserClient::IsLobbyInstalled() { return UserClientManager::Instance()->IsLobbyInstalled(); }
Installation IUserClient::GetInstallation() { return UserClientManager::Instance()->GetInstallation(); }

UserClientManager::UserClientManager() : m_threads("") {}
UserClientManager::~UserClientManager() { m_threads.Shutdown(kShutdownLimit); }

Installation UserClientManager::GetInstallation() const {
    if (!IsLobbyInstalled()) {
        throw Velkor::Exception(__LINE__, "Pavona2/UserClient/UserClientMgr", "GetInstallation", "Lobby not installed");
    }
    return {"Software\\Pavona2\\Lobby", m_installation};
}

void UserClientManager::AddOnceThread(const std::string& name, std::function<void()> function) {
    m_threads.AddOnceThread(name, std::move(function));
}

}
