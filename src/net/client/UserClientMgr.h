#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "core/threads/ThreadGroup.h"
#include "net/IUserClient.h"

namespace Pv2 {

class UserClient;

/// Stops all user clients at the end of the process, before the singletons that their threads use are destroyed. If the thread that
/// releases a client can't wait until the client has stopped, this class runs another thread that stops it.
class UserClientManager {
public:
    static constexpr std::uint32_t kLongevity = 102;
    static UserClientManager* Instance() { return Velkor::Singleton<UserClientManager, kLongevity>::Instance(); }

    UserClientManager();
    ~UserClientManager();

    bool IsLobbyInstalled() const { return !m_installation.empty(); }
    Installation GetInstallation() const;  // throws when there is none

    void StopAtExit(const std::shared_ptr<UserClient>& client);  // stops the client at the end of the process, even if it is still in use
    void AddOnceThread(const std::string& name, std::function<void()> function);

private:
    std::string m_installation;
    std::mutex m_mutex;
    std::vector<std::weak_ptr<UserClient>> m_clients;
    Velkor::ThreadGroup m_threads;
};

}
