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

/// Sees that no thread of a user client outlives the process's singletons, and has the threads on which those clients are stopped that
/// can't be stopped where they were let go.
class UserClientManager {
public:
    static constexpr std::uint32_t kLongevity = 102;
    static UserClientManager* Instance() { return Velkor::Singleton<UserClientManager, kLongevity>::Instance(); }

    UserClientManager();
    ~UserClientManager();

    bool IsLobbyInstalled() const { return !m_installation.empty(); }
    Installation GetInstallation() const;  // throws when there is none

    void StopAtExit(const std::shared_ptr<UserClient>& client);  // if it still lives then, whoever holds it
    void AddOnceThread(const std::string& name, std::function<void()> function);

private:
    std::string m_installation;
    std::mutex m_mutex;
    std::vector<std::weak_ptr<UserClient>> m_clients;
    Velkor::ThreadGroup m_threads;
};

}
