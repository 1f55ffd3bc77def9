/*
 * Keeps weak references to the registered clients, so that this list doesn't prolong their lives,
 * and stops those that remain on destruction. A mutex guards the list.
 */
#include "net/client/UserClientMgr.h"

#include "core/trace/Exception.h"
#include "net/client/UserClientImpl.h"

namespace Pv2 {
namespace {

constexpr std::uint32_t kShutdownLimit = 10'000;

}

bool IUserClient::IsLobbyInstalled() { return UserClientManager::Instance()->IsLobbyInstalled(); }
Installation IUserClient::GetInstallation() { return UserClientManager::Instance()->GetInstallation(); }

UserClientManager::UserClientManager() : m_threads("") {}

UserClientManager::~UserClientManager() {
    std::vector<std::weak_ptr<UserClient>> clients;
    {
        std::lock_guard lock(m_mutex);
        // Stop waits for a client's threads, so the list is moved out first and the mutex isn't
        // held meanwhile.
        clients.swap(m_clients);
    }
    for (const auto& known : clients) {
        // Null if the client is already gone; otherwise the pointer keeps it alive during Stop.
        if (const auto client = known.lock()) client->Stop();
    }
    m_threads.Shutdown(kShutdownLimit);
}

Installation UserClientManager::GetInstallation() const {
    if (!IsLobbyInstalled()) {
        throw Velkor::Exception(__LINE__, "Pavona2/UserClient/UserClientMgr", "GetInstallation", "Lobby not installed");
    }
    return {"Software\\Pavona2\\Lobby", m_installation};
}

void UserClientManager::StopAtExit(const std::shared_ptr<UserClient>& client) {
    std::lock_guard lock(m_mutex);
    // Drops dead entries at each registration: with three known clients, two of them destroyed,
    // the list ends up with two.
    std::erase_if(m_clients, [](const auto& known) { return known.expired(); });
    m_clients.push_back(client);
}

void UserClientManager::AddOnceThread(const std::string& name, std::function<void()> function) {
    m_threads.AddOnceThread(name, std::move(function));
}

}
